/*
 * Turns what the shared city picker returns into the city record of a flight search, and sets up
 * the store of recent ones. Picker fields may be missing, so codes fall back on one another.
 */
import type { FlightCity } from '@/api/records/flight'
import { recentSearches } from '@/components/booking/search-form/recent-searches'
import { chooseCity, cityKind, type City } from '@/components/city/city'

/** At home some platforms have a code of its own for this. */
const flightCityOf = (chosen: City): FlightCity => {
  // The flag may be 1, '1', true or 'true'; anything else, undefined included, counts as at home,
  // and only there is `reCityCode` used.
  const isNationalCity = ['1', 'true'].includes(String(chosen.isNationalCity))
  const cityCode = chosen.cityCode ?? chosen.code ?? ''
  return {
    city: chosen.name,
    cityName: chosen.cityName ?? '',
    cityCode,
    code: (isNationalCity ? undefined : chosen.reCityCode) ?? cityCode,
    flightPortCode: chosen.flightPortCode ?? '',
    isNationalCity,
  }
}

/**
 * Undefined when the picker gives back no city.
 */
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
