import type { Page } from 'playwright-core'
import type { add as addThings, Things } from '../../sandbox/data/add.ts'
import { logIn, waitedForServer } from './login.ts'
import { answeredAt, framesWhileScrolling, newPhone, onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 5
const READING = 1000
const KEYS = 10

/** What is done on a page, and what it may cost. Each is done on the page as the one before has left it. */
interface Step extends Pick<Result, 'what' | 'unit' | 'limit' | 'isMoreBetter'> {
  /** What it is done with, where that may still be on its way: the outlines in its place cost nothing. */
  needs?: string
  measure(page: Page): Promise<number>
}

/** From a tap to the first picture with the element in it. The server's answers come out of the time. */
export const tap = (what: string, tapped: string, shown: string, limit = 100): Step => ({
  what,
  unit: 'ms',
  limit,
  async measure(page) {
    const { from, to } = await tapUntilShown(page, tapped, shown)
    return to - from - (await waitedForServer(page, from, to))
  },
})

/** From the answer to this call, for which the tap has asked, to the first picture with the element in it. */
export const show = (what: string, tapped: string, call: string, shown: string, limit = 100): Step => ({
  what,
  unit: 'ms',
  limit,
  async measure(page) {
    const { to } = await tapUntilShown(page, tapped, shown)
    return to - (await answeredAt(page, call))
  },
})

export const scroll = (what: string, needs?: string): Step => ({
  what,
  needs,
  unit: 'fps',
  limit: 60,
  isMoreBetter: true,
  measure: framesWhileScrolling,
})

/**
 * From the key to the page as it stands then, beyond the time of a bare key: one typed on an empty page, which after a
 * rest takes this phone up to 30 ms, most of it before any page hears of the key.
 */
export const type = (what: string, field: string, text = 'a'.repeat(KEYS), limit = 16): Step => ({
  what,
  unit: 'ms',
  limit,
  async measure(page) {
    const empty = await newPhone()
    await empty.setContent('<input>')
    await empty.waitForTimeout(READING)
    const least = await timeOfKey(empty, 'input', text)
    await empty.context().close()
    await page.waitForTimeout(READING)
    return (await timeOfKey(page, field, text)) - least
  },
})

async function timeOfKey(page: Page, field: string, text: string): Promise<number> {
  await page.locator(field).last().focus()
  await page.evaluate(() => {
    const costs: number[] = (window.costs = [])
    const { port1, port2 } = new MessageChannel()
    let start = 0
    port1.addEventListener('message', () => {
      // Asked for its measures, the page is laid out.
      if (document.activeElement?.getBoundingClientRect()) costs.push(performance.now() - start)
    })
    port1.start()
    addEventListener('keydown', () => (start = performance.now()), true)
    addEventListener('input', () => port2.postMessage(0), true)
  })
  for (const key of text) await page.keyboard.press(key, { delay: 50 })
  const costs = await page.evaluate(() => window.costs)
  return costs.reduce((sum, cost) => sum + cost, 0) / costs.length
}
declare global {
  interface Window {
    costs: number[]
  }
}

type Added = ReturnType<typeof addThings>

export interface Journey {
  /** What lies on the platform before. */
  add?: Things
  /** What else is demanded of it, by the path. */
  demand?: Record<string, object>
  /** Where it begins, without "/src/pages/package-", and what shows once the page is there. */
  page: string | ((added: Added) => string)
  ready: string
  steps: Step[]
}

/** On a platform of its own: nothing of the others is on its pages, and no notice lies over them. */
export async function measureJourney(
  platform: string,
  { add = {}, demand = {}, page, ready, steps }: Journey,
): Promise<Result[]> {
  const address = await sites.app()
  const post = (path: string, things: object) =>
    fetch(new URL(`/sandbox/${path}`, address), {
      method: 'POST',
      headers: { cookie: `sandbox=${platform}` },
      body: JSON.stringify(things),
    })
  for (const [path, data] of Object.entries(demand)) await post(path, data)
  const added = await (await post('add', add)).json()
  const name = typeof page === 'string' ? page : page(added as Added)
  const runs = await onNewPhones(RUNS, address, async (page) => {
    await page.context().addCookies([{ name: 'sandbox', value: platform, url: address }])
    await page.reload()
    await logIn(page)
    await page.goto(`${address}#/src/pages/package-${name}`)
    await page.reload()
    await page.locator(ready).first().waitFor()
    const values: number[] = []
    for (const { needs, measure } of steps) {
      if (needs) await page.locator(needs).first().waitFor()
      // People look at what they have before they go on; what they did last has ended by then.
      await page.waitForTimeout(READING)
      values.push(await measure(page))
    }
    return values
  })
  return steps.map((step, at) => ({ ...step, values: runs.map((values) => values[at]!) }))
}
