/*
 * Changes a password at the sandbox and watches which one stays in the secure store for switching
 * companies. The tries share one model and build on each other: a wrong old password changes
 * nothing, the right one replaces the kept password, and an answer without a result ends in
 * unsure.
 */
import { expect, test, vi } from 'vitest'
import httpService from '@/api'
import type { SmsButton } from '@/components/form/use-sms-button'
import { dialogState } from '@/platform/dialogs'
import { readSecret, writeSecret } from '@/platform/secure-store'
import { unsure } from '@/utils/tell-failure'
import { useSandbox } from '../../../../tests/app-at-sandbox'
import { getData, getVerificationCode, modifyUserPassword } from './businesss'

const { readSms } = useSandbox()
const button = { send: async (request) => void (await request()) } as SmsButton

test('whoever is in changes company with the new password from then on', async () => {
  writeSecret('mobileH5passWord', 'Sea!Wind2047')
  // Has no oldPssd, so the old password is not filled in and each try supplies its own.
  writeSecret('modifyPwsUserData', { cid: '1001', userAuthWay: 'LOCAL', mobilePhone: '13800002001' })
  const model = getData()
  // getData takes the hand-over out of the store, so it can be read only once.
  expect(readSecret('modifyPwsUserData')).toBeUndefined()

  await getVerificationCode(model, button)
  Object.assign(model, {
    newPassword: 'Blue!River2050',
    confirmNewPassword: 'Blue!River2050',
    smsCode: await readSms(),
  })
  const kept = async (oldPassword: string) => {
    // New for each try, so that an earlier departure does not count.
    const leave = vi.fn()
    await modifyUserPassword(Object.assign(model, { oldPassword }), leave)
    return [leave.mock.calls.length > 0, dialogState.toast?.title, readSecret('mobileH5passWord')]
  }
  expect(await kept('guess')).toEqual([false, '用户名或密码错误', 'Sea!Wind2047'])
  expect(await kept('Sea!Wind2047')).toEqual([true, '修改密码成功', 'Blue!River2050'])

  // A browser may send twice, and the platform refuse the copy: nobody knows then which password counts.
  const refusedCopy = { code: 500, data: null, message: '请勿重复提交' }
  // Only the next call gets this answer. Its data is null, so there is no result to show and the
  // change must throw.
  vi.spyOn(httpService, 'modifyUserPassword').mockResolvedValueOnce(refusedCopy)
  await expect(kept('Sea!Wind2047')).rejects.toBe(unsure)
})
