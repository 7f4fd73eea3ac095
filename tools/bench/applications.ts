/*
 * Measures a long list of applications on a slow phone: how soon a tapped card becomes a page, and
 * how smoothly the whole list scrolls. The data is posted to the sandbox once, before the runs,
 * and every run logs in on a new phone. Opening comes first and scrolling second, on the list to
 * which the back button returns.
 */
import type { Page } from 'playwright-core'
import { logIn, waitedForServer } from './login.ts'
import { onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 5
const COUNT = 500
const LIST = '/#/src/pages/package-travel/apply-order-list/apply-order-list'
const READING = 3000

/** Somebody with as many applications as others file in ten years opens one, and then looks through all of them. */
export async function measureApplications(): Promise<Result[]> {
  const address = await sites.app()
  const applications = Array.from({ length: COUNT }, (_, at) => ({ reason: `客户拜访${at}` }))
  await fetch(new URL('/sandbox/add', address), { method: 'POST', body: JSON.stringify({ applications }) })

  const runs = await onNewPhones(RUNS, address, async (page) => {
    await logIn(page)
    await page.goto(new URL(LIST, address).href)
    // Going to an address that differs only in its hash loads nothing anew; the reload makes the
    // app start on the list.
    await page.reload()
    await page.locator('.application-facts').first().waitFor()
    await page.waitForTimeout(READING)
    const { from, to } = await tapUntilShown(page, '.application-facts', '.application-dates')
    // What the server took between tap and picture is subtracted, leaving the phone's own work.
    const own = to - from - (await waitedForServer(page, from, to))
    await page.getByRole('button', { name: '返回' }).last().tap()
    return { own, frames: await scrollThrough(page) }
  })
  return [
    {
      what: "from an application's card to its page, without the answers",
      values: runs.map(({ own }) => own),
      unit: 'ms',
      limit: 100,
    },
    {
      what: `frames a second while ${COUNT} applications pass`,
      values: runs.map(({ frames }) => frames),
      unit: 'fps',
      limit: 58,
      isMoreBetter: true,
    },
  ]
}

/** All parts first come from the server; then the finger flings through them. */
async function scrollThrough(page: Page): Promise<number> {
  const scroll = page.locator('.page-scroll').last()
  const isAtEnd = () => page.locator('.list-end').count()
  // The loop runs for as long as a .list-end element exists; each jump to the bottom asks for the
  // next part.
  while (await isAtEnd()) {
    await scroll.evaluate((element) => element.scrollTo(0, element.scrollHeight))
    await page.waitForTimeout(50)
  }
  return scroll.evaluate(async (element) => {
    const STEP = 60
    const FRAMES = 300
    element.scrollTo(0, 0)
    const frame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve))
    const start = await frame()
    let end = start
    for (let at = 0; at < FRAMES; at++) {
      element.scrollBy(0, STEP)
      end = await frame()
    }
    // Frame times are in milliseconds: 300 frames in 5000 ms give 60 a second.
    return (FRAMES / (end - start)) * 1000
  })
}
