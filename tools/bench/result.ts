export interface Result {
  what: string
  /** One for each run. */
  values: number[]
  unit: string
  /** The most that is allowed; the least, where more is better. */
  limit?: number
  isMoreBetter?: boolean
}

const quantile = (values: number[], share: number): number =>
  values.toSorted((a, b) => a - b)[Math.round((values.length - 1) * share)]!
export const median = (values: number[]): number => quantile(values, 0.5)

const line = (what: string, median: string, half: string, limit = '', verdict = ''): string =>
  `${what.padEnd(58)} ${median.padStart(9)}  ${half.padEnd(13)} ${limit.padStart(8)}  ${verdict}`.trimEnd()

export const head = line('', 'median', 'middle half', 'limit')

export function row({ what, values, unit, limit, isMoreBetter = false }: Result): string {
  const show = (value: number): string => value.toFixed(value < 10 ? 2 : 0)
  const middle = median(values)
  const half = values.length > 1 ? `${show(quantile(values, 0.25))}–${show(quantile(values, 0.75))}` : ''
  if (limit === undefined) return line(what, `${show(middle)} ${unit}`, half)
  const isMet = isMoreBetter ? middle >= limit : middle <= limit
  return line(what, `${show(middle)} ${unit}`, half, `${limit} ${unit}`, isMet ? 'met' : 'NOT MET')
}
