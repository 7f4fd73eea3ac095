/*
 * Builds the record of a privately paid room and tells the shared ordering flow how to send it,
 * answer a refusal and find a booking whose answer was lost. The flow passes back the booking it
 * holds, but a refusal is judged on one built anew from the form.
 */
import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelBooking } from '@/api/records/hotel-booking'
import { paidPrivately, type OrderKind } from '@/components/booking/ordering/use-ordering'
import { stayBooked } from '@/components/hotel/ordering/arrival'
import { withHotline } from '@/components/hotel/ordering/refusal'
import { priceOfRoom, roomToRecord, type RoomOrder } from '@/components/hotel/ordering/room-order'
import { leaveForNewPrices, objectionToPrice } from '@/components/hotel/ordering/room-price'
import { payKinds } from '@/components/payment/kinds'
import { getLan } from '@/locales'
import { modal, withLoading } from '@/utils/ModalsManager'

/** Its guest pays it all: no application, no cost centre and no approver has a part in it. */
export function toBooking(order: RoomOrder): HotelBooking {
  // The company's share is 0 and the guest's the whole price.
  const room = roomToRecord(order, { comPayAmount: 0, personPayAmount: priceOfRoom(order) })
  // `room.orderCreate` is spread first, so the fixed values after it win over what `roomToRecord`
  // has set.
  return {
    ...room,
    orderCreate: {
      ...room.orderCreate,
      corpPayType: 1,
      isEmergency: 0,
      overApprovalFlg: 0,
      overproofReason: '',
      remark: '',
      chaibiaoDiscount: 0,
      passengerList: order.travelApplyUsers,
      billCostCenters: [],
    },
    orderCreateDetails: {},
  }
}

export const privateBooking = (form: RoomOrder): OrderKind<HotelBooking, Id> => ({
  ...paidPrivately,
  list: payKinds.personalHotel.list,
  send: async (booking) => (await write.submitPrivateOrderBatch(booking))!,
  /** A room whose price has changed, or that is gone, is chosen anew. */
  async tellRefusal(reason) {
    // A price check that fails counts as no objection, so the guest still gets the original
    // reason.
    const objection = await withLoading(objectionToPrice(toBooking(form))).catch(() => undefined)
    if (objection !== undefined) void leaveForNewPrices(objection)
    else await modal.showAlert(getLan('tips'), withHotline(reason))
  },
  arrival: (booking) => stayBooked(booking, { corpPayType: 1 }),
})
