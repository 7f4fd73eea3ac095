import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { isPrivate } from '../paid-by'
import type { ResultKind } from '../result/kinds'
import BookedStay from './booked-stay.vue'
import { isOwnPartOpen } from './stay'

export interface ShownStay {
  hotelName?: string
  roomName?: string
  breakfastDesc?: string
  /** yyyy-MM-dd, like `endDate`. */
  startDate?: string
  endDate?: string
  /** Nights. */
  liveCount?: Id
  cancelRule?: string
  hotelPhone?: string
  /** Where the map finds the house, and the search that led there. */
  place?: { latitude?: Id; longitude?: Id }
  filter?: object
}

export const hotelResult: ResultKind<ShownStay> = {
  view: BookedStay,
  list: '/src/pages/package-hotel/hotel-order-list/order-list/order-list',
  stillBooked: 'flight_apply_refund.tipsMessage.existOtherSimilarHotelOrderTips',
  feeTip: 'toPrivate.orderResultTipHotel',
  isTipLinked: true,
  async read(id) {
    const order = (await read.queryOrderDetails({ id })) as HotelOrder | null
    // An empty answer is no order.
    if (!order?.id) throw order
    const { hotelName, roomName, breakfastDesc, startDate, endDate, liveCount, phone } = order
    const place = { latitude: order.baiduLat, longitude: order.baiduLon }
    return {
      order: { hotelName, roomName, breakfastDesc, startDate, endDate, liveCount, hotelPhone: phone, place },
      isPaid: !isOwnPartOpen(order),
      isPrivate: isPrivate(order),
    }
  },
}
