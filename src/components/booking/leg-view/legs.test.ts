/*
 * Gives `legOf` timetables in both notations, full stamps and hours beside dates, and compares the
 * hours, the day of arrival and the duration it makes of them. Two smaller tests cover the words
 * for stops and for meals.
 */
import { expect, it } from 'vitest'
import { legOf, mealText } from './legs'

// The word `undefined` in an expected text is a field that `legOf` left out: the day when it is
// that of the start, the duration when the flight is international. By hours alone, 01:10 lies
// before 23:30 and moves to 01-06, which makes 1时40分.
it.each([
  [
    'by codes, over midnight',
    { takeoffTime: '20260105233000', landingTime: '20260106011000' },
    '23:30 01:10 01-06 1时40分',
  ],
  [
    'by hours, over midnight',
    { flightDate: '2026-01-05', takeoffTime: '23:30', landingTime: '01:10' },
    '23:30 01:10 01-06 1时40分',
  ],
  [
    'by hours and both days',
    { flightDate: '2026-01-05', landingDate: '2026-01-07', takeoffTime: '10:00', landingTime: '11:05' },
    '10:00 11:05 01-07 2天1时5分',
  ],
  [
    'over the Pacific',
    {
      flightDate: '2026-12-26',
      landingDate: '2026-12-26',
      takeoffTime: '15:00',
      landingTime: '10:30',
      isInternational: 1,
    },
    '15:00 10:30 undefined undefined',
  ],
  [
    'that lands on the day before',
    { takeoffTime: '20260105010000', landingTime: '20260104130000', isInternational: '1' },
    '01:00 13:00 01-04 undefined',
  ],
  [
    'within a day',
    { takeoffTime: '20260105083000', landingTime: '20260105104500' },
    '08:30 10:45 undefined 2时15分',
  ],
])('a leg %s', (_, flight, text) => {
  const { start, end, duration } = legOf(flight)
  expect(`${start.time} ${end.time} ${end.day} ${duration}`).toBe(text)
})

// The number decides, not the city: with 0 stops a `stopDesc` is ignored.
it.each([
  [{ stops: 1, stopDesc: '郑州' }, ['经停 郑州']],
  [{ stops: '1' }, ['有经停']],
  [{ stops: 0, stopDesc: '郑州' }, undefined],
])('a flight with %j says where it stops: %j', (flight, stops) => {
  const times = { takeoffTime: '20260105083000', landingTime: '20260105104500' }
  expect(legOf({ ...times, ...flight }).stops).toEqual(stops)
})

it('a leg without a word about meals has those of the whole flight', () => {
  expect([mealText('false', true), mealText(undefined, 'true'), mealText(1), mealText(undefined)]).toEqual([
    '无餐',
    '有餐',
    '有餐',
    '',
  ])
})
