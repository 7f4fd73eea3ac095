import { formatDate } from '@/utils/date-format'

const HOUR = 3_600_000

/** Where the end of a range goes when its start passes it: an hour on, or a day, but never past the bound. */
export function endAfter(start: Date, mode: unknown, bound?: Date): Date {
  const isClock = mode === 'timeMinute'
  const isLast = isClock ? start.getHours() === 23 : !!bound && formatDate(bound) === formatDate(start)
  if (isLast) return start
  const next = new Date(start.getTime() + (isClock ? HOUR : 24 * HOUR))
  return bound && next > bound ? bound : next
}
