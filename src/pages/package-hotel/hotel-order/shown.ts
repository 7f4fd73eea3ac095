/*
 * Picks the fields of a stay out of the booking that would be sent, so that what is shown agrees
 * with what is ordered.
 */
import type { ShownStay } from '@/components/order/hotel/result'
import { nightsOf, type HotelOrderForm } from './order-form'
import { toBooking } from './record'

/** The stay as the pages of its order will show it. */
export function stayOfForm(form: HotelOrderForm): ShownStay {
  // The whole booking is built anew at each call and reflects the form at that moment.
  // hourlyRoomDetail exists only for a room by the hour with both times known, so otherwise its
  // start and end stay undefined.
  const { hotelOrderData: stay, orderCreate } = toBooking(form)
  return {
    hotelId: stay.hotelId,
    hotelName: stay.hotelName,
    address: orderCreate.address,
    aCityName: orderCreate.aCityName,
    baiduLat: orderCreate.baiduLat,
    baiduLon: orderCreate.baiduLon,
    roomName: stay.roomName,
    bedType: stay.bedType,
    breakfastDesc: stay.breakfastDesc,
    startDate: stay.checkinDate,
    endDate: stay.checkoutDate,
    startTime: stay.checkinTime,
    endTime: stay.checkoutTime,
    liveCount: nightsOf(form),
    hotelRoomType: stay.hotelRoomType,
    hourRoomStartTime: stay.hourlyRoomDetail?.startTime,
    hourRoomEndTime: stay.hourlyRoomDetail?.endTime,
    isChummage: stay.isChummage,
    cancelRule: stay.cancelRule,
    hotelPhone: stay.hotelPhone,
  }
}
