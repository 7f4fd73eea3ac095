/*
 * Checks who gets into the app, by which form, and what is left on the phone afterwards. openLogin
 * prepares the platform, the small typing helpers fill the password, SMS or picture fields, and
 * the tests then tap 登录 and look for a greeting by name or a message. Many of them break one
 * request on purpose, either on the platform through demandFaults or in the browser through
 * page.route, and try again. Where a session ends, the tests also check whose unfinished work
 * comes back.
 */
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import {
  chooseDearRoom,
  demand,
  demandFaults,
  field,
  isIn,
  logIn,
  onTop,
  openProfile,
  readMessage,
  readPicture,
  readSms,
  sees,
  seesFailure,
  tap,
  typeLogin,
} from './steps'

const phone = usePhone('generous')

/** Opens the app on a platform that is set up before the app first asks it. */
async function openLogin(config = {}): Promise<Page> {
  // The first page only gives demand something to work through. The app itself loads with the goto
  // below, on the same origin, and so finds the new configuration from its first request on.
  const page = await phone.open('sandbox/hosts')
  await demand(page, 'config', config)
  await page.goto(new URL('/', page.url()).href)
  return page
}

async function typeSmsCode(page: Page) {
  await tap(page, '发送验证码')
  // The countdown shows that the code has been sent; reading the messages before it could find
  // none.
  await sees(page, '秒')
  // One digit too many is never taken.
  await field(page, 'sms-code').pressSequentially(`${await readSms(page)}0`)
}

const typePicture = async (page: Page) => field(page, 'picture-code').fill(await readPicture(page))

test('nobody gets in without consent; the next person finds nothing of the one before', async () => {
  const page = await openLogin()
  // The blank is the keyboard's.
  await typeLogin(page, 'lilan ', 'Sea!Wind2047')
  await page.getByText('记住账号').tap()
  await tap(page, '登录')
  // Refusing keeps the person out and remembers nothing: the next tap on 登录 has to ask for consent
  // again.
  await readMessage(page, '不同意')
  expect(await isIn(page)).toBe(false)
  await tap(page, '登录')
  await readMessage(page, '同意并登录')
  await sees(page, '李岚，')

  await tap(page, '我的')
  await page.locator('.my-head').tap()
  await tap(page, '退出登录')
  await readMessage(page)
  // The remembered name comes back without the blank that was typed after it.
  await expect.poll(() => field(page, 'username').inputValue()).toBe('lilan')
  // The second person's menu can't be loaded. That leaves a gap in which anything kept from the
  // first person would show.
  await demandFaults(page, { kind: 'refused', path: 'getAppAccessMenu' })
  await typeLogin(page, 'wangjianye', 'Oak#Table3058')
  await tap(page, '登录')
  await readMessage(page, '同意并登录')
  await tap(page, '我的')
  await sees(page, '王建业')
  await sees(page, '重新加载')
  // Counted only after the failure is on the page, when nothing more is about to be drawn over old
  // content.
  expect(await page.getByText(/李岚|出差申请单/).count()).toBe(0)
})

const byPassword = (page: Page) => typeLogin(page, '13800002001', 'Sea!Wind2047')
/**
 * Country code, blanks, hyphen and trailing blank all have to be taken off to give 13800002001.
 */
async function bySms(page: Page) {
  await field(page, 'mobile').fill('+86 138 0000-2001 ')
  await typeSmsCode(page)
}
async function byBoth(page: Page) {
  await tap(page, '忽略')
  await byPassword(page)
  await typeSmsCode(page)
}

// Each row holds the login mode, the cipher switch, the way to fill the form, and the label of the
// button to the other form. Modes 3 and 7 mirror each other: 3 starts with the password and offers
// the SMS code, 7 the reverse. Rows with undefined must offer no other way.
test.each([
  [1, 0, byPassword, undefined],
  [2, 1, bySms, undefined],
  [3, 1, byPassword, '验证码登录'],
  [5, 1, byBoth, undefined],
  [7, 0, bySms, '账号密码登录'],
])('login mode %i, national cipher %i', async (loginMode, isNationalSecret, fillIn, otherWay) => {
  const page = await openLogin({ loginMode, isNationalSecret })
  await fillIn(page)
  const others = page.getByRole('button', { name: /^(验证码|账号密码)登录$/ })
  await expect.poll(() => others.allInnerTexts()).toEqual(otherWay ? [otherWay] : [])
  // Consent is given beforehand, so no question comes between the tap and the login.
  await page.locator('.policy-consent input').check()
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('the wait for another SMS code goes on while the other form shows', async () => {
  const page = await openLogin({ loginMode: 7 })
  await field(page, 'mobile').fill('13800002001')
  await typeSmsCode(page)
  // As long as the companies are looked up the form stays.
  await sees(page, '晨岭科技有限公司')
  await tap(page, '账号密码登录')
  await field(page, 'password').waitFor()
  await tap(page, '验证码登录')
  // The code was sent before the switch to the password form and back, so the countdown has to
  // outlive the form that started it.
  await sees(page, '秒')
})

test('a wrong password brings the picture code, and ten guesses let nobody in', async () => {
  const page = await openLogin()
  await page.locator('.policy-consent input').check()
  await typeLogin(page, 'lilan', 'guess')
  await tap(page, '登录')
  expect(await readMessage(page)).toBe('用户名或密码错误')
  await typeLogin(page, 'lilan', 'Sea!Wind2047')
  await tap(page, '登录')
  // The password is right this time, but after one failure the picture code is required first, so
  // the login goes no further.
  expect(await readMessage(page)).toBe('请输入验证码!')

  const answers = new Set<string>()
  // Nine guesses here and the one above make ten.
  for (let guess = 0; guess < 9; guess++) {
    await field(page, 'password').fill(`guess${guess}`)
    // The picture is read anew for each guess, so a wrong picture code can't stand in for a wrong
    // password.
    await typePicture(page)
    await tap(page, '登录')
    answers.add(await readMessage(page))
  }
  const locked = '密码错误次数过多，账号已被锁定，请10分钟后再试'
  // A Set drops repeats and keeps the order of first appearance: the plain refusal came first and
  // the lock after it, with no third answer between.
  expect([...answers]).toEqual(['用户名或密码错误', locked])
  await field(page, 'password').fill('Sea!Wind2047')
  await typePicture(page)
  await tap(page, '登录')
  // Even the right password with the right picture code is refused while the lock lasts.
  expect(await readMessage(page)).toBe(locked)

  // It is her account that is locked, not the phone. (A tap this soon would count as the second half of the last one.)
  await typeLogin(page, 'wangjianye', 'Oak#Table3058')
  await page.keyboard.press('Enter')
  await sees(page, '王建业，')
})

test('who works for several companies chooses one, and the home page follows a change', async () => {
  const page = await openLogin()
  await page.locator('.policy-consent input').check()
  // Keeps the list of companies away for a second and a half, so that the first tap on 登录 comes
  // before anybody could choose.
  await demandFaults(page, { kind: 'slow', path: 'getCompanyList', ms: 1500 })
  await typeLogin(page, 'chenyu', 'Two&Boats5270')
  await tap(page, '登录')
  // Nobody has seen yet that there are several.
  expect(await readMessage(page)).toBe('请选择登录单位!')
  await page.locator('[name=company]:focus').waitFor()
  await tap(page, '远桥贸易有限公司')
  // A closed company can be picked but is turned down at login, and the choice has to stay open to
  // change afterwards.
  await tap(page, '旧港物流有限公司(已停用)')
  await tap(page, '登录')
  expect(await readMessage(page)).toBe('单位已停用!')
  await tap(page, '旧港物流有限公司(已停用)')
  await tap(page, '晨岭科技有限公司')
  await tap(page, '登录')
  await sees(page, '晨岭科技有限公司')
  // The home page tells what is out of order with a person's records.
  await sees(page, '默认匹配的费用归属部门有变更')
  // The notice lies over the home page and has to go before the tabs can be tapped.
  await page.keyboard.press('Escape')

  await tap(page, '我的')
  await sees(page, '出差申请单')
  await page.locator('.my-head').tap()
  await sees(page, '退出登录')
  await page.getByRole('button', { name: /^单位/ }).tap()
  await page.getByRole('radio', { name: '1003' }).tap()
  await tap(page, '切换单位')
  await sees(page, '切换成功')
  // The new company's menu is lost right after the change. The page has to name the new company
  // and offer a reload, and must not fall back on the old company's entries.
  await demandFaults(page, { kind: 'lostRequest', path: 'getAppAccessMenu' })
  await tap(page, '返回')
  await sees(page, '重新加载')
  await sees(page, '远桥贸易有限公司')
  expect(await page.getByText('出差申请单').count()).toBe(0)
  await tap(page, '首页')
  await sees(page, '远桥贸易有限公司')
})

test.each(['lostRequest', 'lostAnswer'] as const)(
  'on a network with every third %s an impatient person logs in once',
  async (kind) => {
    const page = await openLogin()
    const logins: string[] = []
    // Listens before the taps, so no login request is missed, and counts only addresses that end
    // in the login path.
    page.on('request', (request) => {
      if (request.url().endsWith('/travel/login')) logins.push(request.url())
    })
    await demandFaults(page, { kind, every: 3 })
    await typeLogin(page, 'lilan', 'Sea!Wind2047')
    await page.locator('.policy-consent input').check()
    const button = page.locator('.form .btn-primary')
    // The three clicks run within one script, so the page can't redraw or disable the button
    // between them. One request has to come of them all the same.
    await button.evaluate((element: HTMLElement) => [1, 2, 3].forEach(() => element.click()))
    await sees(page, '李岚，')
    // Counting waits until the loading dialog is gone, when a late second login would have shown.
    await page.locator('.dialog-loading').waitFor({ state: 'detached' })
    expect(logins).toHaveLength(1)
  },
)

test('after a lost logout nobody comes in by another password, however the line breaks', async () => {
  const page = await phone.openAs('lilan')
  await openProfile(page)
  // The logout doesn't reach the platform, so the old session may still be alive there. Logging in
  // with a wrong password must not slip in on it.
  await demandFaults(page, { kind: 'lostRequest', path: 'base/logout', times: 2 })
  await tap(page, '退出登录')
  await readMessage(page)
  await typeLogin(page, 'lilan', 'guess')
  await page.locator('.policy-consent input').check()
  // Aborts the first login in the browser, once. The second attempt goes through and has to end
  // with the password refused, not with 李岚 let in.
  await page.route('**/travel/login', (route) => route.abort(), { times: 1 })
  await tap(page, '登录')
  await sees(page, '请检查网络连接后重试')
  await page.keyboard.press('Enter')
  expect(await readMessage(page)).toBe('用户名或密码错误')
})

test('a login that is lost on its way can be tried again at once', async () => {
  const page = await openLogin()
  await page.route('**/travel/login', (route) => route.abort(), { times: 1 })
  await typeLogin(page, 'lilan', 'Sea!Wind2047')
  await page.locator('.policy-consent input').check()
  await tap(page, '登录')
  await sees(page, '请检查网络连接后重试')
  // After the failure the loading dialog has to be gone and nobody logged in, or the next tap
  // would not be a fresh try.
  expect([await page.locator('.dialog-loading').count(), await isIn(page)]).toEqual([0, false])
  // Bookings ask again for the rank that stands there, and new versions can wait.
  await demandFaults(
    page,
    { kind: 'refused', path: 'getUserByIdUser' },
    { kind: 'status', path: 'getGreySetting', status: 500 },
  )
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('a code that has let somebody in without a word does so with a word, too', async () => {
  const page = await openLogin({ loginMode: 2 })
  await bySms(page)
  await page.locator('.policy-consent input').check()
  await sees(page, '晨岭科技有限公司')
  // The session has come with the head of the answer; its end is lost.
  const loseEnd = async (route: Route) => void (await route.fetch().then(() => route.abort()))
  await page.route('**/loginVerification', loseEnd, { times: 1 })
  await tap(page, '登录')
  await sees(page, '请检查网络连接后重试')
  // Sends the same code again, although it has been used already. It still has to let in the
  // person it let in before.
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('a busy platform hides no form from people, and uses up no code', async () => {
  const page = await phone.open('sandbox/hosts')
  await demand(page, 'config', { loginMode: 2 })
  await demandFaults(page, { kind: 'refused', path: 'sys/config/get', times: 4 })
  await page.goto(new URL('/', page.url()).href)
  // Eleven keys at 100 ms each keep somebody typing for more than a second while the configuration
  // is being refused. The form must not vanish under the typing, yet the SMS form of mode 2 has to
  // come in the end.
  await field(page, 'username').pressSequentially('13800002001', { delay: 100 })
  await demandFaults(page, { kind: 'refused', path: 'checkVerIfCode', times: 1 })
  await bySms(page)
  await page.locator('.policy-consent input').check()
  await seesFailure(page)
  // The lookup of companies failed once with the refused check; opening the picker has to ask
  // again.
  await page.locator('.company-picker').tap()
  await sees(page, '晨岭科技有限公司')
  // Each of the two login steps is refused in turn, and the SMS code is not typed again. The last
  // tap has to get in with it, which shows that neither refusal used it up.
  for (const path of ['loginVerification', 'loginContext']) {
    await demandFaults(page, { kind: 'refused', path, times: 2 })
    // The same word about the tap before would pass for the answer to this one, which is still under way.
    await page.locator('.dialog-toast').waitFor({ state: 'detached' })
    await tap(page, '登录')
    await seesFailure(page)
  }
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('whose session ends while a hotel is ordered logs in and goes on there; anybody else begins at home', async () => {
  const { phoneOf, add } = phone.meet()
  const days = { startDate: dayFromNow(5), endDate: dayFromNow(8) }
  await add({ applications: [{ reason: '客户验收', state: 1, endCity: '上海', ...days }] })
  const page = await phoneOf('lilan')
  await chooseDearRoom(page)
  await onTop(page).locator('[name=overReason]').tap()
  await page.getByRole('radio', { name: '会议指定酒店' }).tap()
  await tap(page, '确定')
  // Without its cookie the browser has no session any more, while the page with the half-finished
  // order stays open. The next submission finds that out.
  const loseSession = async () => {
    await page.context().clearCookies({ name: 'travel_session' })
    await tap(page, '提交订单')
    expect(await readMessage(page)).toContain('登录信息已失效')
  }
  await loseSession()
  await logIn(page)
  // The same person comes back to the order form, with the reason for the dear room still chosen.
  await onTop(page).locator('[name=overReason]', { hasText: '会议指定酒店' }).waitFor()
  await loseSession()
  await logIn(page, 'wangjianye')
  await sees(page, '王建业，')
  // Looks through the whole document, not just the page in front, so the order of the person
  // before may not even wait behind the home page.
  await expect.poll(() => page.locator('[name=overReason]').count()).toBe(0)
})

test('what somebody was writing waits, too, where the session ends in another window', async () => {
  const page = await phone.openAs('lilan')
  // A second page of the same context shares its cookies, so both windows live on one session.
  const other = await page.context().newPage()
  await other.goto(page.url())
  await tap(other, '出差申请')
  const reason = onTop(other).getByRole('textbox', { name: '出差事由' })
  await reason.fill('拜访客户')
  // Otherwise what the two still ask for would hear of it first.
  for (const window of [page, other]) await window.waitForLoadState('networkidle')
  await page.context().clearCookies({ name: 'travel_session' })
  await tap(page, '行程')
  await sees(page, '欢迎使用')
  // Only the first window asked for anything, so the other one has to learn from it that the
  // session is over.
  await sees(other, '欢迎使用')
  await logIn(other)
  expect(await reason.inputValue()).toBe('拜访客户')
})

test('scripts in every field run nowhere and open nothing', async () => {
  // If any part of this were taken for markup, the image's error handler or the script would set
  // isCaught on window, which is looked for at the end. The quotes would close an attribute or a
  // quoted text.
  const page = await openLogin()
  const script = `"><img src=x onerror="isCaught=true"><script>isCaught=true</script>' or 1=1 --`
  // Fills the form that shows, submits it and then switches, so two rounds cover the password form
  // and the SMS form.
  for (const otherWay of ['验证码登录', '账号密码登录']) {
    for (const input of await page.locator('.form .field > input').all()) await input.fill(script)
    await tap(page, '登录')
    await readMessage(page)
    await tap(page, otherWay)
  }
  expect(await page.evaluate(() => 'isCaught' in window)).toBe(false)
  expect(await isIn(page)).toBe(false)
})
