import { isIdentityCard } from './identity-numbers'

/** Hides part of what identifies a person. Positions count from 0, the end is left out; 0 or nothing is the default. */
type Mask = (value: Value, start?: number, end?: number, sign?: string) => string
/** Phone numbers arrive as numbers, too. */
type Value = string | number | null | undefined

/** The first three and the last two digits stay. With 3 and 7 the last four do. */
export const mobilePhoeDealWith: Mask = (value, start, end, sign) =>
  hide(value, (text) => text.length >= 11, start || 3, end || 9, sign)

/** The first two and the last two characters stay. */
export const identityDealWith: Mask = (value, start, end, sign) =>
  hide(value, (text) => text.length >= 18, start || 2, end || 16, sign)

/**
 * The number by which somebody is known, whatever paper it stands on. Of passports and permits beginning and end stay, a
 * third of the number each. Orders show more of an identity card than forms do, and less of the others.
 */
export function paperDealWith(value: Value, isOrder = false): string {
  const number = String(value ?? '')
  if (isIdentityCard(number)) return isOrder ? identityDealWith(number, 6, 16) : identityDealWith(number)
  const third = Math.ceil(number.length / 3)
  const end = isOrder ? third - 1 : third
  return number.slice(0, -2 * third) + '*'.repeat(third) + number.slice(number.length - end)
}

/** The first two characters of the name stay, if it has more. */
export const mailDealWith: Mask = (value, start, end, sign) => {
  const at = String(value).indexOf('@')
  return hide(value, (text) => at >= 0 && text.includes('.'), start || (at > 2 ? 2 : 0), end || at, sign)
}

/** Hides the four digits before the last four of a mobile number, here or abroad; anything else comes back unchanged. */
export const getEncodeMobile = (mobile: Value): string =>
  String(mobile ?? '').replace(/^(\d{3}|\+\d+)\d{4}(\d{4})$/, '$1****$2')

function hide(
  value: Value,
  isComplete: (text: string) => boolean,
  start: number,
  end: number,
  sign?: string,
): string {
  const text = String(value ?? '')
  if (!isComplete(text)) return text
  return text.slice(0, start) + ''.padEnd(end - start, sign || '*') + text.slice(end)
}
