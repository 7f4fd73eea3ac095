/*
 * Measures how smoothly a calendar scrolls, on a page made for the bench that opens a widget by
 * its route. Every run uses a new phone and gives one number.
 */
import { countFrames, onNewPhones } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 7
/**
 * 4500 pixels at 2250 a second: the gesture lasts two seconds.
 */
const SCROLL = { x: 195, y: 600, yDistance: -4500, speed: 2250, gestureSourceType: 'mouse' } as const

/** Twelve months, scrolled from end to end as soon as they show. */
export async function measureCalendar(): Promise<Result[]> {
  const address = `${await sites.appWithPages()}#/src/pages/package-bench/opener`
  const values = await onNewPhones(RUNS, address, async (page) => {
    const session = await page.context().newCDPSession(page)
    await page.waitForLoadState('networkidle')
    await page.fill('#route', './calendar')
    await page.tap('#open')
    await page.locator('.month-list').waitFor()
    // Counting starts before the gesture and is not awaited here, so that it covers the scrolling.
    const frames = countFrames(page)
    await session.send('Input.synthesizeScrollGesture', SCROLL)
    return frames
  })
  return [
    { what: 'a calendar of twelve months, scrolled', values, unit: 'fps', limit: 60, isMoreBetter: true },
  ]
}
