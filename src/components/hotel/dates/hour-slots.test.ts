import { expect, test } from 'vitest'
import { hourSlots } from './hour-slots'

test.each([
  ['4', '08:00', '20:00', 17, '08:00-12:00', '16:00-20:00'],
  [2, '09:10', '12:00', 2, '09:10-11:10', '09:40-11:40'],
  // The digits behind the point are minutes.
  [3.5, '08:00', '12:00', 1, '08:00-11:50', '08:00-11:50'],
  [5, '08:00', '12:00', 0, undefined, undefined],
  [undefined, '08:00', '12:00', 0, undefined, undefined],
])('%s hours between %s and %s', (duration, start, end, count, first, last) => {
  const slots = hourSlots({ duration, hourlyRoomStartTime: start, hourlyRoomEndTime: end })
  expect([slots.length, slots[0], slots.at(-1)]).toEqual([count, first, last])
})
