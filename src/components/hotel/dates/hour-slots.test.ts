/*
 * Checks which slots hourSlots offers, by opening hours and length in one table, by the time of
 * asking in the other; the clock is fixed first because slots that have begun drop out.
 */
import { afterEach, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { hourSlots } from './hour-slots'

afterEach(() => setClock())

// The last start must leave room for the whole length: four hours until 20:00 allow 08:00 to
// 16:00, so 480 / 30 + 1 = 17.
test.each([
  ['4', '08:00', '20:00', 17, '08:00-12:00', '16:00-20:00'],
  [2, '09:10', '12:00', 2, '09:10-11:10', '09:40-11:40'],
  // The digits behind the point are minutes.
  [3.5, '08:00', '12:00', 1, '08:00-11:50', '08:00-11:50'],
  [5, '08:00', '12:00', 0, undefined, undefined],
  [undefined, '08:00', '12:00', 0, undefined, undefined],
])('%s hours between %s and %s', (duration, start, end, count, first, last) => {
  setClock(new Date('2026-05-09T20:00+08:00'))
  const slots = hourSlots({ duration, hourlyRoomStartTime: start, hourlyRoomEndTime: end }, '2026-05-10')
  expect([slots.length, slots[0], slots.at(-1)]).toEqual([count, first, last])
})

// 08:30+02:00 is 14:30 at +08:00, which leaves 15:00, 15:30 and 16:00.
test.each([
  ['2026-05-10T07:59+08:00', 17],
  ['2026-05-10T15:40+08:00', 1],
  ['2026-05-10T16:00+08:00', 0],
  // By the clocks of the hotel, wherever the phone is.
  ['2026-05-10T08:30+02:00', 3],
])('at %s, %i slots of that day are left', (time, count) => {
  setClock(new Date(time))
  const room = { duration: 4, hourlyRoomStartTime: '08:00', hourlyRoomEndTime: '20:00' }
  expect(hourSlots(room, '2026-05-10')).toHaveLength(count)
})
