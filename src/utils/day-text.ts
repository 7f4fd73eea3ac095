import { getLan } from '@/locales'
import { type DateLike, formatDate, readDay, timeThere } from './date-format'
import { addDay, compDate, getNowFormatDate, getWeekDay } from './DateUtil'

/** How every page writes the days of trips, orders and bills. */

type Day = DateLike | null | undefined

const yearOf = (day: Day): number => (day ? readDay(day) : timeThere()).getFullYear()

/** "12月28日", and "2025年12月28日" where the year isn't the one that people take it for. */
export const dayText = (day: Day, year = yearOf(undefined)): string =>
  day ? formatDate(readDay(day), getLan(yearOf(day) === year ? 'monthDayFormat' : 'yearDayFormat')) : ''

/** "今天" or "明天", nothing for others; `isAbroad`: by the clocks of the phone. */
export function nearDayText(day = '', isAbroad = false): string {
  const today = getNowFormatDate(isAbroad)
  if (day.slice(0, 10) === today) return getLan('vell_calendar.today')
  return day.slice(0, 10) === addDay(today) ? getLan('vell_calendar.tomorrow') : ''
}

/** "12月28日 周一" */
export const dayAndWeekday = (day: Day): string => `${dayText(day)} ${getWeekDay(day)}`.trim()

/** "12月28日 - 12月31日"; a single day stands alone. */
export function periodText(start: Day, end: Day): string {
  const [first, last] = [dayText(start), dayText(end, yearOf(start))]
  return dayText(start, yearOf(start)) === last ? first : `${first} - ${last}`
}

/** "共3天": both days count. */
export const lengthInDays = (start: Day, end: Day): string =>
  start && end ? getLan('totalText') + (compDate(start, end) + 1) + getLan('dayText') : ''

/** "12月28日 09:00", in one piece. Some suppliers leave out the blank before the time. */
export function dayAndTime(moment?: string | null, year?: number): string {
  const [, day = '', time = ''] = /^(.{10})(?:[ T]?(\d\d:\d\d))?/.exec(moment ?? '') ?? []
  return [dayText(day, year), time].filter(Boolean).join('\u{A0}')
}

/** Some platforms word a day as its midnight. */
const withoutMidnight = (moment?: string | null): string =>
  (moment ?? '').replace(/(?<=^.{10})[ T]?00:00(:00)?$/, '')

/** Whether it says more than the day. */
export const tellsTime = (moment?: string | null): boolean => withoutMidnight(moment).length > 10

/** As `dayAndTime`, of what may be known by its day only. */
export const dayOrMoment = (moment?: string | null): string => dayAndTime(withoutMidnight(moment))

/** "12月28日 09:00 - 12月31日 24:00": a line breaks between the two ends, not within one. */
export const periodWithTimes = (start: string, end: string): string =>
  `${dayAndTime(start)} - ${dayAndTime(end, yearOf(start.slice(0, 10)))}`
