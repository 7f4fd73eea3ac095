/** An amount as the server sends it: a number or its text. What holds no digit ("", "null", "--") counts as 0. */
export type Amount = number | string | null | undefined

function textOf(amount: Amount): string {
  const text = String(amount)
  return /\d/.test(text) ? text : '0'
}

/** "1234567" becomes "1,234,567". Takes digits only. */
const group = (digits: string): string => digits.replace(/\B(?=(?:\d{3})+$)/g, ',')

// ---- as text ----

/** Thousands separators and a fixed number of decimals, from 1 to 20; any other number means 2. */
export function fmoney(value: Amount, count = 2): string {
  const [, sign = '', rest = ''] = /^(-?)(.*)$/s.exec(textOf(value))!
  const decimals = count > 0 && count <= 20 ? count : 2
  const [whole = '', fraction] = rmoney(rest).toFixed(decimals).split('.')
  return `${sign}${group(whole)}.${fraction}`
}

/** As `fmoney`; an amount that is missing or reads as zero is always "0.00", unless its form is to be kept. */
export function formatMoney(value: Amount, count = 2, keepZeroForm = false): string {
  if (!value) return '0.00'
  const text = fmoney(value, count)
  return keepZeroForm || Number.parseFloat(text) !== 0 ? text : '0.00'
}

/** Thousands separators; the decimals stay as they are, and a whole amount gets two. */
export function amountDisplay(value: Amount): string {
  const [, sign = '', whole = '', fraction] = /^(-?)([^.]*)\.?(.*)$/s.exec(textOf(value))!
  return `${sign}${group(whole)}.${fraction || '00'}`
}

/** The whole yuan and the two digits after the point, which prices show in different sizes. */
export function splitDecimal(amount: Amount): { value: string; decimal: string } {
  const [value = '', decimal = ''] = (Number(amount) || 0).toFixed(2).split('.')
  return { value, decimal }
}

/** As `splitDecimal`, with as many decimals as there are, point included: "12" and ".5". */
export function splitDecimalWithoutPadding(amount: Amount): { value: string; decimal: string } {
  const [value = '', decimal] = String(formatNumber(amount)).split('.')
  return { value, decimal: decimal ? `.${decimal}` : '' }
}

/**
 * How every page writes an amount: "￥860", "￥268.5", "-￥78", and "￥-" for one that nobody knows. What is taken off keeps
 * its sign, also where it is nothing. `PriceText` shows the same in large.
 */
export function inYuan(amount: Amount): string {
  if (amount === null || amount === undefined) return '￥-'
  const value = formatNumber(amount)
  return `${value < 0 ? '-' : ''}￥${Math.abs(value)}`
}

// ---- as number ----

/**
 * An amount as people type or paste it, without what bills and Chinese keyboards bring along: "￥1,046.35", "４６．３５". A
 * comma that parts no thousands stays: it may be somebody's point.
 */
export const plainAmount = (typed: string): string =>
  typed.normalize('NFKC').replace(/[\s¥元]|,(?=\d{3}(?!\d))/g, '')

/** Reads "1,234.50" back as 1234.5. */
export const rmoney = (text: number | string): number =>
  Number.parseFloat(String(text).replace(/[^\d.-]/g, ''))

/** Rids a computed amount of its binary noise; what is no number counts as 0. */
export const formatNumber = (value: Amount): number =>
  Number((Number.parseFloat(textOf(value)) || 0).toFixed(10))

/** The sum of two amounts in whole hundredths, so that adding many never drifts. */
export const accAdd = (a: Amount, b: Amount): number => (hundredths(a) + hundredths(b)) / 100
const hundredths = (amount: Amount): number => Math.round(Number(textOf(amount)) * 100)

const decimalsOf = (amount: Amount): number => textOf(amount).split('.')[1]?.length ?? 0
const withoutPoint = (amount: Amount): number => Number(textOf(amount).replace('.', ''))

export const accMul = (a: Amount, b: Amount): number =>
  (withoutPoint(a) * withoutPoint(b)) / 10 ** (decimalsOf(a) + decimalsOf(b))

export function accSub(a: Amount, b: Amount): number {
  const scale = 10 ** Math.max(decimalsOf(a), decimalsOf(b))
  return (accMul(a, scale) - accMul(b, scale)) / scale
}

/** The quotient as a text with two decimals. */
export const accDiv = (a: Amount, b: Amount): string =>
  ((withoutPoint(a) / withoutPoint(b)) * 10 ** (decimalsOf(b) - decimalsOf(a))).toFixed(2)

// ---- sums ----

export const sumOf = (amounts: readonly Amount[]): number =>
  amounts.reduce<number>((sum, amount) => sum + hundredths(amount), 0) / 100

/** One row of a price: what each costs, and how many of them there are. */
export interface AmountLine {
  name: string
  each: Amount
  count?: number
  /** What is counted: 人, unless it says 晚 or 间. */
  unit?: string
}

/** The sum of what is shown above it: every total comes from its lines, to the hundredth. */
export const totalOf = (lines: readonly AmountLine[]): number =>
  lines.reduce((sum, { each, count = 1 }) => sum + hundredths(each) * count, 0) / 100

/** What the amount of an order is made up of, as its page shows it. */
export interface Costs {
  title: string
  total: number
  lines: CostLine[]
  /** What may still change. */
  note?: string
  /** An amount that is only estimated says so above its lines. */
  heading?: string
}

export interface CostLine {
  name: string
  hint?: string
  amount?: Amount
  /** Stands below the amount: how it comes about. */
  detail?: string
  parts?: { name: string; amount: Amount }[]
}

/** What is taken off has a sign, unless it is nothing. */
export const deduction = (fee: Amount): number => 0 - Math.abs(Number(fee) || 0)
