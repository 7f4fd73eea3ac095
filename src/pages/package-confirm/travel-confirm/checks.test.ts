/*
 * Checks when the end of a trip can be confirmed, which days of work are accepted, and how a date
 * becomes a minute. Today is passed in as a fixed day, so the results don't depend on the clock.
 */
import { expect, test } from 'vitest'
import { getLan } from '@/locales'
import { minuteOf, objectionTo, objectionToPeriod } from './checks'

const TODAY = '2026-12-10'

test.each([
  [{}, undefined],
  [{ state: '4', endDate: '2026-12-09 18:00' }, undefined],
  [{ userId: 2002, state: 2 }, 'travel_confirm.notCreator'],
  [{ state: 2, endDate: '2026-12-11' }, 'travel_confirm.nonCompliantStatus'],
  [{ endDate: '2026-12-11' }, 'travel_confirm.notFinished'],
  [{ endDate: '2026-12-10 00:00:00' }, undefined],
  [{ endDate: '2026-12-10 18:00' }, 'travel_confirm.notFinished'],
  [{ endDate: '2026-12-09 24:00' }, undefined],
] as const)('a trip %o: its end can be confirmed, or %s', (given, objection) => {
  // Unless a case says otherwise, the viewer's own trip ends today. The viewer is a text and the
  // `userId` a number, which must still match.
  const trip = { userId: 2001, state: 1, endDate: TODAY, ...given }
  expect(objectionTo(trip, '2001', TODAY)).toBe(objection && getLan(objection))
})

// The first day of the trip is 2026-12-07. Midnight of today already counts as today, so an end at
// 2026-12-10 00:00 is refused.
test.each([
  ['2026-12-08 09:00', '2026-12-09 18:00', undefined],
  ['2026-12-10 00:00', '2026-12-10 09:00', 'subsidy_confirm.startBeforeToday'],
  ['2026-12-08 09:00', '2026-12-10 00:00', 'subsidy_confirm.endBeforeToday'],
  ['2026-12-06 23:59', '2026-12-09 18:00', 'subsidy_confirm.startAfterApply'],
] as const)('work from %s to %s: %s', (start, end, objection) => {
  expect(objectionToPeriod({ start, end }, '2026-12-07', TODAY)).toBe(objection && getLan(objection))
})

test.each([
  ['2026-12-09', '2026-12-09 23:59'],
  ['2026-12-09 00:00:00', '2026-12-09 23:59'],
  ['2026-12-09 18:30:00', '2026-12-09 18:30'],
  ['2026-12-09 24:00', '2026-12-09 23:59'],
])('a trip until %s ends at %s', (time, minute) => expect(minuteOf(time, '23:59')).toBe(minute))
