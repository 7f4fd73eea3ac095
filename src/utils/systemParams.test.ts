/*
 * Runs `getSystemParams` with the API replaced, so that each test decides what the server answers.
 * One answer goes through renaming and both warnings, one is a refusal that must be shown and
 * thrown on, and the last case ends before a request.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogState } from '@/platform/dialogs'
import { getSystemParams } from './systemParams'

const getSystemParameters = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({ default: { getSystemParameters } }))
const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
// Clears the calls only: `warn` keeps its empty implementation and stays silent.
beforeEach(() => void vi.clearAllMocks())

it('answers parameters under the names that code has for them', async () => {
  const records = [
    { paramName: 'APPLY_ADVANCE__DAY', paramValue: '2' },
    { paramName: 'SWITCH', paramValue: 'false' },
  ]
  getSystemParameters.mockResolvedValue({ code: 0, data: records })
  const params = await getSystemParams(['APPLY_ADVANCE__DAY', 'OTHER'], 'unit')
  expect(getSystemParameters).toHaveBeenCalledWith({
    cid: 'unit',
    paramNameList: ['APPLY_ADVANCE__DAY', 'OTHER'],
  })
  expect(Object.entries(params).map(([name, { raw }]) => [name, raw])).toEqual([
    ['applyAdvanceDay', records[0]],
    ['switch', records[1]],
  ])
  // The value is a `String` object, so it is turned into text first; `toBe('false')` would fail on
  // the object itself.
  expect(`${params.switch}`).toBe('false')
  // SWITCH was answered without being asked for, OTHER was asked for without an answer.
  expect(warn.mock.calls).toEqual([['Missing Parameter: SWITCH'], ['Unknown Parameter: OTHER']])
})

it('shows the reason of a refusal, and fails with it', async () => {
  const refusal = { code: 1, data: null, message: '没有权限' }
  getSystemParameters.mockResolvedValue(refusal)
  await expect(getSystemParams([], 'unit')).rejects.toBe(refusal)
  expect(dialogState.modals.at(-1)?.options.content).toBe('没有权限')
})

it('asks nothing while nobody is logged in', async () => {
  await expect(getSystemParams(['SWITCH'])).rejects.toThrow()
  expect(getSystemParameters).not.toHaveBeenCalled()
})
