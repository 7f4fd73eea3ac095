export interface Result {
  what: string
  /** One for each run. */
  values: number[]
  unit: string
  /** The most that is allowed; the least, where more is better. */
  limit?: number
  isMoreBetter?: boolean
}

const sorted = (values: number[]): number[] => values.toSorted((a, b) => a - b)
const quantile = (values: number[], share: number): number =>
  sorted(values)[Math.round((values.length - 1) * share)]!
export const median = (values: number[]): number => quantile(values, 0.5)

const WIDTHS = [62, 30, 12]
const line = (...cells: string[]): string =>
  cells.map((cell, index) => cell.padEnd(WIDTHS[index] ?? 0)).join('')

export const head = line('', 'median (middle half of the runs)', 'limit')

export function row({ what, values, unit, limit, isMoreBetter = false }: Result): string {
  const show = (value: number): string => (value < 10 ? value.toFixed(2) : value.toFixed(0))
  const measured = `${show(median(values))}${unit} (${show(quantile(values, 0.25))}–${show(quantile(values, 0.75))})`
  if (limit === undefined) return line(what, measured)
  const isMet = isMoreBetter ? median(values) >= limit : median(values) <= limit
  return line(what, measured, `${limit}${unit}`, isMet ? 'met' : 'NOT MET')
}
