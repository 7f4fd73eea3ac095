import { addDays, weekDays } from '@/utils/calendar/dates'
import { type DateLike, formatDate, readDate } from '@/utils/date-format'
import { getNowFormatDate } from '@/utils/DateUtil'

interface StripDay {
  /** "MM/dd" */
  date: string
  /** "周一" */
  week: string
  timeStamp: number
  /** Days from the day on which the strip is centred. */
  index: number
}

const DAYS_BEFORE = 7
const DAYS_AFTER = 13

const weekDayOf = (date: Date): string => `周${weekDays[date.getDay()]}`

/** One week before the day and two from it on, without the days that are over. */
export function dateData(day: DateLike, showHistory = false, first = getNowFormatDate()): StripDay[] {
  return Array.from({ length: DAYS_BEFORE + 1 + DAYS_AFTER }, (_, position) => position - DAYS_BEFORE)
    .map((index) => ({ index, date: addDays(readDate(day), index) }))
    .filter(({ date }) => showHistory || date >= readDate(first))
    .map(({ index, date }) => ({
      date: formatDate(date, 'MM/dd'),
      week: weekDayOf(date),
      timeStamp: date.getTime(),
      index,
    }))
}

export function timeStamp(time: DateLike): { allDate: string; date: string; day: string; hour: string } {
  const date = readDate(time)
  return {
    allDate: formatDate(date, 'yyyy/MM/dd'),
    date: formatDate(date, 'MM/dd'),
    day: weekDayOf(date),
    hour: formatDate(date, 'HH:mm'),
  }
}

/** The times of day from start to end, so many hours apart. */
export function timeData(start = '08:00', end = '18:30', step = 0.5): { time: string; disable: number }[] {
  const minutes = (time: string) => Number(time.split(':')[0]) * 60 + Number(time.split(':')[1])
  const count = Math.floor((minutes(end) - minutes(start)) / (step * 60)) + 1
  return Array.from({ length: Math.max(count, 0) }, (_, index) => {
    const time = minutes(start) + index * step * 60
    const [hour, minute] = [Math.floor(time / 60), Math.round(time % 60)]
    return { time: [hour, minute].map((part) => String(part).padStart(2, '0')).join(':'), disable: 1 }
  })
}
