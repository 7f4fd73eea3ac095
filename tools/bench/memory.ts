/*
 * Opens and closes pages of the app 200 times in one browser and compares the memory in use after
 * 20 with that after 200.
 */
import type { CDPSession, Page } from 'playwright-core'
import { newOpener, openAndClose, pagesOfApp } from './opener.ts'
import { launch } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const READING = 3000

/** What stays behind when pages close. Machine code grows with use and is no leak, so this browser makes none. */
export async function measureMemory(): Promise<Result[]> {
  const browser = launch('--js-flags=--jitless')
  const opener = await newOpener(await sites.appWithPages(), { browser, isFast: true })
  const session = await opener.context().newCDPSession(opener)
  const routes = await pagesOfApp()
  // Each route is opened once before the count, so that what a first opening loads for good does
  // not pass for growth.
  for (const route of routes) await openAndClose(opener, route)
  const used: number[] = []
  for (let count = 1; count <= 200; count++) {
    await openAndClose(opener, routes[count % routes.length]!)
    if (count === 20 || count === 200) used.push(await usedMemory(opener, session))
  }
  await (await browser).close()
  const [early, late] = used as [number, number]
  // From 50 MB to 52 MB, for example, is a growth of 4 %, within the limit of 5.
  return [
    { what: 'memory after 20 pages were opened and closed', values: [early / 1e6], unit: 'MB' },
    { what: '  growth after 200', values: [(late / early - 1) * 100], unit: '%', limit: 5 },
  ]
}

async function usedMemory(page: Page, session: CDPSession): Promise<number> {
  await page.waitForTimeout(READING)
  // What is no longer reachable goes first, so that the figure holds only what is still kept.
  await session.send('HeapProfiler.collectGarbage')
  return (await session.send('Runtime.getHeapUsage')).usedSize
}
