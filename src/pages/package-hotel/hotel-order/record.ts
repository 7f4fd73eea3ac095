/*
 * Turns the form into the booking that is sent, without changing the form. toBooking joins the
 * records of charge and room, then adds what only this order knows: hours, season, reasons and
 * guests. The check beforehand and the stay shown later are both built from it, so a change here
 * reaches them too.
 */
import type { BookedGuest, HotelAttribution, HotelBooking, HotelStayData } from '@/api/records/hotel-booking'
import { chargeToRecord, payerText } from '@/components/booking/charge/record'
import { roomTypes } from '@/utils/hotel/room-types'
import { priceOfRoom, roomToRecord } from '@/components/hotel/ordering/room-order'
import { accSub } from '@/utils/money'
import {
  isAbove,
  isLongStay,
  ownPartOf,
  reasonOf,
  sharedRooms,
  standardOf,
  type HotelOrderForm,
} from './order-form'

/** What is sent to each check and to book. The amounts are those of one room, however many are booked. */
export function toBooking(form: HotelOrderForm): HotelBooking {
  const { entry, settings } = form
  // A room of 1000 for two nights with a standard of 400 a night: the limit is 800, the guest
  // bears 200 and the company 800. Where the guest doesn't pay the difference, his part is 0 and
  // the company bears it all.
  const personPayAmount = ownPartOf(form)
  const shares = { personPayAmount, comPayAmount: accSub(priceOfRoom(form), personPayAmount) }
  const room = roomToRecord(form, shares)
  const { orderCreateDetails, reimburseType: _type, ...charge } = chargeToRecord(form)

  // Order matters in the spreads: the room's fields replace those of the charge with the same
  // name. costItemID is put back into orderCreate after withoutSpecialAccounts has taken it out.
  return {
    hotelOrderData: {
      ...withoutSpecialAccounts(orderCreateDetails),
      ...room.hotelOrderData,
      isCostShare: charge.isCostShare,
      ...(isLongStay(form) && { hotelRoomType: roomTypes.long }),
      ...hoursOf(form),
      isFullyIncluded: form.season?.data === 'hot' ? 1 : 0,
      cityControlOption: settings.cityControl,
      isChummage: sharedRooms(entry).length ? 1 : 0,
      ...(charge.isEmergency && { emergencyResaon: reasonOf(form, 'emergencyReason') }),
    },
    orderCreate: {
      ...withoutSpecialAccounts(charge),
      costItemID: charge.costItemID,
      ...room.orderCreate,
      ishareCostCenter: charge.isCostShare,
      overproofReason: reasonOf(form, 'overReason'),
      chaibiaoDiscount: standardOf(form) ?? 0,
      remark: form.remark,
      alipayType: payerText.company,
      passengerList: form.travelApplyUsers.map((guest): BookedGuest => ({
        ...guest,
        isOver: isAbove(form, guest),
        isDifferentCity: form.cityLimit,
      })),
      corpPayType: 0,
      overApprovalFlg: form.knowsCheaper ? 1 : 0,
    },
    orderCreateDetails,
  }
}

/** These have their place among the order's details only. */
function withoutSpecialAccounts<Charge extends HotelAttribution>({
  costItemID: _item,
  profitCenterId: _center,
  profitCenterName: _centerName,
  equipmentUnitId: _unit,
  equipmentUnitName: _unitName,
  subItemId: _subItem,
  subItemName: _subItemName,
  ...charge
}: Charge) {
  // A copy without them; the object passed in keeps its accounts, so orderCreateDetails can still
  // be sent whole.
  return charge
}

function hoursOf({ entry, hours }: HotelOrderForm): Pick<HotelStayData, 'hourlyRoomDetail'> {
  // "10:00-14:00" gives "10:00" and "14:00". Before a range is chosen there is no second part, and
  // the field is left out.
  const [startTime, endTime] = hours.split('-')
  return entry.isHourRoom && startTime && endTime ? { hourlyRoomDetail: { startTime, endTime } } : {}
}
