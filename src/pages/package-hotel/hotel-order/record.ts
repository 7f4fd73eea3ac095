import type { TravelApply } from '@/api/records/application'
import type { BookedGuest, HotelBooking, HotelStayData } from '@/api/records/hotel-booking'
import type { CostAttribution } from '@/api/records/common'
import { hasOwnData } from '@/components/booking/charge/charged-form'
import { chargeToRecord } from '@/components/booking/charge/record'
import { itemsToRecord } from '@/components/application/travel-items'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { accSub, totalOf } from '@/utils/money'
import {
  isLongStay,
  nightsOf,
  ownPartOf,
  priceOfRoom,
  reasonOf,
  sharedRooms,
  standardOf,
  type HotelOrderForm,
} from './order-form'

const roomKind = { night: 0, hour: 1, long: 3 }

/** What is sent to each check and to book. The amounts are those of one room, however many are booked. */
export function toBooking(form: HotelOrderForm): HotelBooking {
  const { entry, userInfo, settings } = form
  const { hotelRoom, hotelDetail: hotel, filterParams: search } = entry
  const { room, product } = hotelRoom
  const { loginOrgId: cid, loginOrgName: cname, userId, rankId } = loginContext()

  const total = priceOfRoom(form)
  const personPayAmount = ownPartOf(form)
  const amounts = {
    actTotalAmount: total,
    comPayAmount: accSub(total, personPayAmount),
    personPayAmount,
  }
  const items = attributionOf(form)
  const charge = chargeToRecord(form)
  const { checkiner, isHotelBook } = search
  const payer = isHotelBook ? { userId: checkiner?.userId, rankId: checkiner?.rankId } : { userId, rankId }

  return {
    hotelOrderData: {
      ...items,
      ...amounts,
      cid,
      cname,
      productId: product.productId,
      roomTypeId: product.roomTypeId,
      productType: product.productType,
      sellChannels: product.sellChannels,
      breakfastDesc: product.breakfastDesc,
      supportSpecialInvoice: product.supportSpecialInvoice ?? false,
      checkinDate: search.checkinDate,
      checkoutDate: search.checkoutDate,
      roomCount: 1,
      arrivalEarlyTime: '19:30',
      arrivalLateTime: '20:30',
      totalAmount: total,
      originPrice: total,
      hotelId: hotel.hotelId,
      hotelName: hotel.hotelName,
      source: hotel.source,
      roomName: room.roomName,
      bedType: room.bedType,
      supplierCode: room.supplierCode,
      rateplanCode: room.rateplanCode,
      contactName: userInfo?.userCnName,
      contactPhone: userInfo?.mobilePhone,
      contactEmail: userInfo?.email,
      checkiners: onlyGuest(form),
      cancelRule: product.cancelRule ?? room.cancelRule,
      canCancel: product.cancelType ?? room.cancelType,
      feeRate: totalOf(product.dailyPrices.map(({ feeRate }) => ({ name: '', each: feeRate }))),
      hotelPhone: hotelRoom.hotelPhone,
      isCostShare: charge.isCostShare,
      picture: hotel.picture ?? '',
      hotelRoomType: isLongStay(form) ? roomKind.long : entry.isHourRoom ? roomKind.hour : roomKind.night,
      ...hoursOf(form),
      isFullyIncluded: form.isInSeason ? 1 : 0,
      cityControlOption: settings.cityControl,
      checkinTime: timeIn(hotel.firstCheckInDesc),
      checkoutTime: timeIn(hotel.lastCheckOutDesc),
      isChummage: sharedRooms(entry).length ? 1 : 0,
      ...(charge.isEmergency && { emergencyResaon: reasonOf(form, 'emergencyReason') }),
    },
    orderCreate: {
      ...charge,
      ...amounts,
      ishareCostCenter: charge.isCostShare,
      costItemID: items.costItemID,
      cid,
      userId,
      typeId: 1,
      liveCount: nightsOf(form),
      overproofReason: reasonOf(form, 'overReason'),
      chaibiaoDiscount: standardOf(form) ?? 0,
      hotelName: hotel.hotelName,
      source: hotel.source,
      stars: hotel.stars,
      address: hotel.address,
      phone: hotel.phone,
      baiduLon: hotel.longitude,
      baiduLat: hotel.latitude,
      sellChannels: product.sellChannels,
      servicesFee: product.serviceFee,
      roomName: room.roomName,
      aCityName: search.cityName,
      aCityId: search.cityId ?? hotel.cityRealId,
      remark: form.remark,
      alipayType: getLan('companyPay'),
      passengerList: form.travelApplyUsers.map((guest): BookedGuest => ({
        ...guest,
        isOver: !!hotelRoom.isOverStandar,
        isDifferentCity: form.cityLimit,
      })),
      originalPrice: total,
      auditUserList: [],
      corpPayType: 0,
      replaceUserId: payer.userId,
      replaceRankId: payer.rankId,
      overApprovalFlg: form.knowsCheaper ? 1 : 0,
    },
    orderCreateDetails: items,
  }
}

/** Of several guests each gets an order, and the platform says who sleeps there. */
const onlyGuest = ({ travelApplyUsers }: HotelOrderForm): HotelStayData['checkiners'] =>
  travelApplyUsers.length === 1
    ? travelApplyUsers.map(({ userId, userCnName, mobilePhone, idNumber, creditFraction }) => ({
        checkinerName: userCnName,
        checkinerPhone: mobilePhone,
        idNumber,
        id: userId,
        creditFraction,
      }))
    : []

function hoursOf({ entry, hours }: HotelOrderForm): Pick<HotelStayData, 'hourlyRoomDetail'> {
  const [startTime, endTime] = hours.split('-')
  return entry.isHourRoom && startTime && endTime ? { hourlyRoomDetail: { startTime, endTime } } : {}
}

/** "14:00后" and the like: the last time that it names. */
const timeIn = (text = ''): string => text.match(/\d{1,2}:\d{2}/g)?.at(-1) ?? ''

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
