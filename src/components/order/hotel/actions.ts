import { roomTypes } from '@/utils/hotel/room-types'
import { sysConfigTravel } from '@env/index'
import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { Action } from '@/components/form/action'
import { openPayment } from '@/components/payment/open'
import { getLan } from '@/locales'
import { isShowOptOrderBtn } from '@/utils/common-buession'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import { cancelOrder, confirmCancel } from '../cancel'
import { actionsOf, type OrderRule } from '../order-actions'
import { isPrivate } from '../paid-by'
import type { OrderViewer } from '../viewer'
import { openHotelOrder, tellStayChanged } from './open'
import { findHotelOrder } from './read'
import { bookAgain, extendStay } from './rebook'
import { isRefundable, openRefund } from './refund'
import { openReview } from './review'
import { hotelStatus, isByNights, isIn, isOver, isOwnPartOpen, stayDataOf, type HotelOrder } from './stay'

/** What can be done with a stay that was booked: the same on its card, on its page and on the card of the trip. */

/** Only a room by the night is kept for longer, and only from inside. */
function canBeExtended(order: HotelOrder): boolean {
  const { hotelRoomType, startDate = '', endDate = '' } = order
  const today = getNowFormatDate()
  const isNow = startDate.slice(0, 10) <= today && today <= endDate.slice(0, 10)
  return isIn(order, hotelStatus.confirmed) && !codeIs(hotelRoomType, roomTypes.hour, roomTypes.long) && isNow
}

function canBeRepeated(order: HotelOrder, { from }: OrderViewer): boolean {
  const { confirmed, left, refunded, cancelled } = hotelStatus
  // Lists may say only among what was booked from whom the room is.
  if (isNullOrUndefined(order.source ?? stayDataOf(order).source)) return false
  if (from === 'schedule')
    return sysConfigTravel.repeatsStaysFromTrips && (!isPrivate(order) || !isIn(order, hotelStatus.inReview))
  return !isPrivate(order) && isIn(order, confirmed, left, refunded, cancelled)
}

const cancelling = (id: Id, call: (order: { id: Id }) => Promise<unknown>) => ({
  question: getLan('hotel_order_button.cancelOrderTips'),
  call,
  async isCancelled() {
    const order = await findHotelOrder(id)
    return !!order && isIn(order, hotelStatus.cancelled)
  },
  tell: tellStayChanged,
})

const rules: OrderRule<HotelOrder>[] = [
  {
    text: 'hotel_order_button.cancelBtn',
    // Once its traveller pays it, the company's approvers no longer decide.
    isOffered: (order, { userId }) =>
      isIn(order, hotelStatus.inReview) &&
      codeIs(order.aprvStatus, 2) &&
      !codeIs(order.corpPersonType, 1) &&
      looseEqual(order.userId, userId),
    run: ({ id }) => cancelOrder(id, cancelling(id, write.callCancelOrder)),
  },
  {
    text: 'hotel_order_button.checkRefundOrderBtn',
    isReading: true,
    isOffered: (order) =>
      isIn(order, hotelStatus.refunded) && !isNullOrUndefined(order.refundOrderId) && !isPrivate(order),
    run: ({ refundOrderId, toPrivateBillType }, { archiveYear }) =>
      openHotelOrder({ id: refundOrderId!, orderType: 'T', toPrivateBillType }, archiveYear),
  },
  {
    text: 'hotel_order_button.hotelEvaluateBtn',
    isOffered: (order) => order.isShowEvaluate === 'showEvaluate' && !isPrivate(order),
    run: (order) => openReview(order, 'add'),
  },
  {
    text: 'hotel_order_button.hotelFinishEvaluateBtn',
    isReading: true,
    isOffered: (order) => order.isShowEvaluate === 'finishEvaluate' && !isPrivate(order),
    run: (order) => openReview(order, 'view'),
  },
  {
    text: 'hotel_order_button.bookAgainBtn',
    tripText: 'trips.btnContent.onceOrder',
    isOffered: (order, viewer) => canBeRepeated(order, viewer) && !canBeExtended(order),
    run: (order) => bookAgain(order),
  },
  {
    text: 'hotel_order_button.continueStay',
    tripText: 'trips.btnContent.continueStay',
    isOffered: (order, { from }) => canBeExtended(order) && (from === 'schedule' || !isPrivate(order)),
    run: extendStay,
  },
  {
    text: 'hotel_order_button.refundOrderBtn',
    tripText: 'trips.btnContent.refund',
    isOffered: isRefundable,
    run: (order, { from = 'hotelList' }) => openRefund(order, from),
  },
  {
    text: 'hotel_order_button.cancelBtn',
    isOffered: isOwnPartOpen,
    run: ({ id }) => confirmCancel(id, cancelling(id, write.cancelOrderBillPerson)),
  },
  {
    text: 'hotel_order_button.selfPayBtn',
    isStrong: true,
    isOffered: isOwnPartOpen,
    run: (order) => openPayment(order.id, isPrivate(order) ? 'personalHotel' : 'hotel'),
  },
]

/**
 * What was given back, or hasn't been slept yet, is no cost that somebody could confirm. Of a stay that went back by nights,
 * the others were slept.
 */
export const isToConfirm = (order: HotelOrder): boolean =>
  order.orderType !== 'T' &&
  !isPrivate(order) &&
  (isIn(order, hotelStatus.confirmed, hotelStatus.left) ||
    (isIn(order, hotelStatus.refunded) && isByNights(order))) &&
  isOver(order)

/** Who neither stays there nor has booked it does nothing with it. */
export function hotelActions(order: HotelOrder, viewer: OrderViewer): Action[] {
  if (order.orderType === 'T' || !isShowOptOrderBtn(viewer, order.replaceUserId, order.userId)) return []
  return actionsOf(order, viewer, { rules, isToConfirm, find: findHotelOrder })
}
