import type { Page } from 'playwright-core'
import type { add as addThings, Things } from '../../sandbox/data/add.ts'
import { dayFromNow } from '../../sandbox/state/clock.ts'
import { orderKind } from '../../sandbox/state/orders.ts'
import { logIn, waitedForServer } from './login.ts'
import { framesWhileScrolling, newPhone, onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 5
const READING = 1000
const KEYS = 10

/** What is done on a page, and what it may cost. Each is done on the page as the one before has left it. */
interface Deed extends Pick<Result, 'what' | 'unit' | 'limit' | 'isMoreBetter'> {
  /** What it is done with, where that may still be on its way: the outlines in its place cost nothing. */
  needs?: string
  measure(page: Page): Promise<number>
}

/** From a tap to the first picture with the element in it. The server's answers come out of the time. */
const tap = (what: string, tapped: string, shown: string, limit = 100): Deed => ({
  what,
  unit: 'ms',
  limit,
  async measure(page) {
    const { from, to } = await tapUntilShown(page, tapped, shown)
    return to - from - (await waitedForServer(page, from, to))
  },
})

const scroll = (what: string, needs?: string): Deed => ({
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
const type = (what: string, field: string, text = 'a'.repeat(KEYS), limit = 16): Deed => ({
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

interface Journey {
  /** What lies on the platform before. */
  add?: Things
  /** Where it begins, without "/src/pages/package-", and what shows once the page is there. */
  page: string | ((added: Added) => string)
  ready: string
  deeds: Deed[]
}

const MANY = 10
/** Ten colleagues whose costs ten departments share. */
const largeApplication = {
  state: 5,
  travelApplyUsers: Array.from({ length: MANY }, (_, at) => ({
    userId: String(3001 + at),
    userCnName: `同事${at}`,
    mobilePhone: '13800002001',
  })),
  travelApplyDetail: Array.from({ length: MANY }, (_, at) => ({
    costCenterId: `1001${10 + at}`,
    costCenterName: `部门${at}`,
    percent: 10,
  })),
}

const monthOfTrips = Array.from({ length: 30 }, (_, later) => {
  const startDate = dayFromNow(later)
  return [{ startDate }, { typeId: orderKind.hotel, startDate }, { typeId: orderKind.train, startDate }]
}).flat()

/** A department for every counter. */
const departments = [...'京沪津渝冀晋辽吉黑苏浙皖闽赣鲁豫鄂湘粤琼川黔滇陕甘青蒙桂宁新'].flatMap((region) =>
  Array.from({ length: 100 }, (_, at) => `${region}区第${at + 1}营业部`),
)

/** To have another page measured, add what people do there. */
const journeys: Record<string, Journey> = {
  applications: {
    add: { applications: Array.from({ length: 500 }, (_, at) => ({ reason: `客户拜访${at}` })) },
    page: 'travel/apply-order-list/apply-order-list',
    ready: '.application-card',
    deeds: [
      scroll('applications scrolled, as parts of 500 arrive'),
      tap('  from one of them to its page', '.application-facts', '.pair'),
    ],
  },
  form: {
    add: { applications: [largeApplication] },
    page: ({ applications }) => `travel/travel-apply/travel-apply?applyId=${applications[0]!.id}`,
    ready: '[name=reason]',
    deeds: [type('a key typed into an application for ten, beyond a bare one', '[name=reason]')],
  },
  choices: {
    page: 'travel/travel-apply/travel-apply',
    ready: '[name=reason]',
    deeds: [
      tap('from the application to its types of trip', '[name=tripSelectItem]', '.picker main [role=radio]'),
      tap('  and back', '.picker [aria-label=返回]', '[name=startCity]'),
      tap('  from there to the cities', '[name=startCity]', '.letter-item'),
      type('  the first key of a city, beyond a bare one', '[type=search]', 's'),
      type('  and the next two', '[type=search]', 'ha'),
    ],
  },
  departments: {
    add: { departments },
    page: 'common/select-organization/select-organization',
    ready: 'main [role=radio]',
    deeds: [
      type('the first key in 3,000 departments, beyond a bare one', '[type=search]', 'y'),
      type('  and the next two', '[type=search]', 'qd'),
    ],
  },
  tabs: {
    add: { orders: monthOfTrips },
    page: 'main/index/index-travel',
    ready: '.home-head',
    deeds: [
      tap('from the home tab to the trips', '.tab:nth-child(2)', '.trip-calendar'),
      scroll('a month of trips scrolled', '.trip-card'),
      tap('  from the trips to the home tab', '.tab:nth-child(1)', '.home-head'),
      tap('  and back to the trips', '.tab:nth-child(2)', '.trip-card'),
    ],
  },
}

/** By the names that `npm run bench` takes. */
export const measureJourneys = Object.fromEntries(
  Object.entries(journeys).map(([name, journey]) => [name, () => measure(name, journey)]),
)

async function measure(platform: string, { add = {}, page, ready, deeds }: Journey): Promise<Result[]> {
  const address = await sites.app()
  // Each has a platform of its own: nothing of the others is on its pages, and no notice lies over them.
  const added = await (
    await fetch(new URL('/sandbox/add', address), {
      method: 'POST',
      headers: { cookie: `sandbox=${platform}` },
      body: JSON.stringify(add),
    })
  ).json()
  const name = typeof page === 'string' ? page : page(added as Added)
  const runs = await onNewPhones(RUNS, address, async (page) => {
    await page.context().addCookies([{ name: 'sandbox', value: platform, url: address }])
    await page.reload()
    await logIn(page)
    await page.goto(`${address}#/src/pages/package-${name}`)
    await page.reload()
    await page.locator(ready).first().waitFor()
    const values: number[] = []
    for (const { needs, measure } of deeds) {
      if (needs) await page.locator(needs).first().waitFor()
      // People look at what they have before they go on; what they did last has ended by then.
      await page.waitForTimeout(READING)
      values.push(await measure(page))
    }
    return values
  })
  return deeds.map((deed, at) => ({ ...deed, values: runs.map((values) => values[at]!) }))
}
