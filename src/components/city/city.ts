import type { ListedCity } from '@/api/records/cities'
import { pick } from '@/platform/pick'

/** What cities are chosen for; each has a list of its own. */
export const cityKind = { flight: 0, hotel: 1, hotelAbroad: 3, train: 6, any: -1 } as const

/** A city, town, airport or station that was chosen. */
export interface City extends Omit<ListedCity, 'citycode' | 'cityname'> {
  name: string
  /** The name again, for who reads it there. */
  city?: string
}

export interface CityParams {
  typeId: number
  /** Cities abroad are offered, too. */
  isShowNational?: boolean
  /** The first two digits of its code: only cities of this province. */
  provinceCode?: string
  /** Several cities in their order, so many at most. */
  isMultiple?: boolean
  multipleLimitMaxLength?: number
  multipleSelectGroup?: readonly City[]
  /** Why a city can't be taken out again. */
  objection?: (city: City) => string | undefined
}

const page = '/src/pages/package-common/city-selector/city-selector'
const pageAbroad = '/src/pages/package-common/national-city-selector/national-city-selector'

/** Opens the page of cities. Undefined: it was left without a choice. */
export const chooseCity = (cityParams: CityParams): Promise<City | undefined> => pick(page, { cityParams })

/** For trips that lead abroad: the mainland's cities, and all others. */
export const chooseCityAnywhere = (cityParams: CityParams): Promise<City | undefined> =>
  pick(pageAbroad, { cityParams })

/** Several cities, in their order. */
export const chooseCities = (cityParams: CityParams): Promise<City[] | undefined> =>
  pick(page, { cityParams: { ...cityParams, isMultiple: true } })
