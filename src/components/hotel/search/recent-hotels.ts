import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import type { HotelPlace } from './place'
import type { HotelCity } from './search'

/** Where a person has looked for hotels lately, the newest first. Nothing about people is kept. */
export interface RecentHotels {
  city: HotelCity
  place?: HotelPlace
}

const MOST = 5

export const textOfRecent = ({ city, place }: RecentHotels): string =>
  [city.districtName || city.cityName, place?.name].filter(Boolean).join(' · ')

/** `kind`: what is behind the user's id in the name under which they are kept. */
export function recentHotels(kind: string) {
  const key = `${loginContext().userId}${kind}`
  const read = (): RecentHotels[] => readStorage<RecentHotels[]>(key) ?? []
  return {
    read,
    add(entry: RecentHotels): void {
      const others = read().filter((one) => textOfRecent(one) !== textOfRecent(entry))
      writeStorage(key, [entry, ...others].slice(0, MOST))
    },
    clear: (): void => removeStorage(key),
  }
}
