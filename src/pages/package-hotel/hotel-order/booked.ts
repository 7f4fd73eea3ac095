import type { Id } from '@/api/records/common'
import { stayOfBooking } from '@/components/hotel/ordering/room-order'
import { tellStayChanged } from '@/components/order/hotel/open'
import { bookedTip, orderedTip, peopleOf } from '@/components/order/result/approval-tip'
import { showResult } from '@/components/order/result/outcome'
import { payNewOrder } from '@/components/payment/pay-new-order'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { inYuan } from '@/utils/money'
import {
  isApprovedAlways,
  isPaidAtOnce,
  needsWordForCity,
  ownPartOf,
  type HotelOrderForm,
} from './order-form'
import { toBooking } from './record'

/** Of such a product nobody has to approve anything. */
const PAID_WHEN_BOOKED = 'IPAY'
const SEARCH = '/src/pages/package-hotel/book-hotel/book-hotel'

export async function showBooked(id: Id, form: HotelOrderForm): Promise<void> {
  tellStayChanged()
  // The hotel keeps the room only for as long as its guest may take to pay.
  const isAgreed = isPaidAtOnce(form) && !needsWordForCity(form)
  if (isAgreed && ownPartOf(form) > 0) return payNewOrder(id, 'hotel', SEARCH)
  modal.showToast(getLan('orderSuccess'))
  const booking = toBooking(form)
  const { hotelOrderData: stay, orderCreate: order } = booking
  const { overproofReason, isDifferentCity = 0, billCostCenters: costCenters = [], isCostShare } = order
  const reason = overproofReason || stay.emergencyResaon
  const people = peopleOf(order.passengerList)
  const facts = {
    billType: billTypeTravel.hotel,
    reason,
    isDifferentCity,
    isAlways: isApprovedAlways(form),
    people,
    costCenters,
    isCostShare,
    cid: order.cid!,
  }
  // Unpaid, the room would be lost without a word.
  const ownPart = ownPartOf(form)
  const toPay = ownPart ? `您个人需支付${inYuan(ownPart)}，请在订单中及时支付，逾期未付订单将自动取消。` : ''
  await showResult(
    {
      type: 'hotel',
      id,
      done: 'booked',
      order: stayOfBooking(booking),
      tip: async () =>
        (stay.productType === PAID_WHEN_BOOKED ? bookedTip() : await orderedTip(facts)) + toPay,
    },
    SEARCH,
  )
}
