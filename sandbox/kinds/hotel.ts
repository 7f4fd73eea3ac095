/*
 * Describes hotel orders in the form that all kinds share, leaving prices, payment and refund
 * terms to the hotel rules. A status alone doesn't settle every question here: `refundType`
 * separates a stay given back whole from one given back in part, which still takes place. The
 * three answers on ending, going back and being a trip have to agree on that.
 */
import { completeStay } from '../data/hotel-stay.ts'
import {
  askHotel,
  hotelStatus,
  isUnpaid,
  payStatus,
  refundTerms,
  refusalOfRefund,
  takePayment,
  takePriceNow,
  type HotelOrder,
} from '../rules/hotel-orders.ts'
import { dayAfter } from '../state/clock.ts'
import { orderKind } from '../state/orders.ts'
import type { Kind } from './kind.ts'

const { full, cancelled, refunding, refunded, confirmed, inReview } = hotelStatus
/**
 * Shared by `hasEnded` and `isTrip`, so that an order of type O with this state counts as a trip
 * and not as ended.
 */
const isPartlyRefunded = ({ orderStatus, refundType }: HotelOrder): boolean =>
  orderStatus === refunded && refundType === 'partRefund'

export const hotel: Kind<HotelOrder> = {
  typeId: orderKind.hotel,
  names: { O: '酒店订单', G: '酒店订单', T: '酒店退订' },
  billType: () => '10002',
  ordinary: { orderStatus: confirmed, hotelRoomType: 0 },
  complete: completeStay,
  // That it is a room by the hour stands in `orderCreateDetails` alone.
  details: (order) => ({
    ...order,
    hotelRoomType: undefined,
    hourRoomStartTime: undefined,
    hourRoomEndTime: undefined,
  }),
  isUnpaid,
  payment: {
    due: (order) => (isUnpaid(order) ? Number(order.personPayAmount) : 0),
    begin: (order) => void (order.payStatus = payStatus.paying),
    take: takePayment,
  },
  hasEnded: (order) =>
    order.orderStatus === full ||
    order.orderStatus === cancelled ||
    (order.orderStatus === refunded && !isPartlyRefunded(order)),
  isGoingBack: ({ orderStatus, refundType }) => orderStatus === refunding && refundType !== 'partRefund',
  isTrip: (order) => order.orderType === 'O' && (order.orderStatus === confirmed || isPartlyRefunded(order)),
  title: ({ hotelName }) => hotelName,
  // The fallback to `replaceUserId` applies only where there is no `passengerList`; an empty list
  // gives no travellers.
  travellerIds: ({ passengerList, replaceUserId }) =>
    (passengerList as { userId: unknown }[] | undefined)?.map(({ userId }) => String(userId)) ?? [
      replaceUserId,
    ],
  // A refusal only cancels. After approval the price is taken first, and then the hotel is asked
  // with the order as that step left it.
  conclude(platform, order, isAgreed) {
    if (!isAgreed) return void (order.orderStatus = cancelled)
    takePriceNow(platform, order)
    askHotel(platform, order)
  },
  canBeCancelled: (order) => order.orderStatus === inReview || isUnpaid(order),
  cancel: (_, order) => void Object.assign(order, { orderStatus: cancelled }),
  // Whoever arrives in the small hours still takes that night.
  startOf: ({ startDate }) => `${dayAfter(startDate.slice(0, 10))} 05:00`,
  closedBecause: '已过入住日期，该订单已自动关闭',
  refusalOf: (_, order, wish) => (wish === 'refund' ? refusalOfRefund(order) : '酒店订单不支持变更'),
  refundTerms,
}
