export interface Result {
  what: string
  /** One for each run. */
  values: number[]
  unit: string
  /** The most that is allowed; the least, where more is better. On a calm machine: times and frames follow its pace. */
  limit?: number
  isMoreBetter?: boolean
}

const quantile = (values: number[], share: number): number =>
  values.toSorted((a, b) => a - b)[Math.round((values.length - 1) * share)]!
export const median = (values: number[]): number => quantile(values, 0.5)

const line = (what: string, median: string, half: string, limit = '', verdict = ''): string =>
  `${what.padEnd(58)} ${median.padStart(9)}  ${half.padEnd(13)} ${limit.padStart(8)}  ${verdict}`.trimEnd()

export const head = line('', 'median', 'middle half', 'limit')

/** A screen shows no more frames, however fast the machine is. */
const followers: Record<string, (limit: number, pace: number) => number> = {
  ms: (limit, pace) => limit * pace,
  fps: (limit, pace) => Math.min(limit, limit / pace),
}

/** `pace`: how many times as long as a calm machine this one took while it was measured. */
export function row({ what, values, unit, limit: calm, isMoreBetter = false }: Result, pace: number): string {
  const show = (value: number): string => value.toFixed(value < 10 ? 2 : 0)
  const middle = median(values)
  const half = values.length > 1 ? `${show(quantile(values, 0.25))}–${show(quantile(values, 0.75))}` : ''
  const limit = calm && (followers[unit]?.(calm, pace) ?? calm)
  if (limit === undefined) return line(what, `${show(middle)} ${unit}`, half)
  const isMet = isMoreBetter ? middle >= limit : middle <= limit
  return line(what, `${show(middle)} ${unit}`, half, `${show(limit)} ${unit}`, isMet ? 'met' : 'NOT MET')
}
