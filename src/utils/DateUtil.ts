import { computed, watch } from 'vue'
import { now, passingTime, timestamp } from '@/platform/clock'
import { whileInFront } from '@/platform/navigation'
import { accAdd } from './commonUtil'
import { type DateLike, formatDate, formatTime, momentText, readDate, readDay } from './date-format'

export { getCalendarInfo, getMonthDays, getWholeCanlendarInfo, isLeap } from './month-grid'

const MINUTE = 60_000
const DAY = 86_400_000

/** Whatever shows a day, or goes by one, is told anew when the next begins, and not before. */
function followed(dayAt: (moment: Date) => string): () => string {
  const day = computed(() => dayAt(passingTime()))
  return () => (void day.value, dayAt(now()))
}
const dayThere = followed((moment) => momentText(moment).slice(0, 10))
const dayHere = followed((moment) => formatDate(moment))

/**
 * Today, "yyyy-MM-dd". The platform counts days, and whatever leaves or opens in China goes by the clocks there, wherever the
 * phone is. What leaves abroad goes by those of its traveller's phone.
 */
export const getNowFormatDate = (isAbroad = false): string => (isAbroad ? dayHere() : dayThere())

/**
 * Somebody may leave a page open over night: a day that it looks for, and that is over then, becomes today. A page below
 * others waits until people are back.
 */
export const whenDayIsOver = (
  read: () => string,
  change: (today: string) => unknown,
  isAbroad: () => boolean | undefined = () => false,
): void =>
  void watch(
    whileInFront(() => getNowFormatDate(isAbroad())),
    (today) => read() < today && void change(today),
  )
export const timestampSeconds = (): number => Math.floor(timestamp() / 1000)

/** The day `days` later, or earlier, as "yyyy-MM-dd". Without a number it is the next day. */
export function addDay(value: DateLike, days?: number | string | null): string {
  const date = readDay(value)
  date.setDate(date.getDate() + (days === undefined || days === null || days === '' ? 1 : Number(days)))
  return formatDate(date)
}

/** Calendar days between two days, in either order. A day on which the clocks change counts like any other. */
export const compDate = (a: DateLike, b: DateLike): number => Math.abs(dayNumber(a) - dayNumber(b))
export const subtractDate = compDate

export function dayNumber(value: DateLike): number {
  const date = readDay(value)
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY
}

/** Milliseconds from b to a: positive when a is later, 0 when one of them is missing. */
export function compareDate(a?: DateLike | null, b?: DateLike | null): number {
  return a && b ? readDate(a).getTime() - readDate(b).getTime() : 0
}

const weekDays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

export const getWeekDay = (value?: DateLike | null): string =>
  (value && weekDays[readDay(value).getDay()]) || ''

export const fillZero = (value: number | string, width: number): string => String(value).padStart(width, '0')

/**
 * Units: y, q (quarters), m (months, not minutes), w, d, h, s. A day that the target month lacks runs over into the
 * next one: three months before 31 May is 2 March.
 */
export function dateAdd(day: DateLike, unit: string, count: number): string {
  const date = new Date(readDate(day))
  date.setHours(0, 0, 0, 0)
  if (unit === 'y') date.setFullYear(date.getFullYear() + count)
  else if (unit === 'q') date.setMonth(date.getMonth() + 3 * count)
  else if (unit === 'm') date.setMonth(date.getMonth() + count)
  else if (unit === 'h') date.setHours(count)
  else if (unit === 's') date.setSeconds(count)
  else date.setDate(date.getDate() + (unit === 'w' ? 7 * count : count))
  return formatTime(date, 'yyyy-MM-dd')
}

/** The same day so many months later; negative numbers go back. */
export const getPreMonthDay = (day: DateLike, months: number): string => dateAdd(day, 'm', months)

// ---- spans of time ----

const milliseconds = (start: DateLike, end: DateLike): number =>
  readDate(end).getTime() - readDate(start).getTime()

/** Minutes from start to end, with two decimals. */
export const accMinusTimeSeconds = (start: DateLike, end: DateLike): string =>
  (milliseconds(start, end) / MINUTE).toFixed(2)

/** "1天2小时30分钟"; nothing for no time at all. */
export const formatMinuteTime = (minutes?: number | null): string =>
  minutes && minutes > 0 ? spanText(Math.floor(minutes), ['天', '小时', '分钟']) || '0分钟' : ''

/** "1天2时30分" from start to end, without seconds. */
export const AccMinusTime3 = (start: DateLike, end: DateLike): string =>
  spanText(Math.floor(milliseconds(start, end) / MINUTE), ['天', '时', '分'])

/** The largest unit alone, as in "2天" or "30秒". */
export function accMinusTime(start: DateLike, end: DateLike): string {
  const span = milliseconds(start, end)
  if (span < MINUTE) return `${Math.round(span / 1000)}秒`
  return /^\d+\D+/.exec(spanText(Math.floor(span / MINUTE), ['天', '小时', '分钟']))?.[0] ?? ''
}

const LENGTH = /^(?:(\d+)天)?(?:(\d+)(?:小?时|h|:))?(?:(\d+)(?:分钟?|min|m)?)?$/

/** How long a journey takes, as "2小时5分钟", "2h5min" or "02:05". */
export function minutesIn(text = ''): number {
  const [days = 0, hours = 0, minutes = 0] = (LENGTH.exec(text)?.slice(1) ?? []).map((part) =>
    Number(part ?? 0),
  )
  return days * 1440 + hours * 60 + minutes
}

/** The day on which a journey ends that begins on this one and takes so long. */
export const dayOfArrival = (day: string, startTime: string, length?: string): string =>
  addDay(day, Math.floor((minuteOfDay(startTime) + minutesIn(length)) / 1440))

/** The same, always written "2时5分". */
export const durationText = (text = ''): string => spanText(minutesIn(text), ['天', '时', '分']) || text

function spanText(minutes: number, units: [string, string, string]): string {
  const counts = [Math.floor(minutes / 1440), Math.floor((minutes % 1440) / 60), minutes % 60]
  return counts.map((count, index) => (count > 0 ? `${count}${units[index]}` : '')).join('')
}

// ---- times of day, as minutes since midnight ----

export function minuteOfDay(time: string): number {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return hours * 60 + minutes
}
export const accSubTime = (time: string, minutes: number | string): number =>
  minuteOfDay(time) - Number(minutes)
export const accAddTime = (time: string, minutes: number | string): number =>
  accAdd(minuteOfDay(time), minutes)
