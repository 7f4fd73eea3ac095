/*
 * Turns a stored favourite into the entry with which its hotel is opened. The hotel's own data
 * come from the JSON in the record, while people, days and flags come from a Wish, which ownWish
 * makes for whoever brings none. The search once stored as objectFilter isn't read. byCity stands
 * apart from this and only groups the list.
 */
import type { Traveller } from '@/api/records/application'
import type { FavouriteHotel } from '@/api/records/hotel'
import type { ChosenHotel, HotelRoomEntry } from '@/api/records/hotel-booking'
import { existing } from '@/api/refusal'
import { hotelQuery, type HotelSearch } from '@/components/hotel/search/search'
import { stayFrom } from '@/components/hotel/dates/stay'
import { getNowFormatDate } from '@/utils/DateUtil'
import { readOwnRecord } from '@/utils/login/login-context'

/** For whom and when hotels are booked, wherever they are. */
export type Wish = Omit<HotelSearch, 'city' | 'place'>

export const readSelf = async () => existing(await readOwnRecord()) as Traveller

/** Who hasn't come from a search looks for a room for tonight. */
export async function ownWish(): Promise<Wish> {
  return {
    ...stayFrom(getNowFormatDate()),
    personList: [await readSelf()],
    isHotelBook: false,
    isOnlyQuery: true,
  }
}

export interface FavouritesOfCity {
  cityName: string
  hotels: FavouriteHotel[]
}

/**
 * A Map keeps its keys in the order in which they were first set, so cities stand as their first
 * hotels do: newest first only if the given list is. Hotels without a cityName share one group.
 */
export function byCity(favourites: readonly FavouriteHotel[]): FavouritesOfCity[] {
  const cities = new Map<string, FavouriteHotel[]>()
  for (const hotel of favourites) {
    const cityName = hotel.cityName ?? ''
    cities.set(cityName, [...(cities.get(cityName) ?? []), hotel])
  }
  return [...cities].map(([cityName, hotels]) => ({ cityName, hotels }))
}

/** As it was when it was marked. What a night cost then, and whether any was free, no longer counts. */
export function hotelOf({ objectId, objectName = '', objectDetail, iconPath }: FavouriteHotel): ChosenHotel {
  const { lowestPrice: _price, isSaleOut: _full, distance: _way, ...known } = parse(objectDetail)
  // The order decides here: a bigPicture in the stored detail wins over iconPath, but objectId
  // replaces any stored hotelId.
  return { bigPicture: iconPath, ...known, hotelId: objectId, hotelName: known.hotelName || objectName }
}

function parse(text = ''): Partial<ChosenHotel> {
  try {
    // The text 'null' is valid JSON and gives null, which hotelOf couldn't take apart.
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}

/**
 * No filter is chosen, so hotelQuery has only the wish and the city to go by.
 */
const anything = { isWithinStandard: false, brands: [], facilities: [], channels: [] }

export function entryTo(favourite: FavouriteHotel, wish: Wish): HotelRoomEntry {
  const { cityId = '', cityName = '' } = favourite
  const { applyOrder, isOnlyQuery, isEmergencyQuery, isHourRoom } = wish
  const hotel = hotelOf(favourite)
  return {
    hotelObjToDetail: { ...hotel, cityRealId: cityId, sellChannels: hotel.sellChannels || 0 },
    hotelFilterParamToDetail: hotelQuery({ ...wish, city: { cityId, cityName } }, anything),
    applyOrder,
    isOnlyQuery,
    isEmergencyQuery,
    isHourRoom,
  }
}
