/*
 * Tells the shared ordering flow how a hotel order is checked, approved, sent and found again. The
 * functions it returns share one form and pass the booking along as a record, copying it where
 * they change it. What `admit` notes on the form is used again by `arrival`, so it has to run
 * first.
 */
import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelBooking, HotelOrderCreate } from '@/api/records/hotel-booking'
import { engineModel } from '@/components/booking/charge/approval'
import { chargeTrace } from '@/components/booking/charge/record'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import { readAllStays, stayBooked } from '@/components/hotel/ordering/arrival'
import { withHotline } from '@/components/hotel/ordering/refusal'
import { nightsToPay } from '@/components/hotel/ordering/room-order'
import { leaveForNewPrices, objectionToPrice } from '@/components/hotel/ordering/room-price'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { accMul } from '@/utils/money'
import { rowsBefore } from '@/utils/sending-once'
import { isApprovedAlways, needsWord, standardOf, type HotelOrderForm } from './order-form'

export function hotelBooking(form: HotelOrderForm): OrderKind<HotelBooking, Id> {
  return {
    billType: billTypeTravel.hotel,
    list: '/src/pages/package-hotel/hotel-order-list/order-list/order-list',

    /** Rooms change their price by the minute. */
    async admit(booking) {
      const [orders, objection] = await Promise.all([
        rowsBefore(() => readAllStays(0)),
        objectionToPrice(booking),
      ])
      // The orders that existed before sending are noted, so that `arrival` can tell a new one
      // from them. The list may be undefined if it couldn't be had.
      form.knownOrders = orders?.map(({ id }) => id)
      if (objection === undefined) return booking
      // Nobody waits for this; returning undefined is what keeps the booking from being admitted.
      void leaveForNewPrices(objection)
      return undefined
    },

    needsApproval: () => needsWord(form),

    // Inside, `engineModel` is the imported function, as a method's name isn't in scope in its own
    // body. The limit covers the whole stay: 500 a night for two nights gives 1000, and no
    // standard gives 0.
    engineModel: ({ orderCreate }) => ({
      ...engineModel(form, {
        ...orderCreate,
        totalAmount: orderCreate.actTotalAmount ?? 0,
        orderType: 'O',
        billType: billTypeTravel.hotel,
        people: orderCreate.passengerList ?? [],
        isAlways: isApprovedAlways(form),
      }),
      hotelAmountLimt: accMul(standardOf(form) ?? 0, nightsToPay(form)),
      chaibiaoDiscount: orderCreate.chaibiaoDiscount,
      overproofReason: orderCreate.overproofReason,
    }),

    bill: { of: ({ orderCreate }) => orderCreate, into: withBill },

    async send(booking) {
      const pictureData = form.attachmentData.map(({ base64Content }) => base64Content ?? '')
      // Pictures and the blank `isCostShare` go into a copy for the request. `booking` keeps its
      // own values, which `arrival` reads afterwards. Without pictures the field is left out.
      const orderCreate = {
        ...booking.orderCreate,
        isCostShare: '',
        ...(pictureData.length && { pictureData }),
      }
      return (await write.submitOrderBatch({ ...booking, orderCreate }))!
    },

    tellRefusal: (reason) => modal.showAlert(getLan('tips'), withHotline(reason)),

    arrival: (booking) =>
      stayBooked(booking, {
        corpPayType: 0,
        known: form.knownOrders,
        details: { ...chargeTrace(booking.orderCreate), remark: form.remark },
      }),
  }
}

/** What the engine is told stands beside the order, who approves in the platform's own flow within it. */
function withBill(booking: HotelBooking, bill: object): HotelBooking {
  // The engine's fields are taken out here, so that `orderCreate` doesn't carry them a second
  // time.
  const { kvxToken, processDefName, nextTaskAssignments, opinion, bizDataModel, ...orderCreate } =
    bill as HotelOrderCreate & Omit<HotelBooking, 'hotelOrderData' | 'orderCreate' | 'orderCreateDetails'>
  return {
    ...booking,
    orderCreate,
    // Some engines name no process, and know it by themselves.
    ...(nextTaskAssignments !== undefined && {
      kvxToken,
      processDefName,
      nextTaskAssignments,
      opinion,
      bizDataModel,
    }),
  }
}
