import type { Browser } from 'playwright-core'
import { newPhone } from './phone.ts'
import type { Result } from './result.ts'

const RUNS = 9
const LOGIN_FORM = 'input[name=username]'

/** The app and the bare page take turns, so that whatever else the machine does hits both. */
export async function measureStart(browser: Browser, bare: string, app: string): Promise<Result[]> {
  const bareTimes: number[] = []
  const appTimes: number[] = []
  for (let run = 0; run < RUNS; run++) {
    bareTimes.push(await timeToShow(browser, bare, '#usable'))
    appTimes.push(await timeToShow(browser, app, LOGIN_FORM))
  }
  return [
    { what: 'address to a bare page of Vue and one widget', values: bareTimes, unit: ' ms' },
    { what: 'address to a login form that takes input', values: appTimes, unit: ' ms' },
    {
      what: '  against the bare page',
      values: appTimes.map((time, run) => time / bareTimes[run]!),
      unit: '×',
      limit: 1.5,
    },
  ]
}

async function timeToShow(browser: Browser, url: string, selector: string): Promise<number> {
  const page = await newPhone(browser)
  await page.addInitScript((selector) => {
    window.shown = window.whenShown(selector).then((to) => ({ from: 0, to }))
  }, selector)
  await page.goto(url, { waitUntil: 'commit' })
  const time = await page.evaluate(async (selector) => {
    const { to } = await window.shown
    const field = document.querySelector(selector)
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
