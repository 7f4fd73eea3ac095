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
import { withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'

/** Flights have codes of their own for cities; an empty one says that there is no airport. */
const codeOf = async (name: string): Promise<Id> =>
  (await retryOnce(() => read.getCityInfo({ name })))?.[0]?.code ?? ''

const findCity = async (name: string, cityCode: Id = ''): Promise<FlightCity> => ({
  city: name,
  cityName: name,
  cityCode,
  code: await codeOf(name).catch(() => undefined),
})

/** By any other code the platform finds no flights, and people would read that there are none. */
async function askForCodes(form: Partial<Record<'from' | 'to', FlightCity>>): Promise<undefined> {
  for (const end of ['from', 'to'] as const) {
    const place = form[end]!
    if (place.code === undefined) form[end] = { ...place, code: await withLoading(codeOf(place.city)) }
  }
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
      ({ form }) => askForCodes(form),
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
