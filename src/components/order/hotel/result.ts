/*
 * Supplies the hotel part of a booking's result: the view, the list to go on to, the text keys,
 * and a read that loads an order by its id. The loaded order is cut to a ShownStay for display,
 * and its flags are worked out beside it.
 */
import type { HotelOrder } from '@/api/records/hotel-order'
import { codeIs } from '@/api/result'
import { existing } from '@/api/refusal'
import { isPrivate } from '../paid-by'
import type { ResultKind } from '../result/kinds'
import BookedStay from './booked-stay.vue'
import { findHotelOrder } from './read'
import { shownStay } from './shown'
import { isInReview } from './stay'

type FieldOfStay =
  | 'hotelId'
  | 'hotelName'
  | 'address'
  | 'aCityName'
  | 'baiduLat'
  | 'baiduLon'
  | 'roomName'
  | 'breakfastDesc'
  | 'startDate'
  | 'endDate'
  | 'startTime'
  | 'endTime'
  | 'liveCount'
  | 'hotelRoomType'
  | 'hourRoomStartTime'
  | 'hourRoomEndTime'
  | 'isChummage'

/** What pages show of a stay, before and after it was booked. */
export interface ShownStay extends Pick<HotelOrder, FieldOfStay> {
  /**
   * These three aren't among the picked order fields: shownStay takes them from the booking data,
   * then spreads the order over them.
   */
  bedType?: string
  /** Markup. */
  cancelRule?: string
  hotelPhone?: string
}

export const hotelResult: ResultKind<ShownStay> = {
  view: BookedStay,
  list: '/src/pages/package-hotel/hotel-order-list/order-list/order-list',
  stillBooked: 'flight_apply_refund.tipsMessage.existOtherSimilarHotelOrderTips',
  feeTip: 'toPrivate.orderResultTipHotel',
  async read(id) {
    // The flags need the whole order, since ShownStay's type has neither its payment nor its
    // review status.
    const order = existing(await findHotelOrder(id))
    return {
      order: shownStay(order),
      isPaid: codeIs(order.payStatus, 1),
      isPrivate: isPrivate(order),
      isInReview: isInReview(order),
    }
  },
}
