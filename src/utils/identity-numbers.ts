import { now } from '@/platform/clock'
import { isValidDate, readDate } from './date-format'

/** How platforms number what people travel by; of the other papers they tell names and numbers. */
export const paperType = { identityCard: 1, passport: 3 } as const

const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
const CHECK_SIGNS = '10X98765432'

/**
 * The number of a resident identity card: a region, the day of birth, a serial number that is odd for men, and a check
 * sign over all of them.
 */
export function checkID(text: string): boolean {
  const [, year, month, day] = /^[1-9]\d{5}(\d{4})(\d\d)(\d\d)\d{3}[\dXx]$/.exec(text) ?? []
  if (!year) return false
  const birthday = readDate(`${year}-${month}-${day}`)
  if (!isValidDate(birthday) || birthday > now() || Number(year) < 1900) return false
  const sum = WEIGHTS.reduce((total, weight, at) => total + weight * Number(text[at]), 0)
  return CHECK_SIGNS[sum % 11] === text[17]!.toUpperCase()
}

/** By its form alone, also where a part of it is hidden: whose number this is, others have checked. */
export const isIdentityCard = (number: string): boolean => /^[\d*]{14}([\d*]{3})?[\dX*]$/i.test(number)

/** Passports, permits and service cards: each country and office has a form of its own, some with a word in it. */
export const checkOtherCard = (text: string): boolean => /^[\p{Letter}\d()（）-]{5,20}$/u.test(text)

/**
 * Of passports and of permits for people from 香港, 澳门, 台湾 and abroad. Only older permits for 台湾 have something in brackets:
 * elsewhere that is the number of an identity card of 香港, by which nobody travels on the mainland.
 */
const PASSPORT_OR_PERMIT = /^((?=.*\d)[A-Z\d]{7,15}|\d{10}\([A-Z\d]{1,2}\))$/i

/**
 * Where people are asked for one number, it is that of the paper they have. A mistyped identity card is no passport, though:
 * what has more digits in front than any other paper is checked as one.
 */
export const checkPaper = (text: string): boolean =>
  /^\d{10}(?!\()/.test(text) ? checkID(text) : PASSPORT_OR_PERMIT.test(text)

/** Papers print their numbers in groups and in capitals, and some keyboards type wide signs. */
export const plainNumber = (text: string): string =>
  text
    .normalize('NFKC')
    .replace(/[\s\p{Format}]/gu, '')
    .toUpperCase()
