/*
 * Measures list work and calendar scrolling on the bench's own pages. Both measures go through
 * `onNewPhones`, which opens a new phone for each run, one after another, and keeps the results in
 * run order. The lists report times that the page itself displays, while the calendar counts
 * animation frames during a scroll.
 */
import type { Browser, Page } from 'playwright-core'
import { newPhone } from './phone.ts'
import type { Result } from './result.ts'

const RUNS = 7
const FRAME = 16
/** The bench's own pages, each of which shows what is measured. */
const PAGES = '#/src/pages/package-bench'

async function onNewPhones<T>(browser: Browser, url: string, work: (page: Page) => Promise<T>): Promise<T[]> {
  const results: T[] = []
  for (let run = 0; run < RUNS; run++) {
    const page = await newPhone(browser)
    await page.goto(url)
    results.push(await work(page))
    await page.context().close()
  }
  return results
}

/** Only the first time counts: nobody sorts a list twice to have it quick. */
export async function measureLists(browser: Browser, app: string): Promise<Result[]> {
  const runs = await onNewPhones(browser, `${app}${PAGES}/long-lists`, async (page) => {
    await page.locator('#time').waitFor()
    await page.waitForLoadState('networkidle')
    const times: [string, number][] = []
    for (const button of await page.locator('.btn').all()) {
      await button.tap()
      times.push([await button.innerText(), Number(await page.innerText('#time'))])
    }
    return times
  })
  // Turns runs of buttons into buttons of runs: seven runs of three buttons become three results
  // with seven values each. Names come from the first run, so each run must find the same buttons
  // in the same order.
  return runs[0]!.map(([what], work) => ({
    what,
    values: runs.map((times) => times[work]![1]),
    unit: ' ms',
    limit: FRAME,
  }))
}

/** Scrolled from end to end as soon as it shows. */
export async function measureCalendar(browser: Browser, app: string): Promise<Result[]> {
  const values = await onNewPhones(browser, `${app}${PAGES}/opener`, async (page) => {
    const session = await page.context().newCDPSession(page)
    await page.waitForLoadState('networkidle')
    await page.fill('#route', './calendar')
    await page.tap('#open')
    await page.locator('.month-list').waitFor()
    // Not awaited here: the count has to run while the gesture scrolls, and awaiting it would
    // delay the scroll until counting was over.
    const frames = page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          const times: number[] = []
          const count = (time: number) => {
            times.push(time)
            // Intervals count, not timestamps: 121 timestamps over 2000 ms are 120 intervals, so
            // 60 frames a second.
            const span = time - times[0]!
            if (span < 2000) requestAnimationFrame(count)
            else resolve(((times.length - 1) / span) * 1000)
          }
          requestAnimationFrame(count)
        }),
    )
    // A negative distance scrolls down; 4500 pixels at 2250 a second take two seconds, about as
    // long as the count.
    const scroll = { x: 195, y: 600, yDistance: -4500, speed: 2250, gestureSourceType: 'mouse' } as const
    await session.send('Input.synthesizeScrollGesture', scroll)
    return frames
  })
  const what = 'a calendar of twelve months, scrolled: frames a second'
  return [{ what, values, unit: '', limit: 60, isMoreBetter: true }]
}
