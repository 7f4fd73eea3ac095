import { format as fill } from '@/locales'

/**
 * The form in which a widget takes and gives a day or a moment: the platform's own text ("kvxDate"), a date, or, for
 * "string", the empty text and none, a text as the widget writes it.
 */
export type ValueForm = '' | 'kvxDate' | 'string' | 'date'
export type DateValue = string | Date

export const isValueForm = (type: string | undefined): boolean =>
  !type || type === 'kvxDate' || type === 'string' || type === 'date'

/** "/Date(1714492800000+0800)/": the milliseconds say it all, the zone is decoration. */
const KVX_DATE = /^\/Date\((-?\d+)(?:[+-]\d{4})?\)\/$/

export const isKvxDate = (value: unknown): value is string =>
  typeof value === 'string' && KVX_DATE.test(value)
export const kvxDateToDate = (text: string): Date => new Date(Number(KVX_DATE.exec(text)?.[1] ?? Number.NaN))
export const dateToKvxDate = (date: Date): string => `/Date(${date.getTime()}+0800)/`

/** Texts of other forms are judged by the widget that writes them. */
export const isInForm = (value: DateValue, type: string | undefined): boolean =>
  type === 'date' ? value instanceof Date : type !== 'kvxDate' || isKvxDate(value)

export const toForm = (date: Date, type: string | undefined, write: (date: Date) => string): DateValue =>
  type === 'date' ? date : type === 'kvxDate' ? dateToKvxDate(date) : write(date)

export const isSameValue = (a: DateValue | undefined, b: DateValue | undefined): boolean =>
  a instanceof Date && b instanceof Date ? a.getTime() === b.getTime() : a === b

export const format = (template: string, ...values: (string | number)[]): string => fill(template, values)

export const transferNumToChLower = (number: number): string =>
  '零一二三四五六七八九十'[number] ?? String(number)
