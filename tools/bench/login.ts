/*
 * Logs in on a phone and measures how long the home frame takes to show, with and without the time
 * spent on requests. The login hands back the span from tap to frame, and a second helper finds
 * how much of such a span went by with requests under way, for callers to subtract.
 */
import type { Page } from 'playwright-core'
import { onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 7
/** Of the sandbox. */
const ACCOUNT = 'lilan'
const PASSWORD = 'Sea!Wind2047'
const HOME = '.index-travel'
const TYPING = { delay: 100 }

/** The server's answers come out of the time: what is left is the phone's own work. */
export async function measureLogin(): Promise<Result[]> {
  const runs = await onNewPhones(RUNS, await sites.app(), async (page) => {
    const { from, to } = await logIn(page)
    const whole = to - from
    return { whole, own: whole - (await waitedForServer(page, from, to)) }
  })
  return [
    { what: 'tap on the login button to the home frame', values: runs.map(({ whole }) => whole), unit: 'ms' },
    { what: "  without the server's answers", values: runs.map(({ own }) => own), unit: 'ms', limit: 300 },
  ]
}

export async function logIn(page: Page) {
  await page.locator('[name=username]').pressSequentially(ACCOUNT, TYPING)
  await page.locator('[name=password]').pressSequentially(PASSWORD, TYPING)
  await page.tap('.policy-consent .check-mark')
  return tapUntilShown(page, '.form .btn-primary', HOME)
}

/** How long at least one request was on its way. */
export const waitedForServer = (page: Page, from: number, to: number): Promise<number> =>
  page.evaluate(
    ([from, to]) => {
      const requests = performance
        .getEntriesByType('resource')
        .filter(({ name }) => new URL(name).pathname.startsWith('/travel/'))
        .toSorted((a, b) => a.startTime - b.startTime)
      // Overlapping requests count once. In a span from 0 to 100, requests at 10–40, 30–60 and
      // 90–120 add 30, 20 and 10, so 60. This needs them sorted by start, as only the latest end
      // so far is kept.
      let waited = 0
      let until = from
      for (const { startTime, duration } of requests) {
        const end = Math.min(startTime + duration, to)
        waited += Math.max(0, end - Math.max(startTime, until))
        until = Math.max(until, end)
      }
      return waited
    },
    [from, to] as const,
  )
