import type { FlightCity } from '@/api/records/flight'
import { recentSearches } from '@/components/booking/search-form/recent-searches'
import { chooseCity, cityKind, type City } from '@/components/city/city'

/** Flights to a city abroad are looked for by another code than those at home. */
const flightCityOf = (chosen: City): FlightCity => {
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

/** `key`: behind the user's id, where they are kept. */
export const recentFlights = (key: string) =>
  recentSearches<FlightCity>({
    key,
    fields: {
      '': 'city',
      CityCode: 'cityCode',
      CityName: 'cityName',
      Code: 'code',
      IsNationalCity: 'isNationalCity',
    },
  })
