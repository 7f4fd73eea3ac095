import { readdirSync } from 'node:fs'
import type { Browser, CDPSession, Page } from 'playwright-core'
import { logIn } from './login.ts'
import { launch, newPhone, tapUntilShown } from './phone.ts'
import { median, type Result } from './result.ts'

/** What the bench adds to its copy of the project: a page that opens any other, and one longer than most. */
const OPENER = '/src/pages/package-bench/opener'
const LONG_LIST = '/src/pages/package-bench/list'
const OPENED = '.page-host:nth-of-type(2)'
const MOST_PAGES = 24
const ROUNDS = 5
const FIRST_OPENINGS = 7
const READING = 3000

// ---- how long it takes ----

/** The page's files may still be on the server when the person taps. */
export async function measureFirstOpening(browser: Browser, app: string): Promise<Result[]> {
  const values: number[] = []
  for (let run = 0; run < FIRST_OPENINGS; run++) {
    const page = await newPhone(browser)
    await page.goto(app)
    await logIn(page)
    await page.tap('.tab:last-child')
    await page.waitForTimeout(READING)
    const { from, to } = await tapUntilShown(page, '.my-head', OPENED)
    values.push(to - from)
    await page.context().close()
  }
  return [{ what: 'from "我的" to the personal data, for the first time', values, unit: ' ms', limit: 100 }]
}

export async function measureOpening(
  browser: Browser,
  app: string,
  routes: string[],
  title: string,
): Promise<Result[]> {
  const page = await newOpener(browser, app)
  for (const route of routes) await openAndClose(page, route)
  const pages = routes.map((route) => ({ route, times: [] as number[] }))
  for (let round = 0; round < ROUNDS; round++) {
    for (const { route, times } of pages) times.push(await openAndClose(page, route))
  }
  await page.context().close()
  const [slowest] = pages.toSorted((a, b) => median(b.times) - median(a.times))
  const unit = ' ms'
  const name = slowest!.route.split('/').at(-1)
  return [
    { what: `${title} (${pages.length})`, values: pages.map(({ times }) => median(times)), unit, limit: 100 },
    { what: `  the slowest of them, ${name}`, values: slowest!.times, unit, limit: 100 },
  ]
}

// ---- what stays behind ----

/** Machine code grows with use and is no leak, so this browser makes none. */
export async function measureMemory(app: string, routes: string[]): Promise<Result[]> {
  const browser = await launch('--js-flags=--jitless')
  const page = await newOpener(browser, app, { isFast: true })
  const session = await page.context().newCDPSession(page)
  for (const route of routes) await openAndClose(page, route)
  const used: number[] = []
  for (let count = 1; count <= 200; count++) {
    await openAndClose(page, routes[count % routes.length]!)
    if (count === 20 || count === 200) used.push(await usedMemory(page, session))
  }
  await browser.close()
  const [early, late] = used as [number, number]
  return [
    { what: 'memory after 20 pages were opened and closed', values: [early / 1e6], unit: ' MB' },
    { what: '  growth after 200', values: [(late / early - 1) * 100], unit: ' %', limit: 5 },
  ]
}

async function usedMemory(page: Page, session: CDPSession): Promise<number> {
  await page.waitForTimeout(READING)
  await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize
}

// ---- from page to page ----

/**
 * Pages from all corners of the project that wait for the person. Others hold whoever wants to leave, or lead on by
 * themselves, such as the entries from host apps.
 */
export async function choosePages(browser: Browser, app: string, root: string): Promise<string[]> {
  const files = readdirSync(`${root}/src`, { recursive: true, encoding: 'utf8' })
  const routes = files
    .filter((file) => file.endsWith('.page.vue') && !file.includes('package-integrate'))
    .map((file) => `/src/${file.replace('.page.vue', '')}`)
  const step = Math.ceil(routes.length / MOST_PAGES)
  const chosen: string[] = [LONG_LIST]
  let page = await newOpener(browser, app, { isFast: true })
  for (const route of routes.filter((_, index) => index % step === 0)) {
    try {
      await openAndClose(page, route, 1000)
      chosen.push(route)
    } catch {
      await page.context().close()
      page = await newOpener(browser, app, { isFast: true })
    }
  }
  await page.context().close()
  return chosen
}

async function newOpener(browser: Browser, app: string, options?: { isFast: boolean }): Promise<Page> {
  const page = await newPhone(browser, options)
  await page.goto(app)
  await logIn(page)
  await page.goto(`${app}#${OPENER}`)
  await page.reload()
  await page.locator('#open').waitFor()
  return page
}

/** Milliseconds from the tap until the page shows. */
async function openAndClose(page: Page, route: string, stay = 100): Promise<number> {
  await page.fill('#route', route)
  const { from, to } = await tapUntilShown(page, '#open', OPENED)
  await page.waitForTimeout(stay)
  await page.evaluate(() => history.back())
  await page.locator('#open').waitFor({ timeout: 3000 })
  return to - from
}
