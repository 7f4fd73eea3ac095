import type { HourlyRoom } from '@/api/records/hotel'
import { now } from '@/platform/clock'
import { readMoment } from '@/utils/date-format'
import { fillZero, minuteOfDay } from '@/utils/DateUtil'

const STEP = 30

/** As people say it: an hour and a half is 1.5. */
export const inHours = (minutes: number): number => Math.round((minutes / 60) * 100) / 100

/** "3.5" stands for three hours and fifty minutes. */
export function minutesOf(duration: HourlyRoom['duration']): number {
  const [hours = '0', minutes = ''] = String(duration ?? 0).split('.')
  return Number(hours) * 60 + Number(minutes.padEnd(2, '0'))
}

const timeOf = (minutes: number): string =>
  `${fillZero(Math.floor(minutes / 60), 2)}:${fillZero(minutes % 60, 2)}`

/** Hours that have begun at the hotel can't be had any more. */
export const isToCome = (slot: string, day = ''): boolean =>
  readMoment(`${day.slice(0, 10)} ${slot.split('-')[0]}`) > now()

/** When a room by the hour can be had that day: "08:00-12:00", "08:30-12:30" and so on. */
export function hourSlots(room: HourlyRoom, day: string): string[] {
  const { duration, hourlyRoomStartTime, hourlyRoomEndTime } = room
  const length = minutesOf(duration)
  if (!length || !hourlyRoomStartTime || !hourlyRoomEndTime) return []
  const [first, last] = [minuteOfDay(hourlyRoomStartTime), minuteOfDay(hourlyRoomEndTime) - length]
  const count = Math.max(0, Math.floor((last - first) / STEP) + 1)
  return Array.from({ length: count }, (_, at) => {
    const start = first + at * STEP
    return `${timeOf(start)}-${timeOf(start + length)}`
  }).filter((slot) => isToCome(slot, day))
}
