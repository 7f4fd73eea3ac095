/*
 * Measures a full day of flights or trains: the first picture of the list, its scrolling, its
 * sorting and its filtering. A Kind holds what differs between the two, and measureResults does
 * the same steps for both. The order matters, as each step works on the list as the last one left
 * it. The app keeps covered pages in the document, so selectors for the search page are limited to
 * the one on top.
 */
import type { Page } from 'playwright-core'
import { dayFromNow } from '../../sandbox/state/clock.ts'
import { logIn } from './login.ts'
import { answeredAt, framesWhileScrolling, onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 5
const onTop = '.page-host:not(.is-below)'

/** What goes on a day, and where it is looked for. */
interface Kind {
  name: 'flights' | 'trains'
  perDay: number
  search: string
  call: string
  row: string
}
const flights: Kind = {
  name: 'flights',
  perDay: 300,
  search: 'package-flight/book-flight/book-flight',
  call: 'flightlist',
  row: '.flight-row',
}
const trains: Kind = {
  name: 'trains',
  perDay: 200,
  search: 'package-train/book-train/book-train',
  call: 'getTrainSearch',
  row: '.train-row',
}

export const measureFlights = (): Promise<Result[]> => measureResults(flights)
export const measureTrains = (): Promise<Result[]> => measureResults(trains)

/** A full day: from the platform's answer to the list, and what is done with it there. */
async function measureResults({ name, perDay, search, call, row }: Kind): Promise<Result[]> {
  const address = await sites.app()
  const runs = await onNewPhones(RUNS, address, async (page) => {
    // The page's own request shares its cookies with the sandbox, so the day is filled for this
    // phone before it searches.
    await page.request.post(new URL(`/sandbox/${name}`, address).href, { data: JSON.stringify({ perDay }) })
    await openSearch(page, search)
    // What has left today is no longer on the list.
    await page.tap(`${onTop} [name=date]`)
    await page.tap(`[data-day="${dayFromNow(1)}"]`)
    // The calendar gets time to go away, so that its closing doesn't slow the search.
    await page.waitForTimeout(500)
    // On such a line the answer alone takes seconds; only what the phone does with it counts.
    await page.tap(`${onTop} .search-button`)
    const shownAt = await page.evaluate((row) => window.whenShown(row), row)
    // An answer at 4200 ms and a picture at 4280 ms count as 80, however long the line took.
    const shown = shownAt - (await answeredAt(page, call))
    const frames = await framesWhileScrolling(page)
    const sorted = await tapUntilShown(
      page,
      '.result-bar button:nth-child(2)',
      '.result-bar button:nth-child(2)[aria-pressed=true]',
    )
    await page.tap('.result-bar button:nth-child(3)')
    const sheet = page.getByRole('dialog', { name: '筛选' })
    await sheet.getByRole('radio').nth(2).tap()
    // The tap on the radio is over by then, and only applying the filter is timed.
    await page.waitForTimeout(500)
    const filtered = await tapUntilShown(
      page,
      '[role=dialog] .filter-buttons .btn-primary',
      '.result-bar button:nth-child(3)[aria-pressed=true]',
    )
    return { shown, frames, sorted: sorted.to - sorted.from, filtered: filtered.to - filtered.from }
  })
  // Picks one of the timed values out of every run, so each row of the result keeps all its runs.
  const ms = (what: string, name: 'shown' | 'sorted' | 'filtered', limit: number): Result => ({
    what,
    values: runs.map((run) => run[name]),
    unit: 'ms',
    limit,
  })
  return [
    ms(`${perDay} ${name}, from their answer to the first picture`, 'shown', 100),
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

/**
 * Leaves the page ready to search from 北京 to 上海, with flights unless another search is given. The
 * page must be one on which logging in is possible.
 */
export async function openSearch(page: Page, search = flights.search): Promise<void> {
  await logIn(page)
  const button = (name: string) => page.locator(onTop).getByRole('button', { name })
  // Not by the home page, which may have something to tell first.
  await page.goto(new URL(`#/src/pages/${search}`, page.url()).href)
  // The new hash alone would keep the running app with its earlier pages; the reload starts it on
  // the search.
  await page.reload()
  await page.getByRole('button', { name: '仅查询' }).tap()
  for (const [end, city] of [
    ['出发城市', '北京'],
    ['目的城市', '上海'],
  ] as const) {
    await button(`${end} `).last().tap()
    await page.locator(onTop).getByRole('button', { name: city, exact: true }).first().tap()
    // The next city is chosen only once this one stands in the route, as the list of cities would
    // otherwise still be on top.
    await page.locator(onTop).locator('.route-place', { hasText: city }).waitFor()
  }
  await page.waitForLoadState('networkidle')
}
