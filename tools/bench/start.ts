/*
 * Times how long a bare page, the login form and the home page take to show, each on a new phone.
 * `measureStart` gets both addresses and one stored session first, then runs the three timings in
 * turn. Each app time is divided by the bare time of the same run.
 */
import { logIn } from './login.ts'
import { newPhone } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 9
const LOGIN_FORM = 'input[name=username]'
const HOME_TILE = 'button.tile'

/** The app and the bare page take turns, so that whatever else the machine does hits both. */
export async function measureStart(): Promise<Result[]> {
  // Both sites are built before the first timing, so no build competes with a measured page.
  const bare = await sites.bare()
  const app = await sites.app()
  const bareTimes: number[] = []
  const appTimes: number[] = []
  const homeTimes: number[] = []
  const afterLastStart = await useOnce(app)
  for (let run = 0; run < RUNS; run++) {
    bareTimes.push(await timeToShow(bare, '#usable'))
    appTimes.push(await timeToShow(app, LOGIN_FORM))
    homeTimes.push(await timeToShow(app, HOME_TILE, afterLastStart))
  }
  // Ratios are taken run by run: 300 ms against 200 ms gives 1.5, which still meets the limit.
  return [
    { what: 'address to a bare page of Vue and one widget', values: bareTimes, unit: 'ms' },
    { what: 'address to a login form that takes input', values: appTimes, unit: 'ms' },
    {
      what: '  as a multiple of the bare page',
      values: appTimes.map((time, run) => time / bareTimes[run]!),
      unit: '×',
      limit: 1.5,
    },
    {
      what: 'address to a home page that can be tapped',
      values: homeTimes,
      unit: 'ms',
    },
    {
      what: '  as a multiple of the bare page',
      values: homeTimes.map((time, run) => time / bareTimes[run]!),
      unit: '×',
      limit: 1.5,
    },
  ]
}

/** What a phone has stored after somebody has been in: the session, and what the home page keeps. */
async function useOnce(address: string) {
  const page = await newPhone({ isFast: true })
  await page.goto(address)
  await logIn(page)
  // The session is saved only once a card shows, so that what the home page stores has had time to
  // arrive.
  await page.locator('.application-card').first().waitFor()
  const state = await page.context().storageState()
  await page.context().close()
  return state
}

async function timeToShow(
  address: string,
  selector: string,
  storageState?: Awaited<ReturnType<typeof useOnce>>,
): Promise<number> {
  const page = await newPhone({ storageState })
  // Init scripts run before the page's own, so the watch is in place before anything can show.
  await page.addInitScript((selector) => {
    window.shown = window.whenShown(selector).then((to) => ({ from: 0, to }))
  }, selector)
  // Returns once the navigation commits, without waiting for the load; the promise in the page
  // does the waiting.
  await page.goto(address, { waitUntil: 'commit' })
  const time = await page.evaluate(async (selector) => {
    const { to } = await window.shown
    const field = document.querySelector(selector)
    // Typed in the page itself, with no round trip after the element shows. If the app later
    // resets the field, the check after the network falls quiet finds another value and throws.
    if (field instanceof HTMLInputElement) {
      field.value = 'typed'
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
    return to
  }, selector)
  await page.waitForLoadState('networkidle')
  const isLost = selector === LOGIN_FORM && (await page.inputValue(selector)) !== 'typed'
  if (isLost) throw new Error('The login form was shown before it could take input.')
  await page.context().close()
  return time
}
