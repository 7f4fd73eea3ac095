/*
 * Checks the rules for clocking in at a site: on which days it is open, which hint a dispatch
 * shows, and what days and months earn. All cases start from one dispatch and one fixed today, and
 * each changes only the fields it is about. Codes and ids come now as text, now as numbers,
 * because the comparisons have to take both.
 */
import { beforeAll, expect, test } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import type { ClockIn } from '@/api/records/onsite'
import { setClock } from '@/platform/clock'
import { storeLoginContext } from '@/session'
import { clockInDay, clockInHint, clockInsOpen, totalOfMonth } from './clock-ins'

beforeAll(() => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  // Months count from 0, so this is 10 May 2026, the third of the five days of the dispatch below.
  setClock(new Date(2026, 4, 10, 9))
})

const at = (time: string, rest: Partial<ClockIn> = {}): ClockIn => ({
  replenishTime: `2026-05-10 ${time}:00`,
  ...rest,
})
const dispatch: TravelApply = {
  state: '1',
  startDate: '2026-05-08 08:00',
  endDate: '2026-05-12 18:00',
  travelApplyUsers: [{ userId: 2001 }] as TravelApply['travelApplyUsers'],
}

// The first and last day belong to the dispatch, as only the first ten characters of its dates are
// compared. 12 May is inside but still to come, so neither way is open; today both are.
test.each<[string, string, Partial<TravelApply>, ClockIn[], now: boolean, later: boolean]>([
  ['today', '2026-05-10', {}, [at('08:00')], true, true],
  ['a day that is over', '2026-05-08', {}, [], false, true],
  ['a day to come', '2026-05-12', {}, [], false, false],
  ['a day outside', '2026-05-07', {}, [], false, false],
  ['a day with two already', '2026-05-10', {}, [at('08:00'), at('08:30')], false, false],
  ['a dispatch that is with the accounts', '2026-05-10', { reiType: '1' }, [], false, false],
  ['a dispatch in review', '2026-05-10', { state: 2 }, [], false, false],
  ['a dispatch that was given up', '2026-05-10', { isCanceledTrip: '1' }, [], false, false],
  ['a dispatch of others', '2026-05-10', { travelApplyUsers: [] }, [], false, false],
])('people clock in for %s, or tell it later', (_, day, special, records, now, later) => {
  expect(clockInsOpen({ ...dispatch, ...special }, day, records)).toEqual({ now, later })
})

// The order of the questions shows here: a change in review has state 2, which alone would give no
// hint, but the pending change is asked about first. Being with the accounts silences the hint
// that the dispatch is over.
test.each<[string, Partial<TravelApply>, RegExp]>([
  ['under way', {}, /^$/],
  ['to come', { startDate: '2026-05-11' }, /5月11日起/],
  ['over', { endDate: '2026-05-09 18:00' }, /补卡/],
  ['over, and with the accounts', { endDate: '2026-05-09', reiType: 1 }, /^$/],
  ['given up', { isCanceledTrip: 1 }, /已取消/],
  ['being changed', { state: 2, changeReason: '工期延长' }, /生效后可补卡/],
])('whoever opens a dispatch that is %s learns when to clock in', (_, special, hint) => {
  expect(clockInHint({ ...dispatch, ...special })).toMatch(hint)
})

test('a day says who was where, and what it earns', () => {
  const records = [
    at('08:40', { location: '滨海新区', subsidyAmount: '0', defaultAmount: 0 }),
    at('17:05', { replenishLocation: '东门', subsidyAmount: 80.1, defaultAmount: 100 }),
  ]
  // The limit adds 0 and 100: a defaultAmount of 0 counts as told, only a missing one is left out.
  expect(clockInDay(records)).toEqual({
    first: { time: '08:40', place: '滨海新区' },
    second: { time: '17:05', place: '东门' },
    amount: 80.1,
    limit: 100,
  })
  const [, { defaultAmount: _, ...lowered }] = records as [ClockIn, ClockIn]
  // Without a defaultAmount the limit is the larger of what the day earns and what it was seen to
  // earn: 100 here, 80.1 when nothing is passed.
  expect(clockInDay([lowered], 100)).toMatchObject({ amount: 80.1, limit: 100 })
  expect(clockInDay([lowered])).toMatchObject({ amount: 80.1, limit: 80.1 })
  expect(clockInDay([at('08:40')])).toMatchObject({ amount: 0, limit: 0 })
  const days = { '2026-05-10': records, '2026-05-31': [at('09:00', { subsidyAmount: 0.2 })] }
  const june = { '2026-06-01': [at('09:00', { subsidyAmount: 50 })] }
  // 0, 80.1 and 0.2 fall in May; the 50 of 1 June is left out because only "yyyy-MM" is compared.
  expect(totalOfMonth({ ...days, ...june }, '2026-05-01')).toBe(80.3)
})
