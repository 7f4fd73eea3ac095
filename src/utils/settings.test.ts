import { beforeEach, expect, test, vi } from 'vitest'

const server = vi.hoisted(() => ({ getSystemParameters: vi.fn(), getManagementParamValue: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { Refused } from '@/api/refusal'
import { storeLoginContext } from '@/session'
import { asNumber, asText, isTrue, isTrueOrNumber, readSettings, unset } from './settings'

const table = {
  isBound: ['APPLY_STRONGLY_RELATE', isTrue],
  days: ['APPLY_ADVANCE_DAY', asNumber(3)],
  name: ['SHOW_NAME', asText],
} as const

beforeEach(() => storeLoginContext({ LoginContext: { userId: 'me', loginOrgId: '1001' } }))

test('a parameter is read by its type; one that is not set, or null, has its default', async () => {
  server.getSystemParameters.mockResolvedValue({
    data: [
      { paramName: 'APPLY_STRONGLY_RELATE', paramValue: true },
      { paramName: 'APPLY_ADVANCE_DAY', paramValue: null },
      { paramName: 'OF_SOMEBODY_ELSE', paramValue: 'x' },
    ],
  })
  const warn = vi.spyOn(console, 'warn')
  expect(await readSettings(table)).toEqual({ isBound: true, days: 3, name: '' })
  expect(unset(table)).toEqual({ isBound: false, days: 3, name: '' })
  expect(warn).not.toHaveBeenCalled()
  expect(server.getSystemParameters).toHaveBeenCalledWith({
    cid: '1001',
    paramNameList: ['APPLY_STRONGLY_RELATE', 'APPLY_ADVANCE_DAY', 'SHOW_NAME'],
  })
})

test('a refusal is no set of defaults', async () => {
  server.getSystemParameters.mockResolvedValue({ code: 500, data: null, message: 'NO' })
  await expect(readSettings(table)).rejects.toEqual(new Refused('NO'))
})

test.each([
  ['TRUE', true],
  ['1', true],
  ['false', false],
  ['0', false],
  ['', false],
  [undefined, false],
])('what a company has approved each time, and says so by %j, is approved: %s', (value, expected) => {
  expect(isTrueOrNumber(value)).toBe(expected)
})
