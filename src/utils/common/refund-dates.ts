import { type DateLike, formatDate } from '../date-format'
import { addDay, compDate } from '../DateUtil'

/** Every day from start to end, both included. */
export function enumerateDates(start: DateLike, end: DateLike): string[] {
  const last = formatDate(end)
  const days: string[] = []
  for (let day = formatDate(start); day && day <= last; day = addDay(day)) days.push(day)
  return days
}

/** Those of a stay, each by the day of its evening. */
export const nightsBetween = (arrival: string, departure: string): string[] =>
  enumerateDates(arrival.slice(0, 10), addDay(departure.slice(0, 10), -1))

/**
 * The days that a hotel order gives back: either a list ("2024-05-01,2024-05-03") or the days of arrival and departure
 * ("2024-05-01~2024-05-03"), which stand for the nights between them.
 */
export function getRefundDateList(field: string | null | undefined): string[] {
  if (!field) return []
  if (!field.includes('~')) return field.split(',')
  const [arrival, departure, ...more] = field.split('~')
  return arrival && departure && !more.length ? nightsBetween(arrival, departure) : []
}

export const getRefundDateCount = (field: string | null | undefined): number =>
  getRefundDateList(field).length

/** "05-01~05-03、05-05": days that follow one another as one stretch. A single day stays as it is written. */
export function formatRefundDate(dates: string, pattern = 'yyyy-MM-dd', separator = '~'): string {
  const days = dates.split(',')
  if (days.length === 1) return dates
  const stretches: string[][] = []
  for (const day of days.toSorted()) {
    const stretch = stretches.at(-1)
    if (stretch && compDate(stretch.at(-1)!, day) === 1) stretch.push(day)
    else stretches.push([day])
  }
  return stretches
    .map((stretch) => [...new Set([stretch[0]!, stretch.at(-1)!])])
    .map((ends) => ends.map((day) => formatDate(day, pattern)).join(separator))
    .join('、')
}
