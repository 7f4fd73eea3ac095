/*
 * Searches for hotels without an application, scrolls the 150 found and opens one with 60 rates.
 */
import { scroll, show, tap, type Journey } from '../journey.ts'

/**
 * Leaves out page hosts marked as lying below, where the same buttons and cards could match too.
 */
const onTop = '.page-host:not(.is-below)'

export const hotels: Journey = {
  demand: { hotels: { perCity: 150, rates: 60 } },
  page: 'hotel/book-hotel/book-hotel',
  ready: '[role=dialog] >> text=仅查询',
  steps: [
    tap(
      'a search for hotels without an application',
      '[role=dialog] .sheet-bottom > .btn:first-child',
      '[name=travelApply] .row-value:not(.is-empty)',
    ),
    show('  the first 15 hotels, from their answer', `${onTop} .search-button`, 'searchHotel', '.hotel-card'),
    scroll('  150 of them scrolled', '.hotel-card'),
    show('  one with 60 rates, from its answer', `${onTop} .hotel-card`, 'getHotelDetail', '.room-card'),
  ],
}
