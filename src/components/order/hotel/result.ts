import type { Id } from '@/api/records/common'
import type { ResultKind } from '../result/kinds'
import BookedStay from './booked-stay.vue'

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
}
