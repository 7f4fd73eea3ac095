import { readdirSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { logIn } from './login.ts'
import { newPhone, tapUntilShown } from './phone.ts'
import { root, sites } from './sites.ts'

/** One of the bench's own pages. It opens any other: its address goes into a field, then a button is tapped. */
const OPENER = '/src/pages/package-bench/opener'
export const OPENED = '.page-host:nth-of-type(2)'
const MOST_PAGES = 24

export async function newOpener(app: string, phone?: Parameters<typeof newPhone>[0]): Promise<Page> {
  const page = await newPhone(phone)
  await page.goto(app)
  await logIn(page)
  await page.goto(`${app}#${OPENER}`)
  await page.reload()
  await page.locator('#open').waitFor()
  return page
}

/** Milliseconds from the tap until the page shows. */
export async function openAndClose(opener: Page, route: string, stay = 100): Promise<number> {
  await opener.fill('#route', route)
  const { from, to } = await tapUntilShown(opener, '#open', OPENED)
  await opener.waitForTimeout(stay)
  await opener.evaluate(() => history.back())
  await opener.locator('#open').waitFor({ timeout: 3000 })
  return to - from
}

let chosen: Promise<string[]> | undefined
/**
 * Pages from all corners of the project that wait for the person. Others hold whoever wants to leave, or lead on by
 * themselves, such as the entries from host apps.
 */
export const pagesOfApp = (): Promise<string[]> => (chosen ??= choosePages())

async function choosePages(): Promise<string[]> {
  const app = await sites.appWithPages()
  const routes = readdirSync(`${root}/src`, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.page.vue') && !file.includes('package-integrate'))
    .map((file) => `/src/${file.replace('.page.vue', '')}`)
  const step = Math.ceil(routes.length / MOST_PAGES)
  const fitting: string[] = []
  let opener = await newOpener(app, { isFast: true })
  for (const route of routes.filter((_, index) => index % step === 0)) {
    try {
      await openAndClose(opener, route, 1000)
      fitting.push(route)
    } catch {
      await opener.context().close()
      opener = await newOpener(app, { isFast: true })
    }
  }
  await opener.context().close()
  return fitting
}
