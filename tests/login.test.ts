import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'

const phone = usePhone()
const field = (page: Page, name: string) => page.locator(`input[name="${name}"]:visible`)
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
const sees = (page: Page, text: string) => page.getByText(text).filter({ visible: true }).first().waitFor()
const isIn = (page: Page) => page.evaluate(() => 'travel:loginTallowenContext' in localStorage)
const address = (page: Page, path: string) => new URL(`/sandbox/${path}`, page.url()).href
const demand = (page: Page, path: string, data: object) =>
  page.request.post(address(page, path), { data: JSON.stringify(data) })

/** Opens the app on a platform of its own, set up before the app first asks it. */
async function openLogin(platform: string, config = {}): Promise<Page> {
  const page = await phone.open('sandbox/hosts')
  const url = new URL('/', page.url()).href
  await page.context().addCookies([{ name: 'sandbox', value: platform, url }])
  await demand(page, 'config', config)
  await page.goto(url)
  return page
}

async function type(page: Page, account: string, password: string) {
  await field(page, 'username').fill(account)
  await field(page, 'password').fill(password)
}

async function typeSmsCode(page: Page) {
  await tap(page, '发送验证码')
  await sees(page, '秒')
  const [sms] = await (await page.request.get(address(page, 'sms'))).json()
  await field(page, 'sms-code').fill(sms.code)
}

/** The picture's digits, once the newest picture shows. */
async function typePicture(page: Page) {
  await page.getByAltText('验证码图片').waitFor()
  await page.waitForLoadState('networkidle')
  const { code } = await (await page.request.get(address(page, 'picture'))).json()
  await field(page, 'picture-code').fill(code)
}

/** Reads a message and closes it. */
async function readMessage(page: Page, button = '确定'): Promise<string> {
  const message = page.getByRole('alertdialog')
  const text = await message.locator('.dialog-content').innerText()
  await message.getByRole('button', { name: button, exact: true }).tap()
  await message.waitFor({ state: 'hidden' })
  return text
}

test('nobody gets in without consent; the next person finds nothing of the one before', async () => {
  const page = await openLogin('consent')
  // The blank is the keyboard's.
  await type(page, 'lilan ', 'Sea!Wind2047')
  await page.getByText('记住账号').tap()
  await tap(page, '登录')
  await readMessage(page, '不同意')
  expect(await isIn(page)).toBe(false)
  await tap(page, '登录')
  await readMessage(page, '同意并登录')
  await sees(page, '李岚，')

  await tap(page, '我的')
  await page.locator('.my-head').tap()
  await tap(page, '退出登录')
  await readMessage(page)
  await expect.poll(() => field(page, 'username').inputValue()).toBe('lilan ')
  await type(page, 'wangjianye', 'Oak#Table3058')
  await tap(page, '登录')
  await readMessage(page, '同意并登录')
  await tap(page, '我的')
  await sees(page, '王建业')
  expect(await page.getByText('李岚').count()).toBe(0)
})

const byPassword = (page: Page) => type(page, '13800002001', 'Sea!Wind2047')
async function bySms(page: Page) {
  await field(page, 'mobile').fill('13800002001')
  await typeSmsCode(page)
}
async function byBoth(page: Page) {
  await tap(page, '忽略')
  await byPassword(page)
  await typeSmsCode(page)
}

test.each([
  [1, 0, byPassword, undefined],
  [2, 1, bySms, undefined],
  [3, 1, byPassword, '验证码登录'],
  [5, 1, byBoth, undefined],
  [7, 0, bySms, '账号密码登录'],
])('login mode %i, national cipher %i', async (loginMode, isNationalSecret, fillIn, otherWay) => {
  const page = await openLogin(`mode-${loginMode}`, { loginMode, isNationalSecret })
  await fillIn(page)
  const others = page.getByRole('button', { name: /^(验证码|账号密码)登录$/ })
  await expect.poll(() => others.allInnerTexts()).toEqual(otherWay ? [otherWay] : [])
  await page.locator('.policy-consent input').check()
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('a wrong password brings the picture code, and ten guesses let nobody in', async () => {
  const page = await openLogin('guesses')
  await page.locator('.policy-consent input').check()
  await type(page, 'lilan', 'guess')
  await tap(page, '登录')
  expect(await readMessage(page)).toBe('用户名或密码错误')
  await type(page, 'lilan', 'Sea!Wind2047')
  await tap(page, '登录')
  expect(await readMessage(page)).toBe('请输入验证码!')

  const answers = new Set<string>()
  for (let guess = 0; guess < 9; guess++) {
    await field(page, 'password').fill(`guess${guess}`)
    await typePicture(page)
    await tap(page, '登录')
    answers.add(await readMessage(page))
  }
  const locked = '密码错误次数过多，账号已被锁定，请10分钟后再试'
  expect([...answers]).toEqual(['用户名或密码错误', locked])
  await field(page, 'password').fill('Sea!Wind2047')
  await typePicture(page)
  await tap(page, '登录')
  expect(await readMessage(page)).toBe(locked)

  // It is her account that is locked, not the phone. (A tap this soon would count as the second half of the last one.)
  await type(page, 'wangjianye', 'Oak#Table3058')
  await page.keyboard.press('Enter')
  await sees(page, '王建业，')
})

test('who works for several companies chooses one, and the home page follows a change', async () => {
  const page = await openLogin('several-companies')
  await page.locator('.policy-consent input').check()
  await type(page, 'chenyu', 'Two&Boats5270')
  await tap(page, '远桥贸易有限公司')
  await tap(page, '旧港物流有限公司(已停用)')
  await tap(page, '登录')
  expect(await readMessage(page)).toBe('单位已停用!')
  await tap(page, '旧港物流有限公司(已停用)')
  await tap(page, '晨岭科技有限公司')
  await tap(page, '登录')
  await sees(page, '晨岭科技有限公司')

  await tap(page, '我的')
  await sees(page, '出差申请单')
  await page.locator('.my-head').tap()
  await sees(page, '退出登录')
  await page.getByRole('button', { name: /^单位/ }).tap()
  await page.getByRole('radio', { name: '1003' }).tap()
  await tap(page, '切换单位')
  await sees(page, '切换成功')
  await demand(page, 'faults', [{ kind: 'lostRequest', path: 'getAppAccessMenu' }])
  await tap(page, '返回')
  await sees(page, '重新加载')
  await sees(page, '远桥贸易有限公司')
  expect(await page.getByText('出差申请单').count()).toBe(0)
  await tap(page, '首页')
  await sees(page, '远桥贸易有限公司')
})

test.each(['lostRequest', 'lostAnswer'])(
  'on a network with every third %s an impatient person logs in once',
  async (kind) => {
    const page = await openLogin(kind)
    const logins: string[] = []
    page.on('request', (request) => {
      if (request.url().endsWith('/travel/login')) logins.push(request.url())
    })
    await demand(page, 'faults', [{ kind, every: 3 }])
    await type(page, 'lilan', 'Sea!Wind2047')
    await page.locator('.policy-consent input').check()
    const button = page.locator('.login-button')
    await button.evaluate((element: HTMLElement) => [1, 2, 3].forEach(() => element.click()))
    await sees(page, '李岚，')
    await page.waitForLoadState('networkidle')
    expect([logins.length, await page.locator('.dialog-loading').count()]).toEqual([1, 0])
  },
)

test('a login that is lost on its way can be tried again at once', async () => {
  const page = await openLogin('lost-login')
  await page.route('**/travel/login', (route) => route.abort(), { times: 1 })
  await type(page, 'lilan', 'Sea!Wind2047')
  await page.locator('.policy-consent input').check()
  await tap(page, '登录')
  await sees(page, '请检查网络连接后重试')
  expect([await page.locator('.dialog-loading').count(), await isIn(page)]).toEqual([0, false])
  await tap(page, '登录')
  await sees(page, '李岚，')
})

test('scripts in every field run nowhere and open nothing', async () => {
  const page = await openLogin('scripts')
  const script = `"><img src=x onerror="isCaught=true"><script>isCaught=true</script>' or 1=1 --`
  for (const otherWay of ['验证码登录', '账号密码登录']) {
    for (const input of await page.locator('.login-form .field > input').all()) await input.fill(script)
    await tap(page, '登录')
    await readMessage(page)
    await tap(page, otherWay)
  }
  expect(await page.evaluate(() => 'isCaught' in window)).toBe(false)
  expect(await isIn(page)).toBe(false)
})
