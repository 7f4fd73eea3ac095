import { expect, test } from 'vitest'
import type { SmsButton } from '@/components/login-form/use-sms-button'
import { dialogState } from '@/platform/dialogs'
import { servicesConfig } from '@/request'
import { useSandbox } from '../../../../tests/app-at-sandbox'
import { getData, getVerificationCode, registerClick } from './business'

useSandbox()
const button = { send: async (request) => void (await request()) } as SmsButton

test.each([
  [{}, '提交成功，请等待管理员审核通过后登录'],
  [{ mobilePhone: '12800009999' }, '请输入正确的手机号码'],
  [{ mobilePhone: '13800002001' }, '该手机号已注册'],
  [{ code: '000000' }, '验证码有误，请重新输入！'],
  [{ email: 'ding@new.e' }, '请输入正确的邮箱'],
  [{ compName: '' }, '请输入公司名称'],
])('a request with %j is answered %s', async (change, text) => {
  const model = { ...getData(), mobilePhone: '13900009999', userName: '丁一', email: 'ding@new.example' }
  Object.assign(model, { compName: '新客户公司' }, change)
  await getVerificationCode(model, button)
  const inbox = await (await fetch(new URL('/sandbox/sms', servicesConfig.servicesUrl), {})).json()
  model.code ||= inbox[0]?.code ?? '1'
  dialogState.modals = []
  const answer = registerClick(model)
  await expect.poll(() => dialogState.modals[0]?.options.content).toBe(text)
  dialogState.modals[0]!.settle({ confirm: true, cancel: false })
  expect(await answer).toBe(text.startsWith('提交成功'))
})
