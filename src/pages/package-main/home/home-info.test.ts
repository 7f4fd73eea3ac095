/*
 * Checks where askForHomeInfo gets the company's settings from: the list in the page's answer, or
 * a second request if there is none. It also checks that a failed second request fails the whole.
 */
import { expect, test, vi } from 'vitest'

/**
 * Hoisted because vi.mock runs before the imports and needs these functions by then.
 */
const server = vi.hoisted(() => ({ getHomeUserInfo: vi.fn(), getSystemParameters: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/utils/login/login-context', () => ({ findRank: async () => '31', keepUpToDate: () => {} }))

import { shortBills } from '@/utils/company-settings/reimbursement'
import { confirmationLock } from '@/utils/company-settings/who-may-book'
import { askForHomeInfo } from './home-info'

const controls = [
  { paramName: 'IS_OPEN_LIMITATION_CONTROL', paramValue: 'TRUE' },
  { paramName: 'PUSH_ACCOUNT_TYPE', paramValue: null },
]

// Null leads to the second request, but an empty list is an answer in itself: nothing is set, and
// the controls are off.
test.each([
  ['come with the page', controls, [], true],
  ['are asked for where it has no list', null, controls, true],
  ['are none where it has an empty one', [], controls, false],
])('what a company controls: its settings %s', async (_, managementParametersList, data, isOn) => {
  server.getHomeUserInfo.mockResolvedValue({ code: 0, data: { totalNoConfirm: 1, managementParametersList } })
  server.getSystemParameters.mockResolvedValue({ code: 0, data })
  const info = await askForHomeInfo()
  expect(info.setting(confirmationLock)).toBe(isOn)
  expect(info.setting(shortBills)).toBe(isOn || undefined)
})

test('nobody books while they are unknown', async () => {
  server.getHomeUserInfo.mockResolvedValue({ code: 0, data: { totalNoConfirm: 1 } })
  // Rejects every call, so the second try of retryOnce is lost as well.
  server.getSystemParameters.mockRejectedValue('lost')
  await expect(askForHomeInfo()).rejects.toBe('lost')
})
