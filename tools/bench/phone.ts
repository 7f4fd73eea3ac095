import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { sysConfigTravel } from '../../env/index.ts'
import { feelPace, followPace } from './pace.ts'

const CPU_SLOWDOWN = 4
const LINE = { offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 }
export const describePhone =
  "A phone at a quarter of this machine's speed, on a line of 1.6 Mbit/s with 150 ms to the server."

const PATIENCE = 15_000

declare global {
  interface Window {
    whenShown: typeof whenShown
    shown: Promise<Shown>
  }
}

/** Milliseconds since the page's address was asked for. */
export interface Shown {
  from: number
  to: number
}

export const launch = (...args: string[]): Promise<Browser> =>
  chromium.launch({ executablePath: process.env.CHROMIUM, args })
const usualBrowser = launch()

/** Whoever has read what is new finds no popup on the home page. */
function knowVersion(version: string): void {
  for (const name of ['clearStorageFlag', 'knownReleaseUpdate'])
    localStorage.setItem(`travel:${name}${version}`, 'true')
}

/** A private window fetches and draws the app's icon anew for every page. The browser of a person keeps it. */
function keepIcon(): void {
  addEventListener('DOMContentLoaded', () =>
    document.querySelector('link[rel=icon]')?.setAttribute('href', 'data:,'),
  )
}

/** A new phone; what it has stored can be that of another. `isFast` where only the phone's memory counts. */
export async function newPhone({
  browser = usualBrowser,
  isFast = false,
  storageState,
}: {
  browser?: Promise<Browser>
  isFast?: boolean
  storageState?: BrowserContextOptions['storageState']
} = {}): Promise<Page> {
  const context = await (
    await browser
  ).newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    // The sandbox has the same: elsewhere it may be another day.
    timezoneId: 'Asia/Shanghai',
    storageState,
  })
  await context.addInitScript({ content: `window.whenShown = ${whenShown}` })
  await context.addInitScript(knowVersion, sysConfigTravel.version)
  await context.addInitScript(keepIcon)
  const page = await context.newPage()
  if (isFast) return page
  await keepNoAnswers(page)
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  await session.send('Network.emulateNetworkConditions', LINE)
  await followPace(page)
  return page
}

/**
 * The tool that watches the browser has a copy made of each answer when it ends, and a long one held up the phone for 35
 * ms just before its picture. It has no setting for that, so this reaches for its own line to the browser.
 */
async function keepNoAnswers(page: Page): Promise<void> {
  interface Inside {
    _connection: {
      toImpl(page: Page): {
        delegate: { _mainFrameSession: { _client: { send(method: string, limits: object): Promise<void> } } }
      }
    }
  }
  const { delegate } = (page as unknown as Inside)._connection.toImpl(page)
  await delegate._mainFrameSession._client.send('Network.enable', {
    maxTotalBufferSize: 0,
    maxResourceBufferSize: 0,
  })
}

/** Runs the work so many times, each on a new phone that has just opened the address. */
export async function onNewPhones<T>(
  count: number,
  address: string,
  work: (page: Page) => Promise<T>,
): Promise<T[]> {
  const results: T[] = []
  for (let run = 0; run < count; run++) {
    const page = await newPhone()
    await page.goto(address)
    results.push(await work(page))
    await page.context().close()
  }
  return results
}

/** Runs in the page: settles after the first frame with the element in it. */
function whenShown(selector: string): Promise<number> {
  return new Promise((resolve) => {
    const look = () => {
      const isShown = document.querySelector(selector)?.checkVisibility({ visibilityProperty: true })
      // Before all that waits: the tool that watches the browser has it copy long answers, at the phone's cost.
      if (isShown) void scheduler.postTask(() => resolve(performance.now()), { priority: 'user-blocking' })
      else requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  })
}

/** Of a quick tap. Meanwhile the phone shows that it has felt the finger. */
const TOUCH = 60

/**
 * A finger on what lies in sight. The tool's own tap lasts no time at all, so that this answer to the finger counted as
 * the page's work; and it scrolls to the first element of that name, which has a long list rendered again.
 */
async function press(page: Page, selector: string): Promise<void> {
  const find = (selector: string) => {
    for (const element of document.querySelectorAll(selector)) {
      const { x, y, width, height } = element.getBoundingClientRect()
      const middle = { x: x + width / 2, y: y + height / 2 }
      if (element.contains(document.elementFromPoint(middle.x, middle.y))) return middle
    }
    return undefined
  }
  const place = await (await page.waitForFunction(find, selector)).jsonValue()
  const session = await page.context().newCDPSession(page)
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place!] })
  await page.waitForTimeout(TOUCH)
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/** From a tap to the first frame with the element in it. */
export async function tapUntilShown(page: Page, tapped: string, selector: string): Promise<Shown> {
  await feelPace(page)
  await page.evaluate((selector) => {
    let frame = 0
    const watchFrames = () => {
      frame = performance.now()
      nextFrame = requestAnimationFrame(watchFrames)
    }
    let nextFrame = requestAnimationFrame(watchFrames)
    window.shown = new Promise((resolve) => {
      const follow = async ({ timeStamp }: Event) => {
        cancelAnimationFrame(nextFrame)
        // The tool lifts the finger only after another frame, yet dates that from before it.
        resolve({ from: Math.max(timeStamp, frame), to: await window.whenShown(selector) })
      }
      addEventListener('touchend', follow, { once: true, capture: true })
    })
  }, selector)
  await press(page, tapped)
  const tooLate = page
    .waitForTimeout(PATIENCE)
    .then(() => Promise.reject(new Error(`${selector} does not show`)))
  return Promise.race([page.evaluate(() => window.shown), tooLate])
}

/** Whole frames a second, over the next two: one that is lost now and then is the machine's. */
export const countFrames = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const times: number[] = []
        const count = (time: number) => {
          times.push(time)
          const span = time - times[0]!
          if (span < 2000) requestAnimationFrame(count)
          else resolve(Math.round(((times.length - 1) / span) * 1000))
        }
        requestAnimationFrame(count)
      }),
  )

const SWIPE = { x: 195, y: 600, speed: 3000 }

/** A finger flings through the page on top, on to what comes further down or back up. */
export async function framesWhileScrolling(page: Page, way: 'down' | 'up' = 'down'): Promise<number> {
  await feelPace(page)
  const session = await page.context().newCDPSession(page)
  const frames = countFrames(page)
  await session.send('Input.synthesizeScrollGesture', {
    ...SWIPE,
    yDistance: way === 'down' ? -6000 : 6000,
  })
  return frames
}

/** When the latest answer to this call had arrived. */
export const answeredAt = (page: Page, call: string): Promise<number> =>
  page.evaluate(
    (call) =>
      performance
        .getEntriesByType('resource')
        .filter(({ name }) => name.includes(call))
        .map((entry) => (entry as PerformanceResourceTiming).responseEnd)
        .at(-1)!,
    call,
  )
