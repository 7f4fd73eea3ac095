/*
 * Checks the strip of days and the list of times against a clock that is set before each test and
 * released after it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest'
import { setClock } from '@/platform/clock'
import { dateData, timeData } from './date'

// Months count from 0, so this is 27 February of a leap year: three days on is 1 March.
beforeEach(() => setClock(new Date(2024, 1, 27, 23, 30)))
afterEach(() => setClock())

it.each([
  ['today', '2024-02-27', false, 14, '02/27 周二', 0],
  ['in three days', '2024-03-01', false, 17, '02/27 周二', 3],
  ['in ten days', '2024-03-08', false, 21, '03/01 周五', 7],
  ['today, with the past', '2024-02-27', true, 21, '02/20 周二', 7],
  ['a day that is over', '2024-02-25', false, 12, '02/27 周二', -1],
])('the strip around %s', (_, day, showHistory, count, first, positionOfDay) => {
  const days = dateData(day, showHistory)
  expect(days).toHaveLength(count)
  expect(`${days[0]!.date} ${days[0]!.week}`).toBe(first)
  // -1 where the centre itself is over: 25 February leaves only indexes 2 to 13, twelve days.
  expect(days.findIndex(({ index }) => index === 0)).toBe(positionOfDay)
})

it('lists the times of a working day', () => {
  const times = timeData().map(({ time }) => time)
  expect([times.length, times[0], times[3], times.at(-1)]).toEqual([22, '08:00', '09:30', '18:30'])
})
