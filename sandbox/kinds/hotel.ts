import { orderKind, type Order } from '../state/orders.ts'
import { later } from '../state/later.ts'
import type { Kind } from './kind.ts'

export const hotelStatus = {
  inReview: '2',
  booked: '3',
  confirmed: '5',
  full: '6',
  refunding: '8',
  refunded: '10',
  cancelled: '14',
} as const

/** What a hotel takes to confirm a room. */
const HOTEL_MS = 4000

const isPartlyRefunded = ({ refundType }: Order): boolean => refundType === 'partRefund'

const isUnpaid = ({ orderStatus, payStatus, personPayAmount }: Order): boolean =>
  orderStatus === hotelStatus.booked && payStatus === '0' && Number(personPayAmount) > 0

/** The hotel confirms it, unless its guest has a part to pay first. */
export function askHotel(platform: Parameters<typeof later>[0], order: Order): void {
  order.orderStatus = hotelStatus.booked
  later(platform, HOTEL_MS, () => {
    if (order.orderStatus === hotelStatus.booked && !isUnpaid(order))
      order.orderStatus = hotelStatus.confirmed
  })
}

export const hotel: Kind = {
  typeId: orderKind.hotel,
  names: { O: '酒店订单', G: '酒店订单', T: '酒店退订' },
  billType: () => '10002',
  ordinary: {
    orderStatus: hotelStatus.confirmed,
    hotelId: '6001',
    hotelName: '江畔酒店（会展中心店）',
    address: '滨江大道128号',
    source: '1',
    hotelRoomType: 0,
    roomName: '标准大床房',
    breakfastDesc: '含双早',
    liveCount: 2,
    totalAmount: 980,
  },
  isUnpaid,
  hasEnded: (order) =>
    [hotelStatus.full, hotelStatus.cancelled].includes(order.orderStatus as never) ||
    (order.orderStatus === hotelStatus.refunded && !isPartlyRefunded(order)),
  isTrip: (order) =>
    order.orderStatus === hotelStatus.confirmed ||
    (order.orderStatus === hotelStatus.refunded && isPartlyRefunded(order)),
  title: ({ hotelName }) => String(hotelName ?? ''),
  conclude(platform, order, isAgreed) {
    if (isAgreed) askHotel(platform, order)
    else order.orderStatus = hotelStatus.cancelled
  },
  canBeCancelled: (order) => order.orderStatus === hotelStatus.inReview || isUnpaid(order),
  cancel: (_, order) => void Object.assign(order, { orderStatus: hotelStatus.cancelled }),
  startOf: ({ startDate }) => `${startDate.slice(0, 10)} 24:00`,
  closedBecause: '已过入住日期，该订单已自动关闭',
}
