/*
 * Tells which orders still have an open cost: those waiting for approval, those unpaid, and those
 * whose status is listed as pending for their type. Subsidies are ruled out first, and a type
 * without a pending list can only count through approval or payment.
 */
import type { Application } from '../state/applications.ts'
import { approvalStatus, orderKind, ordersOf, type Order } from '../state/orders.ts'
import type { Platform } from '../state/platform.ts'
import { flightStatus } from './flight-orders.ts'
import { hotelStatus } from './hotel-orders.ts'
import { isUnpaid } from './orders.ts'
import { trainStatus } from './train-orders.ts'

/** Suppliers still work at these. */
const pending: Record<number, readonly string[]> = {
  [orderKind.flight]: [flightStatus.issuing, flightStatus.refunding, flightStatus.changing],
  [orderKind.hotel]: [hotelStatus.booked, hotelStatus.refunding],
  [orderKind.train]: [trainStatus.issuing, trainStatus.refunding, trainStatus.changing],
}

/** Nobody knows yet what it will have cost. */
export const isUnfinished = (order: Order): boolean =>
  order.typeId !== orderKind.subsidy &&
  (order.aprvStatus === approvalStatus.waiting ||
    isUnpaid(order) ||
    !!pending[order.typeId]?.includes(order.orderStatus))

/**
 * Company and application id must both match. An empty list means that nothing holds the
 * application's costs open.
 */
export const unfinishedOf = (platform: Platform, { id, cid }: Application): Order[] =>
  ordersOf(platform).filter((order) => order.applyId === id && order.cid === cid && isUnfinished(order))
