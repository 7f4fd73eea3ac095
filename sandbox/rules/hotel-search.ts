import type { LngLat } from '../maps/world.ts'
import {
  findHotelCity,
  metresBetween,
  placesOf,
  pointIn,
  scattered,
  type HotelCity,
} from '../state/hotel-places.ts'
import { lowestPriceOf, type Stay } from '../state/hotel-rooms.ts'
import { brands, findHotel, hotelRow, hotelsIn, isHotelFull, type Hotel } from '../state/hotels.ts'
import { sizeOfPart } from '../server/order.ts'
import type { Platform } from '../state/platform.ts'

/** What a client looks for. Numbers arrive as texts, too; what it doesn't care about is empty, 0 or missing. */
export interface HotelSearch extends Record<string, unknown> {
  cityId?: unknown
  checkinDate?: string
  checkoutDate?: string
  pageIndex?: unknown
  pageSize?: unknown
}

const textOf = (value: unknown): string =>
  ['', '0', 'null', 'undefined'].includes(String(value ?? '')) ? '' : String(value)
const listOf = (value: unknown): string[] => textOf(value).split(',').filter(Boolean)

export const stayOf = ({ checkinDate, checkoutDate, hotelRoomType }: Record<string, unknown>): Stay => {
  const from = String(checkinDate ?? '').slice(0, 10)
  const isHourRoom = Number(hotelRoomType) === 1
  return {
    checkinDate: from,
    checkoutDate: isHourRoom ? from : String(checkoutDate ?? '').slice(0, 10),
    isHourRoom,
  }
}

const brandName = ({ brandCode }: Hotel): string =>
  brands.find((brand) => brand.brandCode === brandCode)!.brandName

const isCalled = (hotel: Hotel, words: string): boolean =>
  [hotel.hotelName, hotel.business.areaName, hotel.district.areaName, brandName(hotel), hotel.address].some(
    (name) => name.includes(words),
  )

/** A place without a point of its own in the question: whoever names one wants a hotel beside it. */
const BESIDE = 3000

/** What the words mean: a place to stay near, or names that hotels go by. */
function aim(
  search: HotelSearch,
  city: HotelCity,
  hotels: Hotel[],
): { found: Hotel[]; center?: LngLat; radius: number } {
  const [lng, lat] = [Number(search.lon), Number(search.lat)]
  const point = lng && lat ? { lng, lat } : undefined
  const radius = Number(search.radius) || Infinity
  const words = textOf(search.keyword) || textOf(search.hotelName)
  const place = placesOf(city).find(
    ({ areaId, areaName }) => areaId === textOf(search.centerPort) || areaName === words,
  )
  if (place)
    return {
      found: hotels,
      center: point ?? place.point,
      radius: Math.min(radius, point ? Infinity : BESIDE),
    }
  const called = words ? hotels.filter((hotel) => isCalled(hotel, words)) : hotels
  // A point with a name that no hotel has: the name is the point's own.
  return { found: called.length || !point ? called : hotels, center: point, radius }
}

const openPrices = { from: 1, to: 10_000 }

function isWanted(search: HotelSearch, hotel: Hotel, price: number | null): boolean {
  const [from, to] = [
    Number(search.roomPriceStart) || openPrices.from,
    Number(search.roomPriceEnd) || openPrices.to,
  ]
  const isAnyPrice = from <= openPrices.from && to >= openPrices.to
  const among = (wanted: unknown, ...own: string[]): boolean => {
    const list = listOf(wanted)
    return !list.length || own.some((one) => list.includes(one))
  }
  // 0 is a level of its own here.
  const levels = String(search.stars ?? '')
    .split(',')
    .filter(Boolean)
  const channels = listOf(search.sellChannels).flatMap((channel) => (channel === '1' ? [1, 2] : [2]))
  return (
    (price === null ? isAnyPrice : isAnyPrice || (price >= from && price <= to)) &&
    (!levels.length || levels.includes('-1') || levels.includes(String(hotel.star))) &&
    (!channels.length || channels.includes(hotel.vipHotel)) &&
    among(textOf(search.businessZoneId) || textOf(search.bussinessZoneId), hotel.business.areaId) &&
    among(textOf(search.districtZoneId) || textOf(search.districtId), hotel.district.areaId) &&
    among(search.hotelBrandIds, hotel.brandCode) &&
    listOf(search.facilitiesCodes).every((code) => hotel.facilities.includes(code))
  )
}

interface Found {
  hotel: Hotel
  price: number | null
  distance: number
}

/** Of the platform's own order: agreements first, full houses last. */
const rankOf = (platform: Platform, { hotel }: Found): number =>
  (isHotelFull(platform, hotel) ? 20_000 : 0) + (hotel.vipHotel ? 0 : 10_000) + scattered(hotel.hotelId)

function inOrder(platform: Platform, search: HotelSearch, found: Found[]): Found[] {
  const sign = search.sortAscOrDesc === 'DESC' ? -1 : 1
  if (search.sortField === 'PRICE')
    return found.toSorted((a, b) =>
      a.price === null || b.price === null
        ? Number(a.price === null) - Number(b.price === null)
        : sign * (a.price - b.price),
    )
  if (search.sortField === 'DISTANCE') return found.toSorted((a, b) => a.distance - b.distance)
  return found.toSorted((a, b) => rankOf(platform, a) - rankOf(platform, b))
}

/** One page of hotels, as lists show them. */
export function searchHotels(platform: Platform, search: HotelSearch) {
  const city = findHotelCity(search.cityId, search.cityName)
  if (!city) return { message: '该城市暂无酒店' }
  const stay = stayOf(search)
  const named = [search.districtZoneId, search.districtId, search.cityId].map(textOf)
  const town = named.find((id) => city.towns.some(({ code }) => code === id))
  // A hotel that was picked among suggestions arrives as a place.
  const only = findHotel(platform, textOf(search.hotelId) || textOf(search.centerPort))
  const { found, center, radius } = only
    ? { found: [only], center: undefined, radius: Infinity }
    : aim(search, city, hotelsIn(platform, city, town))
  // Where nobody names a place to be near to, suppliers measure from one of their own.
  const from = center ?? pointIn(city, '市中心')
  const matching = found.flatMap((hotel): Found[] => {
    const price = lowestPriceOf(platform, hotel, stay)
    const distance = metresBetween(from, hotel.point)
    return (only || isWanted(search, hotel, price)) && (!center || distance <= radius)
      ? [{ hotel, price, distance }]
      : []
  })
  const size = sizeOfPart(Math.max(1, Number(search.pageSize) || 15))
  const first = (Math.max(1, Number(search.pageIndex) || 1) - 1) * size
  return {
    hotels: inOrder(platform, search, matching)
      .slice(first, first + size)
      .map(({ hotel, price, distance }) => hotelRow(platform, hotel, price, distance)),
    totalPage: Math.ceil(matching.length / size),
    totalRecord: matching.length,
  }
}
