import { feeOf, feeStatus } from '../state/fee-status.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { flightStatus } from './flight-orders.ts'
import { hotelStatus, payStatus } from './hotel-orders.ts'
import { trainStatus } from './train-orders.ts'

/** What somebody owes who pays for a booking in the company's place. */

const stay = {
  failed: [hotelStatus.full, hotelStatus.cancelled],
  underWay: [hotelStatus.inReview, hotelStatus.booked, hotelStatus.refunding],
}
const states: Partial<Record<number, { failed: string[]; underWay: string[] }>> = {
  [orderKind.flight]: {
    failed: [
      flightStatus.cancelled,
      flightStatus.notIssued,
      flightStatus.notRefunded,
      flightStatus.notChanged,
    ],
    underWay: [flightStatus.booked, flightStatus.issuing, flightStatus.refunding, flightStatus.changing],
  },
  [orderKind.train]: {
    failed: [
      trainStatus.notIssued,
      trainStatus.cancelled,
      trainStatus.notRefunded,
      trainStatus.notChanged,
      trainStatus.changeCancelled,
    ],
    underWay: [
      trainStatus.inReview,
      trainStatus.occupying,
      trainStatus.held,
      trainStatus.issuing,
      trainStatus.refunding,
      trainStatus.changing,
    ],
  },
  [orderKind.hotel]: stay,
  [orderKind.recuperation]: stay,
}

/** It came to nothing, and costs nothing. */
export const hasFailed = ({ typeId, orderStatus }: Order): boolean =>
  !!states[typeId]?.failed.includes(orderStatus)
export const isSettled = ({ corpPersonStatus }: Order): boolean =>
  corpPersonStatus === feeStatus.paid || corpPersonStatus === feeStatus.agreed

/** A refund counts with what came back; only that of a stay for recuperation names its fee alone. */
function priceOf(order: Order, booked?: Order): number {
  const isFeeOnly = order.orderType === 'T' && order.typeId === orderKind.recuperation
  return isFeeOnly ? feeOf(order) - (booked?.totalAmount ?? 0) : order.totalAmount
}

/** Of a room above the standard its guest has paid a part. What comes back of that is negative. */
function ownPart(order: Order): number {
  const amount = Number(order.personPayAmount ?? 0)
  if (order.typeId !== orderKind.hotel) return 0
  return order.orderType === 'T' ? Math.min(amount, 0) : order.payStatus === payStatus.paid ? amount : 0
}

/** `orders`: all that one traveller has under one number. Undefined while a supplier still works at one of them. */
export function debtOf(orders: readonly Order[]): number | undefined {
  if (orders.some(({ typeId, orderStatus }) => states[typeId]?.underWay.includes(orderStatus)))
    return undefined
  const good = orders.filter((order) => !hasFailed(order))
  const booked = good.find(({ orderType }) => orderType === 'O')
  // Whoever has paid for the booking has paid for all that there was by then; before that only fees can be settled.
  const isOver = !!booked && isSettled(booked)
  const sum = good
    .filter((order) => !isOver || !isSettled(order))
    .reduce(
      (sum, order) =>
        sum +
        priceOf(order, booked) +
        Number(order.servicesFee ?? 0) -
        ownPart(order) -
        (isSettled(order) ? feeOf(order) : 0),
      0,
    )
  return Math.max(0, Math.round(sum * 100) / 100)
}
