/*
 * Checks isTooLate with the clock set to noon on 10 May 2026. Each case hands over its own company
 * parameters and the day a trip ended, and expects whether booking is closed. Flights and
 * recuperation stays are both covered.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { settingIn } from '@/utils/settings'
import type { HomeInfo } from '../home-info'
import { isTooLate } from './quick-booking'

beforeAll(() => setClock(new Date(2026, 4, 10, 12)))
afterAll(() => setClock())

// With two days after the end, 8 May still reaches 10 May, while 7 May only reaches the 9th. The
// third row sets no days for flights, so the general ones count.
test.each([
  ['2026-05-08', { APPLY_STRONGLY_RELATE: 'true', APPLY_BACK_DAY_FLIGHT: '2' }, false],
  ['2026-05-07', { APPLY_STRONGLY_RELATE: 'true', APPLY_BACK_DAY_FLIGHT: '2' }, true],
  ['2026-05-08 18:00:00', { APPLY_STRONGLY_RELATE: 'true', APPLY_BACK_DAY: '2' }, false],
  ['2026-05-09', { APPLY_STRONGLY_RELATE: 'true', APPLY_BACK_DAY: '' }, true],
  ['2026-05-01', { APPLY_STRONGLY_RELATE: 'false' }, false],
])('a flight for a trip that ended on %s with %j is too late: %s', async (endDate, set, isLate) => {
  // A name absent from the set gives an undefined value, which stands for a parameter the company
  // hasn't set.
  const setting: HomeInfo['setting'] = (row) =>
    settingIn(row, { paramValue: (set as Record<string, string>)[row[0]] })
  const info = { needsNoApplication: false, setting }
  expect(await isTooLate({ endDate }, 'flight', info)).toBe(isLate)
})

test('a stay for recuperation can be booked as long as a hotel', async () => {
  const set: Record<string, string> = { APPLY_STRONGLY_RELATE: 'true', APPLY_BACK_DAY_HOTEL: '2' }
  const setting: HomeInfo['setting'] = (row) => settingIn(row, { paramValue: set[row[0]] })
  const info = { needsNoApplication: false, setting }
  expect(await isTooLate({ endDate: '2026-05-08' }, 'recuperation', info)).toBe(false)
})
