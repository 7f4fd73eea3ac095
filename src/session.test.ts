import { expect, test, vi } from 'vitest'
import { readStorage } from '@/platform/storage'
import { endSession, forgetOnLogout, keepForOwner, keepForSession, storeLoginContext } from './session'

test('what is kept for a session goes with the person', () => {
  keepForSession('changeReason', { remark: '会议延期' })
  keepForSession('costDraft', 'half a cost')
  expect(readStorage('changeReason')).toEqual({ remark: '会议延期' })
  endSession()
  expect(['changeReason', 'costDraft'].map((key) => readStorage(key))).toEqual([undefined, undefined])
})

test('what is remembered goes when the person leaves, or moves to another company', () => {
  const forget = vi.fn()
  forgetOnLogout(forget)
  const logIn = (loginOrgId: string, mobilePhone?: string) =>
    storeLoginContext({ LoginContext: { userId: '2001', loginOrgId, mobilePhone } })
  logIn('1001')
  keepForSession('isEasyPushMode', true)
  logIn('1001', '13800002001')
  expect([forget.mock.calls.length, readStorage('isEasyPushMode')]).toEqual([0, true])
  logIn('1002')
  expect([forget.mock.calls.length, readStorage('isEasyPushMode')]).toEqual([1, undefined])
  endSession()
  expect(forget).toHaveBeenCalledTimes(2)
})

test('what somebody is writing waits for the next login, unless somebody else comes in', () => {
  const logIn = (userId: string) => storeLoginContext({ LoginContext: { userId, loginOrgId: '1001' } })
  logIn('2001')
  keepForOwner('costDraft', 'half a cost')
  endSession()
  logIn('2001')
  expect(readStorage('costDraft')).toBe('half a cost')
  endSession()
  logIn('2002')
  expect(readStorage('costDraft')).toBeUndefined()
  endSession()
})
