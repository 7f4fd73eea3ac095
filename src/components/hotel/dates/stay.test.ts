/*
 * Pins down how a stay moves when days of it are over, and in which season it falls. The first two
 * tables fix the clock around five in the morning, where the night changes; the season table needs
 * no clock, as seasonOf compares only dates.
 */
import { afterEach, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { seasonOf } from './seasons'
import { isArrivalOver, nightBefore, stayToCome } from './stay'

const stay = (checkinDate: string, checkoutDate: string) => ({ checkinDate, checkoutDate })
afterEach(() => setClock())

// A checkout that isn't after the moved arrival gives way to a single night, as in the second row.
// By the hour, the day changes at midnight instead of five, so at 00:01 the 9th is already over.
test.each([
  ['2026-05-10T09:00', '05-08', '05-12', false, '05-10', '05-12'],
  ['2026-05-10T09:00', '05-08', '05-10', false, '05-10', '05-11'],
  ['2026-05-10T09:00', '05-11', '05-13', true, '05-11', '05-11'],
  // Last evening's bed can be had until five.
  ['2026-05-10T04:59', '05-09', '05-10', false, '05-09', '05-10'],
  ['2026-05-10T05:00', '05-09', '05-10', false, '05-10', '05-11'],
  ['2026-05-10T00:01', '05-09', '05-09', true, '05-10', '05-10'],
])(
  'at %s, a stay from %s to %s (by the hour: %s) is one from %s to %s',
  (now, from, to, isHour, first, last) => {
    setClock(new Date(now))
    const chosen = stay(`2026-${from}`, `2026-${to}`)
    expect(stayToCome(chosen, isHour)).toEqual(stay(`2026-${first}`, `2026-${last}`))
    // isArrivalOver knows nothing of rooms by the hour, so for those no refusal is expected, even
    // where stayToCome moves the day.
    expect(!!isArrivalOver(chosen)).toBe(!isHour && from !== first)
  },
)

// Both ends move back by one day, so the number of nights stays two.
test.each([
  ['04:59', '05-10', stay('2026-05-09', '2026-05-11')],
  ['04:59', '05-11', undefined],
  ['05:00', '05-10', undefined],
])('at %s, whoever stays from %s on may mean %o', (time, from, meant) => {
  setClock(new Date(`2026-05-10T${time}`))
  expect(nightBefore(stay(`2026-${from}`, '2026-05-12'))).toEqual(meant)
})

const seasons = [
  { startTime: '2026-07-01', endTime: '2026-08-31' },
  { startTime: '2026-10-01 00:00:00', endTime: '2026-10-31 23:59:59' },
]
// From two nights on, the day of checkout counts too: leaving on 07-01 touches the season, hence
// "both".
test.each([
  // A single night counts by its evening.
  ['2026-06-30', '2026-07-01', 'usual'],
  ['2026-06-29', '2026-07-01', 'both'],
  ['2026-08-31', '2026-09-01', 'hot'],
  ['2026-10-05', '2026-10-08', 'hot'],
  ['2026-10-30', '2026-11-02', 'both'],
  ['2026-09-05', '2026-09-08', 'usual'],
])('a stay from %s to %s lies in the %s season', (from, to, season) => {
  expect(seasonOf(stay(from, to), seasons)).toBe(season)
})
