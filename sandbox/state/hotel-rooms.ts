import { DAY, HOUR, stamp } from './clock.ts'
import { scattered } from './hotel-places.ts'
import { findHotel, isHotelFull, type Hotel } from './hotels.ts'
import { markets, priceNow } from './market.ts'
import type { Platform } from './platform.ts'
import { isHotSeason } from './seasons.ts'
import { LARGE_CITIES } from './standards.ts'

interface RoomKind {
  roomName: string
  bedType: string
  area: number
  /** What it costs, in per cent of the hotel's plainest one. */
  factor: number
  /** At how many prices it is sold. Without them, hotels have it only where a test wants more than usual. */
  rates?: number
  isByHour?: boolean
  /** Every other hotel has none left. */
  isOftenTaken?: boolean
}

/** Ids are made of a kind's place here: a further one goes to the end. */
const rows: RoomKind[] = [
  { roomName: '标准大床房', bedType: '大床', area: 22, factor: 100, rates: 2, isByHour: true },
  { roomName: '标准双床房', bedType: '双床', area: 24, factor: 104, rates: 3, isByHour: true },
  { roomName: '商务大床房', bedType: '大床', area: 30, factor: 125, rates: 2 },
  { roomName: '家庭房', bedType: '大/双床', area: 36, factor: 140, rates: 1, isOftenTaken: true },
  { roomName: '商务大床房', bedType: '大床', area: 38, factor: 165, rates: 2 },
  { roomName: '豪华套房', bedType: '大床', area: 55, factor: 220, rates: 1 },
  { roomName: '景观大床房', bedType: '大床', area: 32, factor: 135 },
  { roomName: '景观双床房', bedType: '双床', area: 32, factor: 138 },
  { roomName: '静音大床房', bedType: '大床', area: 26, factor: 112 },
  { roomName: '无障碍双床房', bedType: '双床', area: 30, factor: 110 },
]
const kinds = rows.map((row, at) => ({ ...row, at }))
type Kind = (typeof kinds)[number]

const breakfasts = [
  { breakfastDesc: '无早', more: 0 },
  { breakfastDesc: '双早', more: 45 },
  { breakfastDesc: '单早', more: 20 },
]
const conditions = [
  { cancelType: '不可退订', more: 0, cancelRule: '预订成功后不可退订、不可变更，未入住将收取全额房费。' },
  { cancelType: '限时退订', more: 15, cancelRule: '入住前一天可免费退订，入住当天起收取首晚房费的一半。' },
  { cancelType: '免费退订', more: 30, cancelRule: '入住当天23:59前可免费退订。' },
]
/** Of a night in a hotel with so many stars. */
const plainest = [170, 190, 220, 310, 460, 780]

const HOUR_ROOM = { duration: 4, hourlyRoomStartTime: '08:00', hourlyRoomEndTime: '20:00' }

/** `checkoutDate` is the morning after the last night; hour rooms are left on the day itself. */
export interface Stay {
  checkinDate: string
  checkoutDate: string
  isHourRoom: boolean
}

export function nightsOf({ checkinDate, checkoutDate, isHourRoom }: Stay): string[] {
  if (isHourRoom) return [checkinDate]
  const [from, to] = [checkinDate, checkoutDate].map((day) => Date.parse(day.slice(0, 10)))
  const count = Math.min(Math.max(0, (to! - from!) / DAY), 365)
  return Array.from({ length: count || 0 }, (_, at) => new Date(from! + at * DAY).toISOString().slice(0, 10))
}

/** Whoever arrives in the small hours still takes the night that has begun. */
const UNTIL_FIVE = 5 * HOUR
export const canArrive = (day: string): boolean => day >= stamp(Date.now() - UNTIL_FIVE).slice(0, 10)

function priceOf(platform: Platform, hotel: Hotel, { factor }: Kind, rate: number, day: string): number {
  const level = LARGE_CITIES.includes(hotel.city.code) ? 1.25 : 1
  const weekend = [5, 6].includes(new Date(day).getUTCDay()) ? 1.1 : 1
  const season = isHotSeason(hotel.city.code, day) ? 1.25 : 1
  const room = ((plainest[hotel.star]! + (scattered(hotel.hotelId) % 9) * 10) * factor) / 100
  const { breakfast, condition } = termsOf(rate)
  return priceNow(platform, 'hotels', room * level * weekend * season + breakfast.more + condition.more)
}

const termsOf = (rate: number) => ({
  breakfast: breakfasts[rate % breakfasts.length]!,
  condition: conditions[(rate + Math.floor(rate / breakfasts.length)) % conditions.length]!,
})

const twoDigits = (at: number): string => String(at + 1).padStart(2, '0')

function productsOf(
  platform: Platform,
  hotel: Hotel,
  kind: Kind,
  rates: number,
  stay: Stay,
  soldOut = markets.hotels(platform).soldOut,
) {
  const roomTypeId = hotel.hotelId + twoDigits(kind.at)
  return Array.from({ length: rates }, (_, rate) => {
    const { breakfast, condition } = termsOf(rate)
    const dailyPrices = nightsOf(stay).map((date) => {
      const night = priceOf(platform, hotel, kind, rate, date)
      return { date, price: stay.isHourRoom ? Math.round(night / 2) : night, feeRate: 0, count: 5 }
    })
    const totalAmount = dailyPrices.reduce((sum, { price }) => sum + price, 0)
    return {
      productId: roomTypeId + twoDigits(rate),
      roomTypeId,
      productType: 'PREPAY',
      source: hotel.source,
      // Not every rate of a hotel is part of the agreement with it.
      vipHotel: rate % 3 ? 0 : hotel.vipHotel,
      sellChannels: hotel.sellChannels,
      bedType: kind.bedType,
      windowType: kind.at % 4 === 1 ? '部分有窗' : '有窗',
      broadNetDesc: '免费WIFI',
      breakfastDesc: stay.isHourRoom ? '无早' : breakfast.breakfastDesc,
      cancelType: condition.cancelType,
      cancelRule: `<p>${condition.cancelRule}</p>`,
      supportSpecialInvoice: rate % 2 === 0 || undefined,
      serviceFee: 0,
      hotelSpecialServiceList: rate % 3 === 1 ? [{ serviceName: '延迟退房' }] : [],
      avgPrice: Number((totalAmount / dailyPrices.length).toFixed(2)),
      totalAmount,
      dailyPrices,
      ...(stay.isHourRoom && { hourlyRoomDetail: HOUR_ROOM }),
    }
  }).filter(({ productId }) => !soldOut.includes(productId))
}
export type Product = ReturnType<typeof productsOf>[number]

/** What the plainest room costs with breakfast, as most people take it; whether it is free or not. */
export const usualPricesOf = (platform: Platform, hotel: Hotel, stay: Stay) =>
  productsOf(platform, hotel, kinds[0]!, 2, stay, [])[1]!.dailyPrices.map(({ date, price }) => ({
    date,
    price,
  }))

/** Rooms with what they cost for this stay. A room that is full stays in the list, without rates. */
export function roomsOf(platform: Platform, hotel: Hotel, stay: Stay) {
  if (hotel.isPriceless || !nightsOf(stay).length) return []
  const { rates, soldOut } = markets.hotels(platform)
  const usual = kinds.filter((kind) => (stay.isHourRoom ? kind.isByHour : kind.rates))
  return (rates ? kinds : usual).map((kind) => {
    const { roomName, bedType, area, at } = kind
    const roomTypeId = hotel.hotelId + twoDigits(at)
    const isFull =
      isHotelFull(platform, hotel) ||
      soldOut.includes(roomTypeId) ||
      (!rates && !!kind.isOftenTaken && scattered(roomTypeId) % 2 === 0)
    const count = stay.isHourRoom ? 1 : rates ? Math.ceil(rates / kinds.length) : kind.rates!
    const products = isFull ? [] : productsOf(platform, hotel, kind, count, stay)
    return {
      roomName,
      bedType,
      area,
      roomTypeId,
      floor: `${3 + at}-${8 + at}层`,
      supplierCode: hotel.source,
      rateplanCode: `RP${roomTypeId}`,
      cancelType: products[0]?.cancelType ?? '',
      cancelRule: products[0]?.cancelRule ?? '',
      instantConfirmation: hotel.instantConfirmation ? '立即确认' : '',
      lowestPrice: products.length ? Math.min(...products.map(({ avgPrice }) => avgPrice)) : null,
      products,
      ...(products.length ? {} : { hadRoom: 0 }),
    }
  })
}
export type Room = ReturnType<typeof roomsOf>[number]

/** The plainest rate is the cheapest. A full hotel still says what it would cost. */
export function lowestPriceOf(platform: Platform, hotel: Hotel, stay: Stay): number | null {
  if (hotel.isPriceless) return null
  return productsOf(platform, hotel, kinds[0]!, 1, stay, [])[0]!.avgPrice
}

export interface Offer {
  hotel: Hotel
  room: Room
  product: Product
}

/** What a rate costs now, if it is still there. Its id begins with the hotel's. */
export function findOffer(platform: Platform, productId: unknown, stay: Stay): Offer | undefined {
  const id = String(productId)
  const hotel = findHotel(platform, id.slice(0, 9))
  const rooms = hotel && canArrive(stay.checkinDate) ? roomsOf(platform, hotel, stay) : []
  for (const room of rooms) {
    const product = room.products.find((one) => one.productId === id)
    if (product) return { hotel: hotel!, room, product }
  }
  return undefined
}
