/*
 * Checks how `readApplySettings` turns parameters that a company has, lacks or left empty into
 * switches, with mocks for the server.
 */
import { expect, test, vi } from 'vitest'

/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory needs `server` by then.
 */
const server = vi.hoisted(() => ({ getSystemParameters: vi.fn(), getBatchParamSetting: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/utils/common-buession/menu-access', () => ({ isReimbursedByItself: async () => false }))

import { readApplySettings } from './settings'

const [share, flip] = ['IS_COST_SHARE_CONTROL', 'IS_VIEW_COST_SHARE'].map((paramName) => ({ paramName }))

// A missing parameter and an empty one differ: without it costs are shared and the second switch
// is undefined, while empty gives false for both.
test.each([
  ['knows neither parameter', [], true, undefined],
  ['has left both empty', [share, flip], false, false],
  ['has switched both on', [share, flip].map((one) => ({ ...one, paramValue: 'true' })), true, true],
])('a company that %s shares the costs of a trip so', async (_, data, isShareCost, isShowShareSwitch) => {
  server.getSystemParameters.mockResolvedValue({ code: 0, data })
  server.getBatchParamSetting.mockResolvedValue({ code: 0, data: [] })
  expect(await readApplySettings('1001')).toMatchObject({ isShareCost, isShowShareSwitch })
})

test('who has to say whether flights are booked is asked, also where the switch is a number', async () => {
  // The number 1 has to count as on, just as the text 'true' does above.
  const asked = { paramName: 'IS_OPEN_BOOK_FLIGHT', paramValue: 1 }
  server.getSystemParameters.mockResolvedValue({ code: 0, data: [asked] })
  expect(await readApplySettings('1001')).toMatchObject({ isShowOrderFlight: true })
})
