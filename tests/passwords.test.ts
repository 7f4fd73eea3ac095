/*
 * Covers three ways to a new password: a forced change at the first login, a reset whose answer is
 * lost, and a reset with a wrong code first. Each reads its code from the sandbox's messages, sets
 * the password through `typeNewPassword` and proves it by logging in. The code can be read only
 * once the countdown shows that it has been sent.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, field, logIn, readMessage, readSms, sees, tap } from './steps'

const phone = usePhone('generous')
const PASSWORD = 'Blue!River2050'

async function typeNewPassword(page: Page, password: string) {
  await field(page, 'new-password').fill(password)
  await field(page, 'confirm-password').fill(password)
  await tap(page, '确定')
}

const reachesHome = (page: Page) => page.waitForURL(/index-travel/)

test('whoever logs in with an initial password sets a new one first', async () => {
  const page = await phone.open()
  const initial = 'Welcome@6381'
  await logIn(page, 'sunmiao', initial)
  await tap(page, '确定')
  await sees(page, '修改密码')
  // The password just used to log in is carried over, so it needn't be typed again.
  expect(await field(page, 'old-password').inputValue()).toBe(initial)

  await tap(page, '获取验证码')
  await sees(page, '(秒)')
  await field(page, 'sms-code').fill(await readSms(page))
  for (const [password, refusal] of [
    [initial, '新密码不能与旧密码相同'],
    ['Blue!2050', '密码长度必须至少为12位'],
  ] as const) {
    // The code was entered once, before the loop: a refused password must leave it usable for the
    // next attempt.
    await typeNewPassword(page, password)
    await sees(page, refusal)
  }
  await typeNewPassword(page, PASSWORD)
  await sees(page, '修改密码成功')

  await sees(page, '欢迎使用')
  await logIn(page, 'sunmiao', PASSWORD)
  await reachesHome(page)
})

test('whoever hears nothing about a new password learns what to do, and gets in with it', async () => {
  const page = await phone.open('#/src/pages/package-login/reset-password/reset-password')
  await field(page, 'username').fill('13800002001')
  await tap(page, '发送验证码')
  await sees(page, '(秒)')
  await field(page, 'sms-code').fill(await readSms(page))
  // The new password takes effect although no answer comes, which the login at the end proves.
  await demandFaults(page, { kind: 'lostAnswer', path: 'updatePwdByPhoneValidateCode' })
  await typeNewPassword(page, PASSWORD)
  expect(await readMessage(page, '去登录')).toContain('新密码可能已经生效')
  await sees(page, '欢迎使用')
  await logIn(page, 'lilan', PASSWORD)
  await reachesHome(page)
})

test('a forgotten password is replaced with the help of the phone', async () => {
  const page = await phone.open()
  await tap(page, '忘记密码')
  await sees(page, '重置密码')
  await field(page, 'username').fill('13800002004')
  await tap(page, '发送验证码')
  await sees(page, '(秒)')
  // Deliberately not the code that was sent.
  await field(page, 'sms-code').fill('000000')
  await page.getByRole('button', { name: /^单位/ }).click()
  await tap(page, '远桥贸易有限公司')

  await typeNewPassword(page, PASSWORD)
  await sees(page, '验证码错误')
  // The wrong code is selected, ready to be replaced.
  await page.locator('input[name="sms-code"]:focus').waitFor()
  // Typed rather than filled, so it reaches whatever has the focus and replaces the selected
  // digits. The passwords stay as they were, and only the button is tapped again.
  await page.keyboard.type(await readSms(page))
  await tap(page, '确定')
  await sees(page, '修改密码成功')

  await sees(page, '欢迎使用')
  await logIn(page, 'chenyu', PASSWORD)
  await reachesHome(page)
})
