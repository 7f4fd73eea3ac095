import { withCheckDigit } from '../state/people.ts'

/** What platforms accept as a person's numbers: plain ones, without blanks, and those of the mainland without +86. */

export const isMobileNumber = (text: string): boolean => /^(1[3-9]\d{9}|\+(?!86)\d{8,15})$/.test(text)

export const isIdentityNumber = (text: string): boolean =>
  /^\d{17}[\dXx]$/.test(text) && withCheckDigit(text.slice(0, 17)) === text.toUpperCase()

/** Whoever has no identity card has a passport or a permit. */
export const isPaperNumber = (text: string): boolean =>
  isIdentityNumber(text) || (!/^\d{11}/.test(text) && /^(?=.*\d)[A-Za-z\d]{5,15}(\(\w\w?\))?$/.test(text))
