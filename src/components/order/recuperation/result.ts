/*
 * Describes a stay for recuperation to the page of results with the hotel's view and words, but
 * without `read`.
 */
import BookedStay from '../hotel/booked-stay.vue'
import type { ShownStay } from '../hotel/result'
import type { ResultKind } from '../result/kinds'

export const recuperationResult: ResultKind<ShownStay> = {
  view: BookedStay,
  list: '/src/pages/package-recuperation/recuperation-order-list/recuperation-order-list',
  stillBooked: 'flight_apply_refund.tipsMessage.existOtherSimilarHotelOrderTips',
  feeTip: 'toPrivate.orderResultTipHotel',
}
