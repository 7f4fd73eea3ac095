import type { TravelApply } from '@/api/records/application'
import type { BookedGuest, HotelBooking, HotelStayData } from '@/api/records/hotel-booking'
import type { CostAttribution } from '@/api/records/common'
import { hasOwnData } from '@/components/booking/charge/charged-form'
import { chargeToRecord } from '@/components/booking/charge/record'
import { itemsToRecord } from '@/components/application/travel-items'
import { roomTypes } from '@/components/hotel/rooms/room-types'
import { getLan } from '@/locales'
import { priceOfRoom, roomToRecord } from '@/components/hotel/ordering/room-order'
import { loginContext } from '@/session'
import { accSub } from '@/utils/money'
import { isLongStay, ownPartOf, reasonOf, sharedRooms, standardOf, type HotelOrderForm } from './order-form'

/** What is sent to each check and to book. The amounts are those of one room, however many are booked. */
export function toBooking(form: HotelOrderForm): HotelBooking {
  const { entry, settings } = form
  const { hotelRoom, filterParams: search } = entry
  const { userId, rankId } = loginContext()

  const personPayAmount = ownPartOf(form)
  const shares = { personPayAmount, comPayAmount: accSub(priceOfRoom(form), personPayAmount) }
  const room = roomToRecord(form, shares)
  const items = attributionOf(form)
  const charge = chargeToRecord(form)
  const { checkiner, isHotelBook } = search
  const payer = isHotelBook ? { userId: checkiner?.userId, rankId: checkiner?.rankId } : { userId, rankId }

  return {
    hotelOrderData: {
      ...items,
      ...room.hotelOrderData,
      isCostShare: charge.isCostShare,
      ...(isLongStay(form) && { hotelRoomType: roomTypes.long }),
      ...hoursOf(form),
      isFullyIncluded: form.isInSeason ? 1 : 0,
      cityControlOption: settings.cityControl,
      isChummage: sharedRooms(entry).length ? 1 : 0,
      ...(charge.isEmergency && { emergencyResaon: reasonOf(form, 'emergencyReason') }),
    },
    orderCreate: {
      ...charge,
      ...room.orderCreate,
      ishareCostCenter: charge.isCostShare,
      costItemID: items.costItemID,
      overproofReason: reasonOf(form, 'overReason'),
      chaibiaoDiscount: standardOf(form) ?? 0,
      remark: form.remark,
      alipayType: getLan('companyPay'),
      passengerList: form.travelApplyUsers.map((guest): BookedGuest => ({
        ...guest,
        isOver: !!hotelRoom.isOverStandar,
        isDifferentCity: form.cityLimit,
      })),
      corpPayType: 0,
      replaceUserId: payer.userId,
      replaceRankId: payer.rankId,
      overApprovalFlg: form.knowsCheaper ? 1 : 0,
    },
    orderCreateDetails: items,
  }
}

function hoursOf({ entry, hours }: HotelOrderForm): Pick<HotelStayData, 'hourlyRoomDetail'> {
  const [startTime, endTime] = hours.split('-')
  return entry.isHourRoom && startTime && endTime ? { hourlyRoomDetail: { startTime, endTime } } : {}
}

const attributes = [
  'taskName',
  'taskNumber',
  'businessSubcateName',
  'businessSubcateCode',
  'costBelongName',
  'costBelongCode',
  'costOrgName',
  'costOrgCode',
  'expTypeName',
  'expTypeCode',
  'famProjectName',
  'famProjectNumber',
  'expenditureType',
  'wbsId',
  'wbsName',
  'subItemId',
  'subItemName',
  'equipmentUnitId',
  'equipmentUnitName',
  'profitCenterId',
  'profitCenterName',
  'costItemID',
] as const satisfies (keyof CostAttribution | 'costItemID')[]

/** To what the stay is booked: as the application says, or the form where there is none. */
function attributionOf(form: HotelOrderForm) {
  const said: Partial<TravelApply> = hasOwnData(form) ? itemsToRecord(form) : (form.application ?? {})
  return Object.fromEntries(attributes.map((name) => [name, said[name as keyof TravelApply]])) as Partial<
    Record<(typeof attributes)[number], string>
  >
}
