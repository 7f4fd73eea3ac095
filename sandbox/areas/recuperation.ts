/*
 * Lets members look for recuperation houses, book a stay, list their stays and give them back.
 * Search and detail read the fixed list of houses, while bookings and refunds go through the
 * rules, which also supply the texts of refusals. A booking is checked and then created in
 * separate requests, as is a refund, and the second request repeats the check of the first.
 */
import { asks, envelope, needs, page, refused, resultEnvelope, type Area, type Member } from '../area.ts'
import { isColleague } from '../rules/applications.ts'
import { entitlementLeft } from '../rules/recuperation.ts'
import { findVisibleOrder } from '../rules/orders.ts'
import {
  bookStay,
  giveBack,
  offerFor,
  refundTerms,
  refusalOfRefund,
  stayRecord,
  staysFor,
  staysOf,
  type Booking,
  type StayOrder,
} from '../rules/recuperation-orders.ts'
import * as shapes from '../shapes/recuperation.ts'
import { findHotelCity, onBaidu, pointIn } from '../state/hotel-places.ts'
import { orderKind } from '../state/orders.ts'
import { findPerson } from '../state/people.ts'
import {
  DAILY_STANDARD,
  findHouse,
  houses,
  productsOf,
  provinces,
  specifications,
} from '../state/recuperation.ts'

interface Search {
  provinceId?: unknown
  keyword?: string
  days?: unknown
  pageIndex?: unknown
  pageSize?: unknown
}

/** Numbered from 1. */
function search({ provinceId, keyword = '', days, pageIndex, pageSize }: Search) {
  // The keyword is looked for in name and address joined together, and a missing one matches each
  // house of the province.
  const found = houses.filter(
    (house) =>
      house.provinceId === String(provinceId) && (house.hotelName + house.address).includes(keyword.trim()),
  )
  // A missing or zero pageSize becomes 15. Page 2 then starts at offset 15, and 31 houses found
  // make 3 pages.
  const size = Number(pageSize) || 15
  const from = (Number(pageIndex) - 1) * size
  return resultEnvelope({
    totalPage: Math.ceil(found.length / size),
    hotels: found.slice(from, from + size).map(({ hotelId, hotelName, cityName, source }) => ({
      hotelId,
      hotelName,
      cityName,
      source,
      days: Number(days) || 2,
      picture: pictureOf(hotelId, 0),
      desc: `位于${cityName}，环境清幽<br/>含三餐和中医理疗`,
      isSaleOut: 0,
    })),
  })
}
const pictureOf = (hotelId: string, at: number): string => `/travel/hotel/picture?id=${hotelId}&at=${at}`

const detail = asks(['hotelId', 'checkinDate', 'days'], ({ hotelId, days }) => {
  const house = findHouse(hotelId)
  if (!house) return resultEnvelope(null, 500, '酒店不存在')
  const images = ['外观', '外观(夜景)', '客房', '客房(浴室)', '餐厅'].map((imageName, at) => ({
    imageName,
    // A picture that got lost at the house.
    imageUrl: imageName === '客房(浴室)' ? '' : pictureOf(hotelId, at),
  }))
  // The house's cityCode must be known to findHotelCity, for the result is used unchecked. The
  // client gets the longitude as lon.
  const { lat, lng: lon } = onBaidu(pointIn(findHotelCity(house.cityCode)!, house.address))
  return resultEnvelope({
    ...house,
    lat,
    lon,
    description: `<p>${house.hotelName}提供住宿、餐饮和理疗。</p>`,
    images,
    recuperationStandard: DAILY_STANDARD,
    rooms: productsOf(house, Number(days)),
  })
})

/** All that was booked for some applications, or a part of the asker's own; the parts are numbered from 0. */
function listStays(
  { travelApplyNumList, bookedPhone, pageNum, pageSize }: Record<string, unknown>,
  member: Member,
): unknown {
  const record = (order: StayOrder) => stayRecord(member, order)
  // Application numbers take precedence over the phone and bring their stays back without paging.
  if (travelApplyNumList) return page(staysFor(member, travelApplyNumList as string[]).map(record))
  // Another person's phone gives an empty list, not a refusal.
  const isAskedFor = bookedPhone === member.user.mobilePhone
  const own = staysOf(member).filter(({ orderType }) => isAskedFor && orderType === 'O')
  // Parts become offsets here: pageNum 2 with the default size of 10 gives 20, and pageNum 0
  // starts at the beginning.
  const size = Number(pageSize) || 10
  return page(own.map(record), { pageNum: Number(pageNum) * size, pageSize: size })
}

const findStay = (member: Member, orderNum: unknown): StayOrder | undefined =>
  staysOf(member).find((order) => order.orderNum === String(orderNum))

/** Where, how long and how often people may recover at their company's expense. */
export const recuperation: Area = {
  members: {
    '/travel/cityManager/getProvinceList': asks(['cid'], () => envelope(JSON.stringify({ data: provinces }))),
    '/travel/car/getMemoDetail': asks(['optType'], ({ optType }) =>
      envelope(optType === '7' ? JSON.stringify(specifications) : null),
    ),
    '/travel/healingRecuperation/findHealingRecuperation': asks(
      ['cid', 'userId', 'year'],
      ({ userId, year }, { platform, company }: Member) => {
        // Somebody from outside the company gets an empty page. This also has to come before
        // findPerson, whose result is used unchecked below.
        if (!isColleague(platform, company.cid, userId)) return page([])
        const left = entitlementLeft(platform, company.cid, userId, year)
        return page([
          {
            userId,
            userName: findPerson(platform, userId)!.userCnName,
            unUseCount: left.count,
            unUseDay: left.days,
            outUnUseCount: left.outCount,
            outUnUseDay: left.outDays,
          },
        ])
      },
    ),

    '/travel/recuperation/getList': search,
    '/travel/recuperation/detail': detail,
    '/travel/orderCreate/recuperationCreateCheck': needs(shapes.booking, (sent: Booking, member: Member) => {
      // offerFor answers with a text when it refuses and with the offer otherwise, so the type of
      // its result tells the two apart.
      const offer = offerFor(member, sent)
      return typeof offer === 'string' ? refused(offer, '500') : envelope(null)
    }),
    '/travel/recuperation/createOrder': needs(shapes.booking, (sent: Booking, member: Member) => {
      // The offer is worked out afresh, since things may have changed since the check or the check
      // may have been skipped; bookStay needs it as well.
      const offer = offerFor(member, sent)
      if (typeof offer === 'string') return resultEnvelope(null, 500, offer)
      return resultEnvelope({ id: bookStay(member, sent, offer).id })
    }),

    '/travel/recuperation/orderList': listStays,
    '/travel/travelApply/getRecuperationByApplyNum': listStays,
    '/travel/recuperation/orderDetail': asks(['orderId'], ({ orderId }, member: Member) => {
      const order = findVisibleOrder(member, orderId)
      // An order of another kind may be visible to the member too, but it has no stay record and
      // gives an empty object.
      return order?.typeId === orderKind.recuperation ? stayRecord(member, order as StayOrder) : {}
    }),
    '/travel/recuperation/refundOrderCheck': asks(['orderNum'], ({ orderNum }, member: Member) => {
      const order = findStay(member, orderNum)
      // An order that was not found is passed on as undefined. Only after an empty refusal is the
      // order taken as present.
      const refusal = refusalOfRefund(order)
      return refusal ? resultEnvelope(null, 500, refusal) : resultEnvelope(refundTerms(order!))
    }),
    '/travel/recuperation/refundOrder': needs(
      { orderNum: 'value', cancelDesc: 'value', rcExplain: 'text', platform: 'value' },
      (sent: Record<string, unknown>, member: Member) => {
        const order = findStay(member, sent.orderNum)
        const refusal = refusalOfRefund(order)
        // Unlike the check, a refusal here comes with code 200, and the client has to read status:
        // '1' is refused, '0' is done.
        if (refusal) return resultEnvelope({ status: '1' }, 200, refusal)
        giveBack(member, order!, sent)
        return resultEnvelope({ status: '0' })
      },
    ),
  },
}
