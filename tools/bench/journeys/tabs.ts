/*
 * Switches between the home tab and the trips and scrolls a month of them; each tap starts from
 * the tab that the one before has shown.
 */
import { dayFromNow } from '../../../sandbox/state/clock.ts'
import { orderKind } from '../../../sandbox/state/orders.ts'
import { scroll, tap, type Journey } from '../journey.ts'

/**
 * Three orders a day for 30 days, the first today, make 90 once flattened.
 */
const monthOfTrips = Array.from({ length: 30 }, (_, later) => {
  const startDate = dayFromNow(later)
  return [{ startDate }, { typeId: orderKind.hotel, startDate }, { typeId: orderKind.train, startDate }]
}).flat()

export const tabs: Journey = {
  add: { orders: monthOfTrips },
  page: 'main/index/index-travel',
  ready: '.home-head',
  steps: [
    tap('from the home tab to the trips', '.tab:nth-child(2)', '.trip-calendar'),
    scroll('a month of trips scrolled', '.trip-card'),
    tap('  from the trips to the home tab', '.tab:nth-child(1)', '.home-head'),
    tap('  and back to the trips', '.tab:nth-child(2)', '.trip-card'),
  ],
}
