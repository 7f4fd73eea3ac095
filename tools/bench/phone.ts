import { chromium, type Browser, type Page } from 'playwright-core'

/** A phone a quarter as fast as this machine, on a weak line. */
const CPU_SLOWDOWN = 4
const LINE = { offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 }

export const launch = (): Promise<Browser> =>
  chromium.launch({
    executablePath: process.env.CHROMIUM || '/usr/bin/chromium',
    args: ['--enable-precise-memory-info', '--js-flags=--expose-gc'],
  })

/** A new phone with nothing stored. `weakLine` is off where only the phone's own work is measured. */
export async function newPhone(browser: Browser, { weakLine = true } = {}): Promise<Page> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  if (weakLine) await session.send('Network.emulateNetworkConditions', LINE)
  return page
}

/** Milliseconds from the address to the first frame in which the element shows. */
export async function timeToShow(page: Page, url: string, selector: string): Promise<number> {
  await page.addInitScript((selector) => {
    const look = () => {
      const element = document.querySelector<HTMLElement>(selector)
      if (element?.checkVisibility()) setTimeout(() => Object.assign(window, { shownAt: performance.now() }))
      else requestAnimationFrame(look)
    }
    requestAnimationFrame(look)
  }, selector)
  await page.goto(url, { waitUntil: 'commit' })
  const shownAt = await page.waitForFunction(() => (window as { shownAt?: number }).shownAt, undefined, {
    polling: 50,
  })
  return (await shownAt.jsonValue()) as number
}

export const median = (values: number[]): number =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!

export async function repeat(times: number, measure: () => Promise<number>): Promise<number> {
  const values: number[] = []
  for (let i = 0; i < times; i++) values.push(await measure())
  return median(values)
}
