/*
 * Sends registrations to the sandbox, each row spoiling one thing in an otherwise good form. It
 * checks the text told, the field that registerClick answers, and that the page is left only after
 * success.
 */
import { expect, test, vi } from 'vitest'
import type { SmsButton } from '@/components/form/use-sms-button'
import { modal } from '@/utils/ModalsManager'
import { useSandbox } from '../../../../tests/app-at-sandbox'
import { getData, getVerificationCode, registerClick } from './business'

const { readSms } = useSandbox()
const button = { send: async (request) => void (await request()) } as SmsButton
const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })

test.each([
  [{}, '提交成功，请等待管理员审核通过后登录', undefined],
  [{ mobilePhone: '12800009999' }, '请输入正确的手机号码', 'mobile'],
  [{ mobilePhone: '13800002001' }, '该手机号已注册', undefined],
  [{ code: '000000' }, '验证码有误，请重新输入！', 'sms-code'],
  [{ email: 'ding@new.e' }, '请输入正确的邮箱', 'email'],
  [{ compName: '' }, '请输入公司名称', 'company'],
])('a request with %j is answered %s, and leads to the field %s', async (change, text, toMend) => {
  const model = { ...getData(), mobilePhone: '13900009999', userName: '丁一', email: 'ding@new.example' }
  // The row comes last, so that it can also empty the company name.
  Object.assign(model, { compName: '新客户公司' }, change)
  await getVerificationCode(model, button)
  // A code from the row stays. Where the number was refused no SMS went out, and '1' keeps the
  // code from being what is missing.
  model.code ||= (await readSms()) ?? '1'
  const leave = vi.fn()
  expect(await registerClick(model, leave)).toBe(toMend)
  expect(told).toHaveBeenLastCalledWith('提示', text)
  expect(leave).toHaveBeenCalledTimes(text.startsWith('提交成功') ? 1 : 0)
})
