import type { Browser, Page } from 'playwright-core'
import { newPhone, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'

const RUNS = 7
/** Of the sandbox. */
const ACCOUNT = 'lilan'
const PASSWORD = 'Sea!Wind2047'
const HOME = '.index-travel'
const TYPING = { delay: 100 }

/** The server's answers come out of the time: what is left is the phone's own work. */
export async function measureLogin(browser: Browser, app: string): Promise<Result[]> {
  const whole: number[] = []
  const own: number[] = []
  for (let run = 0; run < RUNS; run++) {
    const page = await newPhone(browser)
    await page.goto(app)
    const { from, to } = await logIn(page)
    whole.push(to - from)
    own.push(to - from - (await waitedForServer(page, from, to)))
    await page.context().close()
  }
  return [
    { what: 'tap on "登录" to the home frame', values: whole, unit: ' ms' },
    { what: "  beyond the server's answers", values: own, unit: ' ms', limit: 300 },
  ]
}

export async function logIn(page: Page) {
  await page.locator('[name=username]').pressSequentially(ACCOUNT, TYPING)
  await page.locator('[name=password]').pressSequentially(PASSWORD, TYPING)
  await page.tap('.policy-consent .check-mark')
  return tapUntilShown(page, '.login-button', HOME)
}

/** How long at least one request was on its way. */
const waitedForServer = (page: Page, from: number, to: number): Promise<number> =>
  page.evaluate(
    ([from, to]) => {
      const requests = performance
        .getEntriesByType('resource')
        .filter(({ name }) => new URL(name).pathname.startsWith('/travel/'))
        .toSorted((a, b) => a.startTime - b.startTime)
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
