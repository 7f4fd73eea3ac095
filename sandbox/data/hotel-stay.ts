/*
 * Turns a sparse hotel order into a complete one, in place. It settles the city, the dates, the
 * hotel, the nightly prices and the total in that order, since each step needs the ones before.
 * Values in special win over derived ones, and some of them, such as the hotel and the total, also
 * steer what is derived. Without a hotel given, one is picked whose nights fit the standard.
 */
import { applicationsOf } from '../state/applications.ts'
import { dayAfter } from '../state/clock.ts'
import { ranks } from '../state/companies.ts'
import { findHotelCity, onBaidu, type HotelCity } from '../state/hotel-places.ts'
import { usualPricesOf, type Stay } from '../state/hotel-rooms.ts'
import { findHotel, hotelsIn, type Hotel } from '../state/hotels.ts'
import { findPerson, rankOf } from '../state/people.ts'
import type { Platform } from '../state/platform.ts'
import { hotelStandard } from '../state/standards.ts'
import type { HotelOrder } from '../rules/hotel-orders.ts'

/** This one has rooms, and prices, in every city. */
const ALWAYS_OPEN = 8

/** People stay where they may: in a hotel of the company's, within the standard of most. */
function usualHotel(platform: Platform, city: HotelCity, stay: Stay): Hotel {
  // The first hotel that passes wins, so the order of hotelsIn decides. One night above the
  // standard of the first rank rules a hotel out.
  const hotels = hotelsIn(platform, city)
  const isUsual = (hotel: Hotel): boolean =>
    !hotel.isFull &&
    !hotel.isPriceless &&
    hotel.vipHotel > 0 &&
    usualPricesOf(platform, hotel, stay).every(
      ({ date, price }) => price <= hotelStandard(ranks[0]!.id, city.code, date),
    )
  // This takes for granted that a city has at least nine hotels.
  return hotels.find(isUsual) ?? hotels[ALWAYS_OPEN]!
}

/** An added stay is one in a hotel of its city, as if it had been booked: its guest, its room, what each night costs. */
export function completeStay(platform: Platform, order: HotelOrder, special: Partial<HotelOrder>): void {
  // A city that can't be found becomes the one with code 310100.
  const city = findHotelCity(order.aCityId, order.aCityName) ?? findHotelCity('310100')!
  const [guest, booker] = [findPerson(platform, order.replaceUserId)!, findPerson(platform, order.userId)!]
  const checkinDate = order.startDate.slice(0, 10)
  const isHourRoom = order.hotelRoomType === 1
  // An hour room may end on the day it starts. Another stay needs a night: from 3 May to 3 May
  // becomes 3 May to 4 May.
  const hasEnd = isHourRoom || order.endDate.slice(0, 10) > checkinDate
  const checkoutDate = hasEnd ? order.endDate.slice(0, 10) : dayAfter(checkinDate)
  const stay = { checkinDate, checkoutDate, isHourRoom }
  const hotel = findHotel(platform, special.hotelId) ?? usualHotel(platform, city, stay)
  const usual = usualPricesOf(platform, hotel, stay)
  const totalAmount = special.totalAmount ?? usual.reduce((sum, { price }) => sum + price, 0)
  // A given total may be negative, so its sign is dropped: -900 over two nights is 450 a night.
  // Rounding can lose a little: 1000 over three nights gives 333 each.
  const price = Math.round(Math.abs(totalAmount) / usual.length)
  const { lng, lat } = onBaidu(hotel.point)
  const room = {
    roomName: special.roomName ?? '标准大床房',
    bedType: '大床',
    breakfastDesc: '双早',
    cancelType: '限时退订',
    source: hotel.source,
    sellChannels: hotel.sellChannels,
    hotelId: hotel.hotelId,
    hotelName: special.hotelName ?? hotel.hotelName,
  }
  // The standard is that of the guest's rank on the first night, whatever later nights allow.
  const standard = hotelStandard(
    rankOf(platform, order.replaceUserId, order.cid)?.id ?? '',
    city.code,
    checkinDate,
  )
  // Later sources win. The values are all worked out before order changes, so they read it as it
  // came in. The corrected endDate goes last, or an endDate in special without a night would undo
  // it. With a total of 900 and a personPayAmount of 100, the company pays 800.
  Object.assign(
    order,
    {
      ...room,
      orignalNum: order.orderNum,
      address: hotel.address,
      phone: hotel.phone,
      stars: hotel.star,
      baiduLon: lng,
      baiduLat: lat,
      aCityId: city.code,
      endDate: checkoutDate,
      startTime: '14:00',
      endTime: '12:00',
      liveCount: usual.length,
      totalAmount,
      originalPrice: totalAmount,
      comPayAmount: totalAmount - (special.personPayAmount ?? 0),
      personPayAmount: 0,
      payStatus: '1',
      dailyPrices: special.totalAmount === undefined ? usual : usual.map(({ date }) => ({ date, price })),
      chaibiaoDiscount: standard,
      userCnName: booker.userCnName,
      replaceRankId: rankOf(platform, order.replaceUserId, order.cid)?.id,
      reason: applicationsOf(platform).find(({ id }) => id === order.applyId)?.reason ?? '',
      orderCreateDetails: { hotelRoomType: order.hotelRoomType },
      orderData: JSON.stringify({
        ...room,
        cname: hotel.hotelName,
        hotelPhone: hotel.phone,
        roomTypeId: `${hotel.hotelId}01`,
        productId: `${hotel.hotelId}0102`,
        productType: 'PREPAY',
        hotelRoomType: order.hotelRoomType,
        checkinDate,
        checkoutDate,
        endDate: checkoutDate,
        cancelRule: '<p>入住前一天可免费退订，入住当天起收取首晚房费的一半。</p>',
        canCancel: '0',
        checkiners: [
          {
            id: guest.userId,
            checkinerName: guest.userCnName,
            checkinerPhone: guest.mobilePhone,
            idNumber: guest.idNumber,
          },
        ],
        bookedName: booker.userCnName,
        bookedPhone: booker.mobilePhone,
        contactName: booker.userCnName,
        contactPhone: booker.mobilePhone,
        contactEmail: booker.email,
      }),
    },
    special,
    hasEnd ? {} : { endDate: checkoutDate },
  )
}
