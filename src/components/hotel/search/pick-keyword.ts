import type { HotelKeyword } from '@/api/records/hotel'
import { pick } from '@/platform/pick'
import type { HotelCity } from './search'

/** What in a city somebody wants to be near to, or a hotel's name; `placeOf` makes a place of it. */
export const pickKeyword = (city: HotelCity, isHourRoom?: boolean): Promise<HotelKeyword | undefined> =>
  pick<HotelKeyword>('/src/pages/package-hotel/hotel-keywords/hotel-keywords', {
    hotelCityCode: city.cityId,
    hotelCity: city.cityName,
    districtId: city.districtId,
    districtName: city.districtName,
    isHourRoom,
  })
