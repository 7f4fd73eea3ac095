import { toRaw } from 'vue'
import { tellView } from './tell-view'

export { isOn } from '@/api/result'
export { accAdd, accDiv, accMul, accSub, fmoney, formatMoney, rmoney } from './money'
export { identityDealWith, mailDealWith, mobilePhoeDealWith } from './masks'

// ---- emptiness and kinds ----

/** Nothing at all, an empty text, or one of the texts "null" and "undefined", which servers and old records hold. */
export const isNullOrUndefined = (value: unknown): value is null | undefined | '' =>
  value === null || value === undefined || value === '' || value === 'null' || value === 'undefined'

/** As `isNullOrUndefined`, and a text of blanks. The number 0, an empty list and an empty record are not empty. */
export const isEmpty = (value: unknown): value is null | undefined | '' =>
  isNullOrUndefined(value) || (typeof value === 'string' && value.trim() === '')

export const trim = (value: unknown): string | undefined =>
  typeof value === 'string' && !isNullOrUndefined(value) ? value.trim() : undefined

export const isArray = (value: unknown): value is unknown[] => Array.isArray(value)
const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Digits, with one point among or after them if need be. */
export const checkNumber = (text: string): boolean => /^\d+(?:\.\d*)?$/.test(text)

/** Equal in content; 1 equals "1". */
export function looseEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (!isObject(a) || !isObject(b)) return !isObject(a) && !isObject(b) && String(a) === String(b)
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime()
  if (isArray(a) !== isArray(b)) return false
  const keys = Object.keys(a)
  return (
    keys.length === Object.keys(b).length &&
    keys.every((key) => looseEqual(a[key as keyof typeof a], b[key as keyof typeof b]))
  )
}

// ---- lists ----

/**
 * Sorts the records in place by one field, numbers or texts, as the first record has it. A first record without the
 * field leaves the order as it is; turning it round still happens.
 */
export function JsonSort<T>(list: T[], field: keyof T & string, isDescending = false): T[] {
  const [first] = list
  if (list.length < 2 || !field || !isObject(first)) return list
  const kind = typeof first[field as keyof typeof first]
  const records = toRaw(list)
  // Whatever lacks the value comes first: compared as it is, it would throw all others into disorder.
  const numberOf = (record: T) => Number(record[field]) || 0
  const textOf = (record: T) => String(record[field] ?? '')
  if (kind === 'number') records.sort((a, b) => numberOf(a) - numberOf(b))
  if (kind === 'string') {
    const compare = textOrder(records.map(textOf))
    records.sort((a, b) => compare(textOf(a), textOf(b)))
  }
  if (isDescending) records.reverse()
  tellView(records)
  return list
}

let collator: Intl.Collator | undefined

/** Digits (times, codes) stand in the same order in every language; a collator takes two frames to make on a phone. */
const textOrder = (texts: string[]): ((a: string, b: string) => number) =>
  texts.every((text) => /^\d*$/.test(text))
    ? (a, b) => (a < b ? -1 : Number(a > b))
    : (collator ??= new Intl.Collator()).compare

// ---- random values ----

/** So many decimal digits. */
export const mathRand = (count: number): string =>
  Array.from({ length: Math.max(0, count) }, () => Math.floor(Math.random() * 10)).join('')

/** A version-4 identifier. The browser's own function is there only on https. */
export function uuid(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  bytes[6] = (bytes[6]! & 0x0f) | 0x40
  bytes[8] = (bytes[8]! & 0x3f) | 0x80
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
