import type { Id } from '@/api/records/common'
import type { HotelBooking } from '@/api/records/hotel-booking'
import { stayOfBooking } from '@/components/hotel/ordering/room-order'
import { tellStayChanged } from '@/components/order/hotel/open'
import { findHotelOrder } from '@/components/order/hotel/read'
import { hotelStatus, isIn, isInReview } from '@/components/order/hotel/stay'
import { bookedTip, orderedTip, peopleOf, type ApprovalFacts } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import { payNewOrder } from '@/components/payment/pay-new-order'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { inYuan } from '@/utils/money'
import { isFreeToPay, needsWordForCity, roomCount, type HotelOrderForm } from './order-form'

/** Of such a product nobody has to approve anything. */
const PAID_WHEN_BOOKED = 'IPAY'
const SEARCH = '/src/pages/package-hotel/book-hotel/book-hotel'

/**
 * Where nobody names approvers, the order is sent at once. Some platforms have it approved all the same, others confirm it:
 * that of a single room tells, once it is more than submitted.
 */
async function tipFor(id: Id, facts: ApprovalFacts, form: HotelOrderForm): Promise<string> {
  const isSentAtOnce = !startsInEngine() && !form.settings.isAuditsetTypeControl && roomCount(form) === 1
  const order = isSentAtOnce ? await findHotelOrder(id).catch(() => undefined) : undefined
  const isConfirmed = order && !isInReview(order) && !isIn(order, hotelStatus.submitted)
  return isConfirmed ? bookedTip() : orderedTip(facts)
}

/** The booking counts as it was sent; the form may have been changed while its answer was lost. */
export async function showBooked(id: Id, booking: HotelBooking, form: HotelOrderForm): Promise<void> {
  tellStayChanged()
  const { hotelOrderData: stay, orderCreate: order } = booking
  const { overproofReason, isDifferentCity = 0, billCostCenters: costCenters = [], isCostShare } = order
  const ownPart = Number(order.personPayAmount) || 0
  const isPaidAtOnce = ownPart > 0 && isFreeToPay(form)
  // The hotel keeps the room only for as long as its guest may take to pay.
  if (isPaidAtOnce && !needsWordForCity({ ...form, cityLimit: Number(isDifferentCity) }))
    return payNewOrder(id, 'hotel', SEARCH)
  modal.showToast(getLan('orderSuccess'))
  const reason = overproofReason || stay.emergencyResaon
  const people = peopleOf(order.passengerList)
  const facts = {
    billType: billTypeTravel.hotel,
    reason,
    isDifferentCity,
    isAlways: !!form.areAllApproved?.data && !isPaidAtOnce,
    people,
    costCenters,
    isCostShare,
    cid: order.cid!,
  }
  // Unpaid, the room would be lost without a word.
  const toPay = ownPart ? `您个人需支付${inYuan(ownPart)}，请在订单中及时支付，逾期未付订单将自动取消。` : ''
  await showResult(
    {
      type: 'hotel',
      id,
      done: 'booked',
      order: stayOfBooking(booking),
      tip: async () => (stay.productType === PAID_WHEN_BOOKED ? bookedTip() : tipFor(id, facts, form)),
      toPay,
    },
    SEARCH,
  )
}
