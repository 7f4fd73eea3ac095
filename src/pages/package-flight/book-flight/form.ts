import httpService from '@/api'
import type { FlightCity } from '@/api/records/flight'
import type { FlightSearch } from '@/api/records/flight-booking'
import { recentSearches } from '@/components/booking/search-form/recent-searches'
import { useRouteSearch } from '@/components/booking/search-form/use-route-search'
import { chooseCity, cityKind, type City } from '@/components/city/city'
import { getLan } from '@/locales'

/** Flights to a city abroad are looked for by another code than those at home. */
export const flightCityOf = (chosen: City): FlightCity => {
  const isNationalCity = ['1', 'true'].includes(String(chosen.isNationalCity))
  return {
    city: chosen.name,
    cityName: chosen.cityName ?? '',
    cityCode: chosen.cityCode ?? chosen.code ?? '',
    code: (isNationalCity ? chosen.cityCode : chosen.reCityCode) ?? '',
    flightPortCode: chosen.flightPortCode ?? '',
    isNationalCity,
  }
}

export async function chooseFlightCity(isShowNational: boolean): Promise<FlightCity | undefined> {
  const chosen = await chooseCity({ typeId: cityKind.flight, isShowNational })
  return chosen && flightCityOf(chosen)
}

async function findCity(name: string, cityCode: unknown): Promise<FlightCity> {
  const found = await httpService.getCityInfo({ name }).catch(() => undefined)
  const code = Array.isArray(found?.data) ? found.data[0]?.code : undefined
  return { city: name, cityName: name, cityCode: cityCode as string, code: code ?? '' }
}

export const recentFlights = () =>
  recentSearches<FlightCity>({
    key: '-flightSearchData',
    fields: {
      '': 'city',
      CityCode: 'cityCode',
      CityName: 'cityName',
      Code: 'code',
      IsNationalCity: 'isNationalCity',
    },
  })

export const useFlightSearch = () =>
  useRouteSearch<FlightCity>({
    kind: 'flight',
    recent: recentFlights(),
    findPlace: findCity,
    lastKey: '-flightLeaderQuery',
    objections: [
      /** An earlier search may have led further than the company books now. */
      ({ form: { from, to }, basis }) =>
        !!(from!.isNationalCity || to!.isNationalCity) &&
        !basis.settings.hasCitiesAbroad && { text: getLan('nationalFlight.selectDomesticCity') },
    ],
  })

type Found = NonNullable<Awaited<ReturnType<ReturnType<typeof useFlightSearch>['find']>>>

export const searchOf = (found: Found): FlightSearch => ({
  ...found,
  // Only an application's cities may be looked up in vain: they still have the code of the application.
  noAirportCity: [found.from, found.to].filter(({ code }) => !code).map(({ city }) => city),
})
