import { pick } from '@/platform/pick'
import type { Address } from '@/platform/routes'
import { fetchCities } from './city-lists'
import type { City } from './kinds'

export { leadAbroad } from './city-lists'
export { cityKind, type City } from './kinds'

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

/** Opens the page of cities, whose list is kept once it has come. */
const open = <Choice>(url: Address, cityParams: CityParams): Promise<Choice | undefined> =>
  pick(url, { cityParams }, () => fetchCities(cityParams.typeId))

/** Undefined: the page was left without a choice. */
export const chooseCity = (cityParams: CityParams): Promise<City | undefined> => open(page, cityParams)

/** For trips that lead abroad: the mainland's cities, and all others. */
export const chooseCityAnywhere = (cityParams: CityParams): Promise<City | undefined> =>
  open(pageAbroad, cityParams)

/** Several cities, in their order. */
export const chooseCities = (cityParams: CityParams): Promise<City[] | undefined> =>
  open(page, { ...cityParams, isMultiple: true })
