/*
 * Confronts the app with damaged addresses, lost answers, ended sessions, maintenance, unusable
 * storage and files that can't be fetched, and checks that people can go on afterwards. Journeys
 * about answers first let a page settle, then switch the fault on, tap, look for the message, lift
 * the fault and recover. An earlier fault would hit the requests of the start instead. Journeys
 * about storage and files begin before the login, because they change how the app itself loads.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Fault } from '../sandbox/server/faults'
import { usePhone } from './phone'
import { demandFaults, isIn, logIn, onTop, readMessage, sees, tap } from './steps'

const phone = usePhone('generous')
/**
 * Changes just the part after `#`, so the running app has to deal with the address without a fresh
 * load.
 */
const go = (page: Page, address: string) => page.evaluate((hash) => (location.hash = hash), address)

async function openHome(): Promise<Page> {
  const page = await phone.openAs('lilan')
  await sees(page, '李岚，')
  // What goes wrong from now on shall hit what the journey asks for, not the rest of the start.
  await page.waitForLoadState('networkidle')
  // A quiet network doesn't mean that the page has finished drawing, so the loading sign has to go
  // as well.
  await page.getByRole('status', { name: '加载中' }).waitFor({ state: 'detached' })
  return page
}

/** Once the tab has all that it asks for, the next request is that of whoever taps. */
async function openMine(): Promise<Page> {
  const page = await openHome()
  // The wait is set up before the tap; started afterwards, it could miss a quick answer and hang.
  await Promise.all([page.waitForResponse(/getWaitApproverCount/), tap(page, '我的')])
  await sees(page, '研发中心')
  return page
}

const HOME = '#/src/pages/package-main/index/index-travel'
const WEB = '#/src/pages/web-view/webview/index'
const HOST = '#/src/pages/package-integrate/integrate-main/integrate-main'
/**
 * Base64 may contain `+`, `/` and `=`, which mean something else in a query, hence the second
 * encoding.
 */
const encoded = (value: object) => encodeURIComponent(Buffer.from(JSON.stringify(value)).toString('base64'))

/**
 * Would leave a mark on the top window if it were run; the test looks for `isCaught` there.
 */
const refused = `${WEB}?params=${encoded({ url: 'javascript:top.isCaught=true' })}`

// The rows break at different depths: an escape cut short, on which `decodeURIComponent` throws; a
// key that plain objects inherit, so that a careless lookup finds something; a page that doesn't
// exist; text that isn't JSON once decoded; and numbers where text is expected.
test.each([
  [`${HOME}?transParams=%E0%A4%A`, '首页'],
  [`${HOME}?transParams=${encoded({ curPage: 'constructor' })}`, '首页'],
  ['#/src/pages/package-gone/gone', '首页'],
  [`${WEB}?params=damaged`, '首页'],
  [refused, '无法打开此地址'],
  [`${WEB}?params=${encoded({ url: 5 })}`, '无法打开此地址'],
  [`${HOST}?transParams=${encoded({ mode: 'aprve', source: 5 })}`, '首页'],
])('%s opens a sensible page', async (address, text) => {
  const page = await openHome()
  await go(page, address)
  // The home page, from where it opens, shows the text as well.
  await page.waitForTimeout(500)
  await sees(page, text)
  // Now the app starts with whatever address is left, so a bad one must not lock people out on the
  // next start either.
  await page.reload()
  await sees(page, text)
  expect(await page.evaluate(() => 'isCaught' in window)).toBe(false)
  expect(await isIn(page)).toBe(true)
})

test.each<[Fault]>([
  [{ kind: 'noJson' }],
  [{ kind: 'html' }],
  [{ kind: 'unknownMode' }],
  [{ kind: 'lostRequest' }],
  [{ kind: 'lostAnswer' }],
  [{ kind: 'status', status: 500 }],
])('a page whose answers are lost says so, and can be tried again: %j', async (fault) => {
  const page = await openHome()
  await tap(page, '我的')
  await sees(page, '研发中心')
  await demandFaults(page, fault)
  await page.locator('.my-head').tap()
  await tap(page, '重新加载')
  // The toast shows that the second try failed too. Without this wait, the button checked below
  // could be the one from before the tap.
  await page.locator('html[data-toast]').waitFor({ state: 'attached' })
  await page.locator('.dialog-loading').waitFor({ state: 'hidden' })
  await sees(page, '重新加载')
  expect(await isIn(page)).toBe(true)

  await demandFaults(page)
  await tap(page, '重新加载')
  await sees(page, '证件信息')
})

test.each([
  [601, ''],
  [401, '登录信息已失效'],
])('a session that the platform ended leads to the login, once: %i', async (status, message) => {
  const page = await openMine()
  await demandFaults(page, { kind: 'status', status })
  await page.locator('.my-head').tap()
  await sees(page, '欢迎使用')
  if (message) {
    await sees(page, message)
    await tap(page, '确定')
  }
  await demandFaults(page)
  await page.locator('input[name="username"]').fill('lil')
  // Time for a second redirect to happen. It would build the login page anew and lose the
  // half-typed name, which is how "once" is tested.
  await page.waitForTimeout(500)
  expect(await page.locator('input[name="username"]').inputValue()).toBe('lil')
  await logIn(page)
})

test('while the platform is being maintained the app waits, and comes home by itself', async () => {
  const page = await openMine()
  // Installed after the start, which therefore ran on real time. From here on, timers fire when
  // `runFor` moves the clock.
  await page.clock.install()
  await demandFaults(page, { kind: 'status', status: 502 })
  await page.locator('.my-head').tap()
  await sees(page, '系统正在更新维护中')
  await tap(page, '联系客服')
  // Three rounds make fifteen minutes in which the platform still answers 502. The contact opened
  // before must survive these; after the fault is lifted, the next five minutes bring the home
  // page.
  for (let question = 0; question < 3; question++) await page.clock.runFor('05:00')
  await sees(page, '电话客服')
  await demandFaults(page)
  await page.clock.runFor('05:00')
  await sees(page, '李岚，')
})

test('whoever opens the app anew after the maintenance need not wait', async () => {
  const page = await openMine()
  await demandFaults(page, { kind: 'status', status: 503 })
  await page.locator('.my-head').tap()
  await sees(page, '系统正在更新维护中')
  await demandFaults(page)
  // The clock is real here, so this passes because the start asks at once and not because five
  // minutes went by.
  await page.reload()
  await sees(page, '李岚，')
})

// The expected texts are digits and a masked number, which read the same in any language.
test.each([
  ['package-update/update-tips/update-tips', '05:00'],
  ['package-my/personal-info/personal-info', '138******01'],
])('%s works in a language that has hardly any texts', async (route, text) => {
  const page = await openHome()
  // The stored value is JSON, so the quotation marks are part of it. The language takes effect
  // with the reload.
  await page.evaluate(() => localStorage.setItem('travel:kvx_lan', '"en-us"'))
  await page.reload()
  await onTop(page).waitFor()
  await go(page, `#/src/pages/${route}`)
  await sees(page, text)
})

/**
 * These run inside the page and are sent there as source text, so they can't use anything from
 * this file. One makes the mere access to `localStorage` throw; the other lets it be read and
 * fails on writing.
 */
const stores: Record<string, () => void> = {
  forbidden: () =>
    Object.defineProperty(window, 'localStorage', {
      get() {
        throw new Error('forbidden')
      },
    }),
  full() {
    Storage.prototype.setItem = () => {
      throw new Error('full')
    }
  },
}
test.each(Object.keys(stores))('people work with a browser whose storage is %s', async (kind) => {
  const page = await phone.open()
  // Takes effect from the next load on, hence the reload before logging in.
  await page.addInitScript(stores[kind]!)
  await page.reload()
  await logIn(page)
  // Nothing is known of what this person has read.
  if (kind === 'forbidden') await tap(page, '我知道了')
  await tap(page, '我的')
  await sees(page, '研发中心')
})

test('where the app itself is lost on its way, its address says so', async () => {
  const page = await phone.open()
  const app = /assets\/app-.*js/
  await page.route(app, (route) => route.abort())
  await page.reload()
  const reopen = page.getByRole('button', { name: '重新打开' })
  // Only after ten seconds.
  expect(await reopen.isVisible()).toBe(false)
  // Finishing the animations skips the ten seconds. The button can't depend on the app's script,
  // which is exactly what is blocked here.
  await page.evaluate(() => document.getAnimations().forEach((waiting) => waiting.finish()))
  await page.unroute(app)
  await reopen.tap()
  await logIn(page)
})

test('parts of the app that can not be fetched are asked for again', async () => {
  const page = await phone.open()
  const login = /assets\/package-login/
  await page.route(login, (route) => route.abort())
  await page.reload()
  const retry = page.getByRole('button', { name: '重试' })
  // The first retry still fails, and the button has to come back for another. The second comes
  // after the block is lifted.
  await retry.tap()
  await retry.waitFor()
  await page.unroute(login)
  await retry.tap()
  await logIn(page)

  // A part that was lost once opens after a restart, which the app offers when the line is back.
  const feedback = /assets\/package-feedback/
  await page.route(feedback, (route) => route.abort())
  const openGuides = () => go(page, '#/src/pages/package-feedback/guide-list/guide-list')
  await sees(page, '李岚，')
  // Listens before the page is opened, and is awaited before the block is lifted. Lifted too
  // early, the file might still arrive and nothing would have been lost.
  const lost = page.waitForEvent('requestfailed', (request) => feedback.test(request.url()))
  await openGuides()
  await lost
  await page.unroute(feedback)
  await Promise.all([page.waitForEvent('load'), tap(page, '重新打开')])
  await sees(page, '李岚，')
  await openGuides()
  await sees(page, '使用指南')
  await page.goBack()

  // The server has a newer build meanwhile.
  const start = new URL('/', page.url()).href
  // Old file names answer 404 and the start address delivers another document. Declining the first
  // message keeps the old app running; accepting the later offer has to load that document, which
  // its title proves.
  await page.route(/assets\/package-(my|message)/, (route) => route.fulfill({ status: 404 }))
  await page.route(start, (route) => route.fulfill({ contentType: 'text/html', body: '<title>new</title>' }))
  await tap(page, '消息')
  expect(await readMessage(page, '取消')).toContain('应用已更新')
  await tap(page, '我的')
  await page.locator('.my-head').tap()
  await tap(page, '重新打开')
  await page.waitForFunction(() => document.title === 'new')
})
