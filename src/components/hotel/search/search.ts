import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { HotelGuestWithStandard, HotelQuery, SharedRoom } from '@/api/records/hotel'
import { codeIs } from '@/api/result'
import type { City } from '@/components/city/city'
import { loginContext } from '@/session'
import { guestOf, type NightlyStandard } from '../nightly-standard'
import { hasPoint, placeOf, type HotelPlace } from './place'
import { ANY_PRICE } from '../list/prices'
import type { Stay } from '../dates/stay'
import { byTheHour } from '@/utils/hotel/room-types'

export interface HotelCity {
  cityId: Id
  cityName: string
  /** A part of it. */
  districtId?: Id
  districtName?: string
}

/** A town or a district is looked for as a part of its city. */
export function cityOf({
  name,
  code = '',
  cityCode = code,
  cityName = name,
  type,
  districtZoneId,
}: City): HotelCity {
  if (!codeIs(type, 1)) return { cityId: cityCode, cityName }
  // A town whose district nobody names is looked for as a city of its own.
  if (!districtZoneId) return { cityId: code || cityCode, cityName: name }
  return { cityId: cityCode, cityName, districtId: districtZoneId, districtName: name }
}

/** Lists of cities may hold quarters, hotels and sights, too: what is chosen so is looked for within its city. */
export function placeIn(chosen: City): HotelPlace | undefined {
  const { name, type = 0, districtZoneId, bussinessZoneId } = chosen as City & { bussinessZoneId?: Id }
  // Cities and towns, which may name their district, too.
  if (codeIs(type, 0, 1)) return undefined
  const isQuarter = !!bussinessZoneId && String(bussinessZoneId) !== '0'
  const [areaId, areaType] = isQuarter ? [bussinessZoneId, 400] : [districtZoneId, 300]
  return placeOf({
    ...chosen,
    sqkey: '',
    cityId: '',
    areaName: name,
    keyword: name,
    hotelName: name,
    type,
    areaId,
    areaType,
  })
}

/** What a list of hotels is opened with. */
export interface HotelSearch extends Stay {
  city: HotelCity
  place?: HotelPlace
  isHourRoom?: boolean
  personList: HotelGuestWithStandard[]
  /** For others than whoever books. */
  isHotelBook: boolean
  applyOrder?: TravelApply
  isOnlyQuery?: boolean
  isEmergencyQuery?: boolean
  /** People who share rooms. */
  cohabitationInfo?: SharedRoom[]
}

export const sorts = {
  usual: { sortField: 'DEFAULT', sortAscOrDesc: 'ASC' },
  near: { sortField: 'DISTANCE', sortAscOrDesc: 'ASC' },
  cheap: { sortField: 'PRICE', sortAscOrDesc: 'ASC' },
  dear: { sortField: 'PRICE', sortAscOrDesc: 'DESC' },
} as const satisfies Record<string, Pick<HotelQuery, 'sortField' | 'sortAscOrDesc'>>

/** What of a city's hotels is wanted. */
export interface HotelFilter {
  /** Undefined: near places first where there is one, else as the platform thinks best. */
  sort?: keyof typeof sorts
  /** In metres, around the place. */
  radius?: number
  /** Nothing above the standard. */
  isWithinStandard: boolean
  price?: { from: number; to: number }
  /** "0,1,2", "3", "4" or "5". */
  stars?: string
  brands: Id[]
  facilities: string[]
  /** "1" agreements, "3" what the platform prefers. */
  channels: readonly string[]
}

export const sortOf = ({ sort }: HotelFilter, place?: HotelPlace): keyof typeof sorts =>
  hasPoint(place) ? (sort ?? 'near') : sort === 'near' ? 'usual' : (sort ?? 'usual')

/** What the platform is asked for: nothing of an earlier question is left in it. */
export function hotelQuery(
  search: HotelSearch,
  filter: HotelFilter,
  standard?: NightlyStandard,
  { page, size } = { page: 1, size: 15 },
): HotelQuery {
  const { userId, loginOrgId: cid, loginOrgName: cname } = loginContext()
  const { city, place, isHourRoom, personList, isHotelBook, checkinDate, checkoutDate, cohabitationInfo } =
    search
  const { isWithinStandard, radius, price = ANY_PRICE, stars = '', brands, facilities, channels } = filter
  const highest = isWithinStandard ? Math.min(price.to, standard?.amount ?? ANY_PRICE.to) : price.to
  const rooms = standard?.rooms ?? cohabitationInfo ?? []
  return {
    userId,
    cid,
    cname,
    pageIndex: page,
    pageSize: size,
    cityId: city.cityId,
    cityCode: city.cityId,
    cityName: city.cityName,
    districtId: city.districtId || place?.districtId || '',
    districtName: city.districtName ?? '',
    checkinDate,
    checkoutDate,
    ...byTheHour(isHourRoom),
    productType: 'PREPAY',
    personList: standard?.people ?? personList,
    checkiner: standard?.checkiner ?? (personList.length ? guestOf(personList.at(-1)!) : undefined),
    isOpenCohabitation: !!rooms.length,
    cohabitationInfo: rooms,
    fuHeChaiBiao: isWithinStandard,
    isHotelBook,
    roomPriceStart: price.from || ANY_PRICE.from,
    roomPriceEnd: highest || ANY_PRICE.to,
    stars,
    ...sorts[sortOf(filter, place)],
    ...place?.query,
    ...(hasPoint(place) && radius && { radius }),
    ...(brands.length && { hotelBrandIds: brands.join() }),
    ...(facilities.length && { facilitiesCodes: facilities.join() }),
    sellChannels: channels.join(),
  }
}
