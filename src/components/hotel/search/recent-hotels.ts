import { loginContext } from '@/session'
import { StorageHistory } from '@/utils/StorageHistory'
import type { HotelPlace } from './place'
import type { HotelCity } from './search'

/** Where a person has looked for hotels lately. Nothing about people is kept. */
export interface RecentHotels {
  city: HotelCity
  place?: HotelPlace
}

const MOST = 5

export function textOfRecent({ city, place }: RecentHotels): string {
  const where = city.districtName || city.cityName
  return place ? `${place.name}（${where}）` : where
}

/** Five at most, the newest first. `kind`: what is behind the user's id in the name under which they are kept. */
export function recentHotels(kind: string) {
  const key = `${loginContext().userId}${kind}`
  return {
    read: (): RecentHotels[] => StorageHistory.getUsedCacheData<RecentHotels>(key).toReversed(),
    /** One that stands there already keeps its place. */
    add({ city, place }: RecentHotels): void {
      const ckey = [city.cityName, city.cityId, city.districtId, place?.name].join('')
      StorageHistory.setUsedCacheData(key, { city, place, ckey }, 'ckey', MOST)
    },
    clear: (): void => StorageHistory.removeStorageSync(key),
  }
}
