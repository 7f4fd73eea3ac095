/*
 * Ticks a finished trip in the list and goes on to its costs, with one application and 50 orders
 * added beforehand.
 */
import { dayFromNow } from '../../../sandbox/state/clock.ts'
import { orderKind } from '../../../sandbox/state/orders.ts'
import { show, tap, type Journey } from '../journey.ts'

const [BOOKINGS, RECEIPTS] = [30, 20]
/**
 * Counted from today, so the trip is over whenever the bench runs.
 */
const days = { startDate: dayFromNow(-58), endDate: dayFromNow(-30) }
/**
 * The applyId is the id given to the application below; it ties each order to that trip.
 */
const cost = { applyId: '1', startDate: days.startDate }

/** A long trip, from the list to all that it has cost. */
export const pushes: Journey = {
  add: {
    applications: [{ id: '1', state: 4, ...days }],
    orders: [
      ...Array.from({ length: BOOKINGS }, () => ({ ...cost, typeId: orderKind.train })),
      ...Array.from({ length: RECEIPTS }, () => ({ ...cost, typeId: orderKind.subsidy })),
    ],
  },
  page: 'push/unpush-order-select/unpush-order-select',
  ready: '.trip-choice',
  steps: [
    tap('a finished trip ticked', '.trip-choice [role=checkbox]', '.is-ticked'),
    show(
      '  and its 30 orders, once they are there',
      '.frame-bottom .btn-primary',
      'getNoPushApplyPage',
      '.cost',
    ),
  ],
}
