import type { Page } from 'playwright-core'
import { logIn } from './login.ts'
import { answeredAt, framesWhileScrolling, onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 5
const FLIGHTS = 300
const ROW = '.flight-row'
const onTop = '.page-host:not(.is-below)'

/** A full day of flights: from the platform's answer to the list, and what is done with it there. */
export async function measureFlights(): Promise<Result[]> {
  const address = await sites.app()
  const runs = await onNewPhones(RUNS, address, async (page) => {
    await page.request.post(new URL('/sandbox/flights', address).href, {
      data: JSON.stringify({ perDay: FLIGHTS }),
    })
    await openSearch(page)
    // On such a line the answer alone takes seconds; only what the phone does with it counts.
    await page.tap(`${onTop} .search-button`)
    const shownAt = await page.evaluate((row) => window.whenShown(row), ROW)
    const shown = shownAt - (await answeredAt(page, 'flightlist'))
    const frames = await framesWhileScrolling(page)
    const sorted = await tapUntilShown(
      page,
      '.result-bar button:nth-child(2)',
      '.result-bar button:nth-child(2)[aria-pressed=true]',
    )
    await page.tap('.result-bar button:nth-child(3)')
    const sheet = page.getByRole('dialog', { name: '筛选' })
    await sheet.getByRole('radio').nth(2).tap()
    await page.waitForTimeout(500)
    const filtered = await tapUntilShown(
      page,
      '[role=dialog] .filter-buttons .btn-primary',
      '.result-bar button:nth-child(3)[aria-pressed=true]',
    )
    return { shown, frames, sorted: sorted.to - sorted.from, filtered: filtered.to - filtered.from }
  })
  const ms = (what: string, name: 'shown' | 'sorted' | 'filtered', limit: number): Result => ({
    what,
    values: runs.map((run) => run[name]),
    unit: 'ms',
    limit,
  })
  return [
    ms(`${FLIGHTS} flights, from their answer to the first picture`, 'shown', 100),
    {
      what: '  scrolled',
      values: runs.map(({ frames }) => frames),
      unit: 'fps',
      limit: 60,
      isMoreBetter: true,
    },
    ms('  in another order', 'sorted', 50),
    ms('  through a filter', 'filtered', 50),
  ]
}

export async function openSearch(page: Page): Promise<void> {
  await logIn(page)
  const button = (name: string) => page.locator(onTop).getByRole('button', { name })
  // Not by the home page, which may have something to tell first.
  await page.goto(new URL('#/src/pages/package-flight/book-flight/book-flight', page.url()).href)
  await page.reload()
  await page.getByRole('button', { name: '仅查询' }).tap()
  for (const [end, city] of [
    ['出发城市', '北京'],
    ['目的城市', '上海'],
  ] as const) {
    await button(`${end} `).last().tap()
    await page.locator(onTop).getByRole('button', { name: city, exact: true }).first().tap()
    await page.locator(onTop).locator('.route-place', { hasText: city }).waitFor()
  }
  await page.waitForLoadState('networkidle')
}
