/*
 * Checks which days a calendar offers, where it opens and how taps make a range. Props go through
 * readSpan, whose span feeds faultsOf, likelyStart and startOf, while choose is tried on plain
 * choices. The clock is handed in, so the results don't hang on the day of the run.
 */
import { describe, expect, it } from 'vitest'
import { formatDate } from '../date-format'
import { choose, faultsOf, likelyStart, readSpan, startOf, type SpanProps } from './choice'

const now = new Date(2024, 4, 1, 9, 30)

describe('what a calendar offers', () => {
  it.each<[string, SpanProps, string[]]>([
    ['nothing given', {}, ['2024-05', '2024-10', '2024-05-01', '2024-10-01']],
    [
      'years back',
      { startMonth: '2021-01', startDate: '2021-01-01' },
      ['2021-01', '2024-10', '2021-01-01', '2024-10-01'],
    ],
    [
      'the night before the first',
      { startDate: '2024-4-30' },
      ['2024-04', '2024-10', '2024-04-30', '2024-10-01'],
    ],
    ['a trip next year', { endDate: '2025-2-3' }, ['2024-05', '2025-02', '2024-05-01', '2025-02-03']],
  ])('%s', (_, props, expected) => {
    const span = readSpan(props, now)
    const months = [span.firstMonth, span.lastMonth].map((month) => formatDate(month, 'yyyy-MM'))
    expect([...months, span.first, span.last]).toEqual(expected)
    expect(faultsOf(span)).toEqual([])
  })

  it('the fifth month after the last of August ends with February', () => {
    // Month 8 is September, counted from zero. February 2025, five months on, has no 30th, so
    // addMonths falls back to the 28th.
    expect(readSpan({}, new Date(2024, 8, 30)).last).toBe('2025-02-28')
  })

  it.each<[SpanProps, string[]]>([
    [{ startMonth: '2024-5', endMonth: '2024-5', endDate: '2024-5-9' }, ['isEndMonthLegal']],
    [{ endMonth: '', endDate: '2024-5-9' }, ['isEndMonthLegal', 'isStartDateLegal', 'isEndDateLegal']],
    [{ startMonth: '2024-6' }, ['isStartDateLegal']],
    [{ endMonth: '2024-7', endDate: '2024-8-1' }, ['isEndDateLegal']],
    [{ startDate: '2024-2-30' }, ['isStartDateLegal']],
  ])('refuses %o', (props, faults) => {
    // Faults come in the order of the rules in faultsOf. All three rules lean on lastMonth, so one
    // bad endMonth can break them together.
    expect(faultsOf(readSpan(props, now))).toEqual(faults)
  })
})

it.each([
  ['2024-5-1', '2024-8-1', '2024-05-03'],
  ['2024-5-1', '2024-5-3', '2024-05-02'],
  ['2024-5-1', '2024-5-2', '2024-05-01'],
  ['2024-5-3', '2024-5-3', '2024-05-03'],
  ['2024-6-1', '2024-8-1', '2024-06-01'],
])('from %s to %s it begins at %s', (startDate, endDate, start) => {
  // The guess is 3 May, two days after now. If that is the last day it moves to the 2nd; if the
  // last is the 2nd, the first day is taken.
  expect(likelyStart(readSpan({ startDate, endDate }, now), now)).toBe(start)
})

it.each([
  ['2024-5-3', undefined, { start: '2024-05-03' }],
  ['2024-04-30', undefined, { start: '2024-05-03', isGuess: true }],
  ['2024-04-30', '2024-5-1', { start: '2024-05-03', isGuess: true }],
  ['2024-04-30', '2024-5-2', { start: '', near: '2024-05-02' }],
  ['2024-04-30', '2024-4-30', { start: '2024-04-30' }],
  ['2024-11-05', undefined, { start: '', near: '2024-10-01' }],
])('with %s held and days from %s on it opens with %o', (held, startDate, choice) => {
  // 30 April counts as over only where the days begin today; where they begin on 2 May it is
  // merely too early, and the calendar opens near that day.
  expect(startOf(held, readSpan({ startDate }, now), now)).toEqual({ end: '', ...choice })
})

it('a range grows from tap to tap', () => {
  // The 8th lies before the open start and begins anew, the 12th closes the range, the first 20th
  // begins anew and the second closes a range of one day.
  const taps = ['2024-05-10', '2024-05-08', '2024-05-12', '2024-05-20', '2024-05-20']
  let choice = { start: '', end: '' }
  const ranges = taps.map((day) => {
    choice = choose(choice, day, true)
    return `${choice.start.slice(8)}-${choice.end.slice(8)}`
  })
  expect(ranges).toEqual(['10-', '08-', '08-12', '20-', '20-20'])
  // Without a range, or after a mere guess, a later day replaces the start.
  for (const [before, isRange] of [
    [{ start: '2024-05-01', end: '' }, false],
    [{ start: '2024-05-01', end: '', isGuess: true }, true],
  ] as const)
    expect(choose(before, '2024-05-02', isRange)).toEqual({ start: '2024-05-02', end: '' })
})
