import { now } from '@/platform/clock'
import { isValidDate, readDate } from './date-format'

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

/** Passports, permits and service cards: each country and office has a form of its own, some with a word in it. */
export const checkOtherCard = (text: string): boolean => /^[\p{Letter}\d()（）-]{5,20}$/u.test(text)
