import type { ListedCity } from '@/api/records/cities'

/** What cities are chosen for; each has a list of its own. */
export const cityKind = { flight: 0, hotel: 1, hotelAbroad: 3, train: 6, any: -1 } as const

/** A city, town, airport or station that was chosen. */
export interface City extends Omit<ListedCity, 'citycode' | 'cityname'> {
  name: string
  /** The name again, for who reads it there. */
  city?: string
}
