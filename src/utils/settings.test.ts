/*
 * Runs `readSettings` against a stubbed platform: rows of a table go in, each place is asked for
 * the names it keeps, and the answers come back as typed values under the table's field names. The
 * readers that need more care with odd texts are also called by themselves. Each test that reads
 * from the platform first sets the answers it needs.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * `vi.mock` is moved above the imports, so the object its factory hands out has to be hoisted as
 * well, or it wouldn't exist yet.
 */
const server = vi.hoisted(() => ({
  getSystemParameters: vi.fn(),
  getManagementParamValue: vi.fn(),
  getBatchParamSetting: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import { Refused } from '@/api/refusal'
import { storeLoginContext } from '@/session'
import { lengthIsLimited } from './company-settings/applications'
import { costsAreShared } from './company-settings/costs'
import { assistantServer, numbersAreAsked } from './company-settings/people'
import { creditControl } from './company-settings/who-may-book'
import { asNumber, asText, asWholeNumber, isTrue, isTrueOrNumber, readSettings, unset } from './settings'

/**
 * No row names a place, so all three are asked of `company`, which is `getSystemParameters`.
 */
const table = {
  isBound: ['APPLY_STRONGLY_RELATE', isTrue],
  days: ['APPLY_ADVANCE_DAY', asNumber(3)],
  name: ['SHOW_NAME', asText],
} as const

beforeEach(() => storeLoginContext({ LoginContext: { userId: 'me', loginOrgId: '1001' } }))

test('a parameter is read by its type; one that is not set, or null, has its default', async () => {
  // Null turns into undefined before `asNumber(3)` sees it, hence 3 and not 0. SHOW_NAME is
  // missing and reads as ''. The third record matches no row and is dropped.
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
  // Taken for an empty list, this null would make `isBound` false, as if the company had decided
  // so.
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

// 0 has to stay 0, since undefined means that the company doesn't say.
test.each([
  ['2.6', 2],
  ['0', 0],
  ['', undefined],
  ['none', undefined],
])('so many days as a company gives by %j count: %s', (value, expected) => {
  expect(asWholeNumber(value)).toBe(expected)
})

test('each place that keeps parameters is asked once for its own, and those of all companies without one', async () => {
  server.getSystemParameters.mockResolvedValue({
    data: [{ paramName: 'CREDIT_AUDIT_CONTROL', paramValue: 'TRUE' }],
  })
  // The platform's own parameters are asked for with `cid` 0, so only that call gets a record. It
  // is found by `paramKey`, which goes before `paramName`.
  server.getBatchParamSetting.mockImplementation(async ({ cid }: { cid: unknown }) => ({
    data: cid ? [] : [{ paramKey: 'TMC_INTERNET_URL', paramValue: '/chat' }],
  }))
  server.getManagementParamValue.mockResolvedValue({ data: { paramValue: 'true' } })
  const found = await readSettings({
    creditControl,
    sharedCosts: costsAreShared,
    lengthIsLimited,
    assistantServer,
    numbersAreAsked,
  })
  // IS_COST_SHARE_CONTROL isn't among the answers, so `sharedCosts` shows the default of its row.
  expect(found).toEqual({
    creditControl: true,
    sharedCosts: true,
    lengthIsLimited: false,
    assistantServer: '/chat',
    numbersAreAsked: true,
  })
  expect(server.getSystemParameters).toHaveBeenLastCalledWith({
    cid: '1001',
    paramNameList: ['CREDIT_AUDIT_CONTROL', 'IS_COST_SHARE_CONTROL'],
  })
  // Comparing the whole list of calls also proves that no place was asked twice.
  expect(server.getBatchParamSetting.mock.calls).toEqual([
    [{ cid: '1001', paramNameList: ['OPEN_APPLY_LIMIT_MAXIMUM'] }],
    [{ cid: 0, paramNameList: ['TMC_INTERNET_URL'] }],
  ])
})
