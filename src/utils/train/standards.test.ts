/*
 * Puts one seat of code "M" against lists of rules and checks whether it exceeds the standard.
 * Each row gives the rules, the departure and the duration; `last` reads as hours, start and end
 * of a window, with 0 for no limit.
 */
import { expect, it, vi } from 'vitest'
import type { RankSeat } from '@/api/records/train'
import { isOverStandard } from './standards'

// `standards` imports it for `readSeatRules`, which no test here calls.
vi.mock('@/api/read', () => ({ read: {} }))

const rule = (last?: string, controlRuleType?: number, seatCode = 'M'): RankSeat => ({
  seatCode,
  seatName: '一等座',
  last,
  controlRuleType,
})

// Only the hour of a duration counts: "03:59" gives 3, which misses 4. With "3_08:00_12:00", two
// hours fail the first limit and 09:00 meets the second, so type 1 is over and type 2 isn't. Half
// a window sets no limit at all, and a rule without limits that isn't "0_0_0" is never met.
it.each<[string, RankSeat[], start: string, lasts: string, isOver: boolean]>([
  ['isn’t among those of the rank', [rule('0_0_0', 0, 'O')], '09:00', '05:00', true],
  ['is free', [rule('0_0_0')], '09:00', '05:00', false],
  ['is free, without a word about limits', [rule(undefined)], '09:00', '05:00', false],
  ['is for long journeys, and this is one', [rule('4_0_0')], '09:00', '04:00', false],
  ['is for long journeys only', [rule('4_0_0')], '09:00', '03:59', true],
  ['leaves with the day’s window', [rule('0_08:00_12:00')], '08:00', '02:00', true],
  ['leaves within the day’s window', [rule('0_08:00_12:00')], '08:01', '02:00', false],
  ['leaves with the night’s window', [rule('0_22:00_06:00')], '06:00', '02:00', false],
  ['leaves before the night’s window', [rule('0_22:00_06:00')], '21:59', '02:00', true],
  ['must meet both limits', [rule('3_08:00_12:00', 1)], '09:00', '02:00', true],
  ['may meet either limit', [rule('3_08:00_12:00', 2)], '09:00', '02:00', false],
  ['has half a window', [rule('0_08:00_0')], '09:00', '02:00', true],
  ['has a second rule that is met', [rule('9_0_0'), rule('2_0_0')], '09:00', '02:00', false],
  ['has a free rule only behind one that isn’t met', [rule('9_0_0'), rule('0_0_0')], '09:00', '02:00', true],
])('a seat that %s', (_, rules, startTime, lastTime, isOver) => {
  expect(isOverStandard(rules, { code: 'M' }, { startTime, lastTime })).toBe(isOver)
})
