/*
 * Turns a chosen room into the two records that a booking sends, one for the hotel and one for the
 * order, and into the stay that the order's pages show. The price comes from the product's daily
 * prices, and its split between company and traveller is handed in by the caller. roomToRecord
 * builds both records from one entry so that amounts, hotel and room agree in them; stayOfBooking
 * then picks from both without asking the platform again.
 */
import type { HotelBooking, HotelOrderEntry, HotelStayData } from '@/api/records/hotel-booking'
import type { HotelGuestWithStandard } from '@/api/records/hotel'
import type { User } from '@/api/records/people'
import type { Verdict } from '@/components/form/checks'
import type { ShownStay } from '@/components/order/hotel/result'
import { loginContext } from '@/session'
import { sumOf } from '@/utils/money'
import { isArrivalOver } from '../dates/stay'
import { roomTypes } from '@/utils/hotel/room-types'

/** A room on its way to its order, whoever pays for it. */
export interface RoomOrder {
  /**
   * Carries the room, its hotel and the search that led there; prices, dates and the traveller are
   * derived from it.
   */
  entry: HotelOrderEntry
  /**
   * Exactly one person here is written into the hotel's record; with none or several its list of
   * guests stays empty.
   */
  travelApplyUsers: HotelGuestWithStandard[]
  /** Whoever books. */
  userInfo?: User
}

/**
 * Price and nights depend on the entry alone, so they can be asked before anyone is chosen to
 * sleep there.
 */
type Entered = Pick<RoomOrder, 'entry'>

/** A room by the hour costs as much as its one night. */
export const nightsToPay = ({ entry }: Entered): number =>
  entry.isHourRoom ? 1 : entry.hotelRoom.product.dailyPrices.length

/**
 * Adds up the nights rather than multiplying the average: 300 and 360 make 660. A product without
 * daily prices has nothing to add.
 */
export const priceOfRoom = ({ entry }: Entered): number =>
  sumOf(entry.hotelRoom.product.dailyPrices.map(({ price }) => price))

/**
 * A missing check-in date is passed on as empty text, so the verdict on it is left to
 * isArrivalOver.
 */
export const isStayOver = ({ entry }: Entered): Verdict =>
  isArrivalOver({ checkinDate: entry.filterParams.checkinDate ?? '' })

/** What the hotel, and the order's own pages, are told. The amounts are those of one room, however many are booked. */
export function roomToRecord(
  order: RoomOrder,
  shares: { comPayAmount: number; personPayAmount: number },
): Pick<HotelBooking, 'hotelOrderData' | 'orderCreate'> {
  // userInfo may be missing; the contact's name, phone and email are then undefined, while the
  // order still belongs to the login.
  const { entry, userInfo } = order
  const { hotelRoom, hotelDetail: hotel, filterParams: search } = entry
  const { room, product } = hotelRoom
  const user = loginContext()
  const { loginOrgId: cid, loginOrgName: cname, userId } = user
  // The checkiner counts only when booking for someone else. If the flag is set without a
  // checkiner, both replace fields stay undefined.
  const traveller = search.isHotelBook ? search.checkiner : user
  const total = priceOfRoom(order)
  // Spread into both records, so they can't differ in the split. The caller's shares are taken as
  // they are, such as 0 and 300 for a room of 300.
  const amounts = { ...shares, actTotalAmount: total }

  // Rules of cancelling come from the product and fall back to the room where the product has
  // none. Times are cut out of the hotel's descriptions: "14:00后" gives 14:00, "14:00-18:00" gives
  // 18:00, and text without a time gives an empty string. A room by the hour is recorded with a
  // liveCount of 1, however its daily prices look.
  return {
    hotelOrderData: {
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
      checkiners: onlyGuest(order),
      cancelRule: product.cancelRule ?? room.cancelRule,
      canCancel: product.cancelType ?? room.cancelType,
      feeRate: sumOf(product.dailyPrices.map(({ feeRate }) => feeRate)),
      hotelPhone: hotelRoom.hotelPhone,
      picture: hotel.picture ?? '',
      hotelRoomType: entry.isHourRoom ? roomTypes.hour : roomTypes.night,
      checkinTime: timeIn(hotel.firstCheckInDesc),
      checkoutTime: timeIn(hotel.lastCheckOutDesc),
    },
    orderCreate: {
      ...amounts,
      cid,
      userId,
      replaceUserId: traveller?.userId,
      replaceRankId: traveller?.rankId,
      typeId: 1,
      liveCount: nightsToPay(order),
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
      originalPrice: total,
      auditUserList: [],
    },
  }
}

/** Of several guests each gets an order, and the platform says who sleeps there. */
const onlyGuest = ({ travelApplyUsers }: RoomOrder): HotelStayData['checkiners'] =>
  travelApplyUsers.length === 1
    ? travelApplyUsers.map(({ userId, userCnName, mobilePhone, idNumber, creditFraction }) => ({
        checkinerName: userCnName,
        checkinerPhone: mobilePhone,
        idNumber,
        id: userId,
        creditFraction,
      }))
    : []

/** "14:00后" and the like: the last time that it names. */
const timeIn = (text = ''): string => text.match(/\d{1,2}:\d{2}/g)?.at(-1) ?? ''

/** The stay as the pages of its order will show it. */
export function stayOfBooking({
  hotelOrderData: stay,
  orderCreate,
}: Pick<HotelBooking, 'hotelOrderData' | 'orderCreate'>): ShownStay {
  // Address, city, coordinates and nights stand only in the order's record, the rest is taken from
  // the hotel's. The hours of an hourly room and isChummage aren't set by roomToRecord; they stay
  // undefined unless whoever completes the booking adds them.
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
    liveCount: orderCreate.liveCount,
    hotelRoomType: stay.hotelRoomType,
    hourRoomStartTime: stay.hourlyRoomDetail?.startTime,
    hourRoomEndTime: stay.hourlyRoomDetail?.endTime,
    isChummage: stay.isChummage,
    cancelRule: stay.cancelRule,
    hotelPhone: stay.hotelPhone,
  }
}
