/*
 * Checks how the app's stack of pages and the browser's history stay in step: on the way back and
 * forward, after reloads, with questions on top, and with web pages in a frame. Most tests start
 * from `openPhone`, which leaves the profile on top of the home page, so one step back shows 我的差标.
 * Where something must not happen, a test waits a moment and looks again, since there is no event
 * to wait for.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, openProfile, pastDays, pull, sees } from './steps'

const phone = usePhone('terse')
/** Rows are named by their label and their value. */
const button = (page: Page, label: string) => page.getByRole('button', { name: new RegExp(`^${label}`) })
/**
 * The label goes into a pattern unescaped, which is why a caller can pass `.*` to skip the start
 * of a name.
 */
const tap = (page: Page, label: string) => button(page, label).tap()
/** Playwright's own `goBack` waits for a page to load, which a step back inside the app never does. */
const pressBack = (page: Page) => page.evaluate(() => history.back())
const pressForward = (page: Page) => page.evaluate(() => history.forward())

async function openPhone(): Promise<Page> {
  const page = await phone.openAs('lilan')
  await openProfile(page)
  return page
}

test('a page below keeps its text, its place and its focus, and takes the choice made above it', async () => {
  const page = await openPhone()
  // A low window leaves the form something to scroll; otherwise its place would stay at 0.
  await page.setViewportSize({ width: 390, height: 400 })
  await tap(page, '证件信息')
  const name = onTop(page).getByRole('textbox', { name: '中文姓名' })
  await name.fill('李小岚')
  // What scrolls is the first child of the page's host, not the window.
  const place = () => onTop(page).evaluate((host) => host.firstElementChild!.scrollTop)
  await onTop(page).evaluate((host) => (host.firstElementChild!.scrollTop = 40))

  // As a finger does it: `tap` would bring the row further into sight first.
  const { x, y } = (await button(page, '国籍').boundingBox())!
  // The box gives the upper left corner, so 20 pixels each way land inside the row.
  await page.touchscreen.tap(x + 20, y + 20)
  await onTop(page).getByRole('searchbox').fill('新加坡')
  await tap(page, '新加坡')
  await button(page, '国籍 新加坡').waitFor()
  expect(await name.inputValue()).toBe('李小岚')
  expect(await place()).toBe(40)
  // The focus is back on the row that opened the choice.
  expect(await page.evaluate(() => document.activeElement?.textContent)).toContain('国籍')
})

test('after a reload the way back is the same', async () => {
  const page = await openPhone()
  await tap(page, '证件信息')
  await tap(page, '国籍')
  await sees(page, '阿根廷')
  // Each pair is a step and the text it must lead to, and each step starts where the last one
  // ended. The stack is home, profile, papers, country. Choosing 阿根廷 drops the country page, the
  // arrow leads to the profile, forward to the papers again, and two steps back to home. The
  // reload there must not lose the page ahead.
  const steps: [(page: Page) => Promise<unknown>, string][] = [
    [(page) => page.reload(), '阿根廷'],
    [(page) => tap(page, '阿根廷'), '中文姓名'],
    [(page) => page.reload(), '中文姓名'],
    [(page) => tap(page, '返回'), '退出登录'],
    [pressForward, '中文姓名'],
    [pressBack, '退出登录'],
    [pressBack, '我的差标'],
    [(page) => page.reload(), '我的差标'],
    [pressForward, '退出登录'],
  ]
  for (const [step, text] of steps) {
    await step(page)
    await sees(page, text)
  }
})

test('a double tap on the arrow goes one page back, not two', async () => {
  const page = await openPhone()
  await tap(page, '证件信息')
  await tap(page, '国籍')
  await sees(page, '阿根廷')
  const { x, y } = (await onTop(page).getByRole('button', { name: '返回' }).boundingBox())!
  // Taps by coordinates don't look for the button again, so the second lands on the same spot
  // whatever the first has set going.
  for (let half = 0; half < 2; half++) await page.touchscreen.tap(x + 20, y + 20)
  await sees(page, '中文姓名')
  // A second step back could arrive after the text was first seen.
  await page.waitForTimeout(300)
  await sees(page, '中文姓名')
})

test('once the app has started anew from home, nothing lies ahead', async () => {
  const page = await openPhone()
  await page.evaluate(() => (location.hash = '#/src/pages/web-view/webview/index?params=damaged'))
  await sees(page, '首页')
  // If nothing lies ahead, the step forward causes nothing that could be awaited.
  const settled = () => page.waitForTimeout(300)
  await settled()
  await pressForward(page)
  await settled()
  await sees(page, '首页')
  expect(page.url()).toContain('index-travel')
})

test('the back button first closes what lies on top, and a page may keep the person', async () => {
  const page = await openPhone()
  await tap(page, '手机')
  const field = onTop(page).getByRole('textbox')
  await field.fill('13900009999')
  const question = page.getByRole('alertdialog')
  // The first press brings up the question, the second closes it, and the third brings it up
  // again. The page stays throughout.
  for (const isAsked of [true, false, true]) {
    await pressBack(page)
    await question.waitFor({ state: isAsked ? 'visible' : 'hidden' })
  }
  // The typed number is still there, shown masked: three digits, six stars, two digits.
  expect(await field.inputValue()).toBe('139******99')
  await tap(page, '确定')
  await sees(page, '退出登录')

  await pressBack(page)
  await sees(page, '我的差标')
  await pressBack(page)
  await page.getByText('再按一次退出应用').waitFor()
  await sees(page, '我的差标')
})

test('whoever leaves a page that is still at work is led nowhere once it is done', async () => {
  const { add, platform } = phone.meet()
  const trip = { reason: '客户回访', state: 4 as const, ...pastDays }
  await add({ applications: [trip] })
  const list = 'src/pages/package-confirm/travel-confirm/travel-list/travel-list'
  const page = await phone.openAs('lilan', `#/${list}`, platform)
  await tap(page, '.*客户回访')
  await demandFaults(page, { kind: 'slow', path: 'confirmTravelApply', ms: 1000 })
  // Awaited from before the tap, so that a quick request isn't missed.
  const sent = page.waitForRequest(/confirmTravelApply/)
  await tap(page, '确认结束')
  // Leaving earlier could mean that there is no work under way yet.
  await sent
  await pressBack(page)
  await sees(page, '出差结束确认成功')
  // Time for a late change of page to show itself; the person must still be on the list.
  await page.waitForTimeout(300)
  expect(page.url()).toContain(list)
})

test('whoever leaves the app gets to the site before it, however long that takes', async () => {
  const page = await openPhone()
  const app = new URL('/', page.url()).href
  await page.context().route('https://before.example/', async (route) => {
    // `no-store` keeps the page out of the cache, so the step back at the end has to wait these
    // 2.5 seconds again.
    await new Promise((resolve) => setTimeout(resolve, 2500))
    return route.fulfill({
      contentType: 'text/html',
      body: 'before',
      headers: { 'cache-control': 'no-store' },
    })
  })
  await page.goto('https://before.example/')
  await page.goto(app)
  await sees(page, '酒店预订')
  await pressBack(page)
  await page.getByText('再按一次退出应用').waitFor()
  await pressBack(page)
  await page.waitForURL('https://before.example/')
})

test('a pull at the top of the page loads it anew, a swipe to the side does not', async () => {
  const page = await openPhone()
  const loads = () => page.waitForResponse(/getUserByIdUser/)
  // The wait for the response is set up before the tap that causes it. The arrow brings up the
  // home page, where the pulls are made.
  await Promise.all([loads(), tap(page, '返回')])
  expect(await pull(page, 200, 150)).toBe(false)
  const [, isFelt] = await Promise.all([loads(), pull(page, 0, 200)])
  expect(isFelt).toBe(true)
  await page.locator('.page-pull').waitFor({ state: 'hidden' })
})

test.each(['50%', '100%25', '北京 & 上海 = 1?', '#/src/pages'])(
  '%s in an address outlives a reload',
  async (text) => {
    const route = 'src/pages/package-integrate/integrate-error/integrate-error'
    // Encoded once, so it must be decoded once: '100%25' travels as '100%2525', and decoding twice
    // would leave '100%'.
    const page = await phone.open(`#/${route}?transParams=${encodeURIComponent(text)}`)
    for (let reload = 0; reload < 2; reload++) {
      expect(await page.locator('.integrate-error-text').first().textContent()).toBe(text)
      await page.reload()
    }
  },
)

test.each([
  ['a browser that lists its entries', true],
  ['one that does not', false],
])('a web page inside the app is left with one tap, however far one went in it: %s', async (_, hasList) => {
  const page = await openPhone()
  // On a busy phone a step takes its time, and mustn't be asked for twice.
  await page.evaluate((hasList) => {
    // The browser's own `go` works only when called on `history`, hence the `bind`.
    const go = history.go.bind(history)
    history.go = (steps) => void setTimeout(go, 200, steps)
    if (!hasList) Object.defineProperty(window, 'navigation', { value: undefined })
  }, hasList)
  await page.context().route('https://partner.example/**', (route) => {
    // The first address has no `page`; `Number(null)` is 0, so the count starts with page 0 and
    // its link leads to page 1.
    const number = Number(new URL(route.request().url()).searchParams.get('page'))
    const body = `<p>page ${number}</p><a href="?page=${number + 1}">next</a>`
    return route.fulfill({ contentType: 'text/html', body })
  })
  const params = encodeURIComponent(
    btoa(JSON.stringify({ url: 'https://partner.example/', title: 'Partner' })),
  )
  const inside = page.frameLocator('iframe')
  // With 0 the frame is left at once. With 3 its links have added three entries to the shared
  // history, and a single tap must get past those as well.
  for (const last of [0, 3]) {
    await page.evaluate(
      (address) => (location.hash = address),
      `#/src/pages/web-view/webview/index?params=${params}`,
    )
    await inside.getByText('page 0').waitFor()
    for (let number = 1; number <= last; number++) {
      // Chromium puts a tap that a test makes in a frame without an origin too high.
      await inside.getByText('next').click()
      await inside.getByText(`page ${number}`).waitFor()
    }
    await tap(page, '返回')
    await sees(page, '退出登录')
    // Longer than the 200 ms by which a step is delayed above, so a step asked for twice would
    // have happened by now.
    await page.waitForTimeout(500)
    await expect.poll(() => page.url()).toContain('personal-info')
  }
  // One step to home shows that the web pages left no entries behind.
  await pressBack(page)
  await sees(page, '我的差标')
})
