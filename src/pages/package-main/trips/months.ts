import { getCalendarInfo } from '@/utils/DateUtil'
import { formatDate } from '@/utils/date-format'

/** So many months from that of a day on, week by week; what lies outside a month is blank. */
export function monthsFrom(start: Date, count: number) {
  return Array.from({ length: count }, (_, later) => {
    const first = new Date(start.getFullYear(), start.getMonth() + later, 1)
    const { yearValue, monthValue, dayRowList } = getCalendarInfo(first.getFullYear(), first.getMonth() + 1)
    return {
      title: `${yearValue}年${monthValue}月`,
      month: formatDate(first, 'yyyy-MM'),
      weeks: dayRowList.map((week) =>
        week.map(({ value, text }) => ({ day: value && formatDate(value), text })),
      ),
    }
  })
}
