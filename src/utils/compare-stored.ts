import { isEmpty, isOn } from './commonUtil'
import { formatDate, readDate } from './date-format'

type Verdict = 'same' | 'unknown' | 'other'

/**
 * Whether what the platform has stored is what was sent. It words most things in its own way, and lists tell little of a
 * record: what one of the two leaves out is unknown, not different.
 */
export function compare(stored: unknown, sent: unknown): Verdict {
  if (isNothing(stored) || isNothing(sent)) return isNothing(stored) && isNothing(sent) ? 'same' : 'unknown'
  if (typeof sent !== 'object')
    return typeof stored === 'object' ? 'unknown' : isSame(stored, sent) ? 'same' : 'other'
  if (typeof stored !== 'object' || Array.isArray(stored) !== Array.isArray(sent)) return 'unknown'
  if (!Array.isArray(sent))
    return all(Object.entries(sent!).map(([name, value]) => compare(stored![name as never], value)))
  // Lists come in any order.
  const parts = stored as unknown[]
  if (parts.length !== sent.length) return 'other'
  return all(sent.map((one) => any(parts.map((part) => compare(part, one)))))
}

const isNothing = (value: unknown): boolean => isEmpty(value) || (Array.isArray(value) && !value.length)
const all = (verdicts: Verdict[]): Verdict =>
  (['other', 'unknown'] as const).find((one) => verdicts.includes(one)) ?? 'same'
const any = (verdicts: Verdict[]): Verdict =>
  (['same', 'unknown'] as const).find((one) => verdicts.includes(one)) ?? 'other'

const DAY = /^\d{4}-\d\d-\d\d(?:[ T]00:00(?::00)?)?$/

/** Platforms give days with or without a time, numbers as texts, and switches as 1. A time that was sent counts. */
function isSame(stored: unknown, sent: unknown): boolean {
  const [there, here] = [String(stored).trim(), String(sent).trim()]
  if (there === here) return true
  if ([typeof stored, typeof sent].includes('boolean')) return isOn(stored) === isOn(sent)
  // Longer ones are ids, of which a number would lose the end.
  if (there.length < 16 && Number(there) === Number(here)) return true
  const days = [readDate(there), readDate(here)]
  if (DAY.test(there) || DAY.test(here)) return formatDate(days[0]) === formatDate(days[1])
  return days[0]!.getTime() === days[1]!.getTime()
}
