import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightCity } from '@/api/records/flight'
import type { FlightSearch } from '@/api/records/flight-booking'
import { codeIs } from '@/api/result'
import type { TripBasis } from '@/components/booking/trip-basis/use-trip-basis'
import { useRouteSearch } from '@/components/booking/search-form/use-route-search'
import { recentFlights } from '@/components/flight/city'
import { getLan } from '@/locales'
import { applyType } from '@/utils/common'

async function findCity(name: string, cityCode: Id = ''): Promise<FlightCity> {
  const found = await read.getCityInfo({ name }).catch(() => undefined)
  const code = found?.[0]?.code
  // Only the platform's word says that a city has no airport, not a lost answer or a refusal.
  return { city: name, cityName: name, cityCode, code: code ?? (found ? '' : cityCode) }
}

/** Journeys for an application at home lead nowhere abroad. */
export const mayGoAbroad = ({ settings, application }: TripBasis): boolean =>
  settings.hasCitiesAbroad && (!application || codeIs(application.applyType, applyType.international))

export const useFlightSearch = () =>
  useRouteSearch<FlightCity>({
    kind: 'flight',
    recent: recentFlights('-flightSearchData'),
    findPlace: findCity,
    lastKey: '-flightLeaderQuery',
    objections: [
      /** An earlier search may have led further than this application does, or than the company books now. */
      ({ form: { from, to }, basis }) =>
        !!(from!.isNationalCity || to!.isNationalCity) &&
        !mayGoAbroad(basis) && { text: getLan('nationalFlight.selectDomesticCity') },
    ],
  })

type Found = NonNullable<Awaited<ReturnType<ReturnType<typeof useFlightSearch>['find']>>>

export const searchOf = (found: Found): FlightSearch => ({
  ...found,
  // Only an application's cities may be looked up in vain: they still have the code of the application.
  noAirportCity: [found.from, found.to].filter(({ code }) => !code).map(({ city }) => city),
})
