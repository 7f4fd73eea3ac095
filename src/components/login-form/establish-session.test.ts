/*
 * Checks that the alias for push messages is set after an admitted login and not after a refused
 * one. The API is replaced by `allCalls`, the alias module by an automatic mock whose recorded
 * calls are compared with the table.
 */
import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import { pageNav } from '@/platform/navigation'
import { setJgAlias } from '@/utils/common/push-alias'
import { enter } from './establish-session'

vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))
vi.mock('@/utils/common/push-alias')

test.each([
  ['密码错误', []],
  [undefined, [['13800002001']]],
])('refused by %j, a login has the phone told of what concerns the accounts %j', async (refusal, told) => {
  vi.spyOn(httpService, 'getLoginContext').mockResolvedValue({ userVO: { userId: '2001', cid: '1001' } })
  vi.spyOn(pageNav, 'reLaunch').mockResolvedValue()
  const person = { userName: '13800002001', companies: { cid: '1001' }, admitted: '', unanswered: '' }
  // `enter` hands the reason back unchanged, or undefined after an admission.
  expect(await enter(person, ['secret'], async () => refusal)).toBe(refusal)
  expect(vi.mocked(setJgAlias).mock.calls).toEqual(told)
})
