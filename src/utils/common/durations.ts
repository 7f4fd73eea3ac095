import { getLan, type TextKey } from '@/locales'
import { type DateLike, readDate } from '../date-format'
import { dayNumber, minuteOfDay } from '../DateUtil'

/** Minutes of a text such as "1天2小时5分30秒", rounded. */
export function convertDurationToMinutes(text: string): number {
  const longer = (long: TextKey, short: TextKey) =>
    text.includes(getLan(long)) ? getLan(long) : getLan(short)
  const units: [word: string, minutes: number][] = [
    [getLan('timeText.day'), 1440],
    [longer('reimburse.Hour', 'timeText.hour'), 60],
    [longer('timeText.min', 'train_timetable.min'), 1],
    [getLan('timeText.seconds'), 1 / 60],
  ]
  const countOf = (word: string) => Number(new RegExp(`(\\d+)${word}`).exec(text)?.[1] ?? 0)
  return Math.round(units.reduce((total, [word, minutes]) => total + countOf(word) * minutes, 0))
}

const DAY = 1440

/**
 * Whether a use of the car lies within the daily window ("HH:mm" to "HH:mm") that needs no approval. A window that
 * begins later than it ends runs past midnight.
 */
export function isTimeInRange(
  start: DateLike,
  end: DateLike,
  windowStart: string,
  windowEnd: string,
  isEnabled: unknown,
): boolean {
  if (!isEnabled) return false
  const from = minuteOfDay(windowStart)
  const first = calendarMinutes(start)
  const span = Math.abs(calendarMinutes(end) - first)
  // A window that is always open has no edge at midnight.
  if (minuteOfDay(windowEnd) - from === DAY) return span <= DAY
  // Both ends may lie in the nights around a whole day: what counts is what is left of the window when the ride begins.
  const left = minutesUntil(minuteOfDay(windowEnd), from) - minutesUntil(first, from)
  return span <= left
}

const minutesUntil = (time: number, from: number): number => (time - from + DAY) % DAY

/** Counted on the calendar, so that a change of the clocks makes no difference. */
function calendarMinutes(value: DateLike): number {
  const date = readDate(value)
  return dayNumber(date) * 1440 + date.getHours() * 60 + date.getMinutes()
}
