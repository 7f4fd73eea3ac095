import { formatDate } from '@/utils/date-format'

/** Where the end of a range goes when its start passes it: an hour on, or a day, but never past the bound. */
export function endAfter(start: Date, mode: unknown, bound?: Date): Date {
  const isClock = mode === 'timeMinute'
  const isLast = isClock ? start.getHours() === 23 : !!bound && formatDate(bound) === formatDate(start)
  if (isLast) return start
  const next = new Date(start)
  if (isClock) next.setHours(start.getHours() + 1)
  else next.setDate(start.getDate() + 1)
  return bound && next > bound ? bound : next
}
