/*
 * Describes recuperation stays as one Kind: their names, a sample order and tests on status, while
 * completing and concluding an order are left to the stay rules.
 */
import { completeStay, conclude, stayStatus, type StayOrder } from '../rules/recuperation-orders.ts'
import { orderKind } from '../state/orders.ts'
import type { Kind } from './kind.ts'

const { confirmed, refunded, refunding, cancelled } = stayStatus

/** Of these, only giving back can need somebody's consent. */
export const recuperation: Kind<StayOrder> = {
  typeId: orderKind.recuperation,
  names: { O: '疗休养订单', G: '疗休养订单', T: '疗休养退订' },
  billType: () => '10017',
  ordinary: { orderStatus: confirmed, hotelName: '云岭疗养院', liveCount: 5, totalAmount: 2600 },
  complete: completeStay,
  hasEnded: ({ orderStatus }) => orderStatus === refunded || orderStatus === cancelled,
  // A stay being refunded still counts as a trip until the refund is through.
  isTrip: ({ orderStatus, orderType }) =>
    orderType === 'O' && (orderStatus === confirmed || orderStatus === refunding),
  title: ({ hotelName }) => hotelName,
  conclude,
}
