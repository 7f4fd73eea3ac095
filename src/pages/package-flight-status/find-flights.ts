import { read } from '@/api/read'
import type { FlightStatus } from '@/api/records/flight-status'
import { pageNav } from '@/platform/navigation'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'

/** All flights of a number on a day; the number goes out as it was typed. */
export const findFlights = async (flightNo: string, flightDate: string): Promise<FlightStatus[]> =>
  (await read.getFlightDynamicsInfoBySearch({ flightNo, flightDate })) ?? []

/** Flights are known a year back and a year ahead. */
const YEAR = 365
export const knownDays = () => {
  const today = getNowFormatDate()
  return { first: addDay(today, -YEAR), last: addDay(today, YEAR) }
}

/** Where a flight is asked for: there begins, too, whoever comes by an address that names none. */
export const queryRoute = '/src/pages/package-flight-status/check-flight-status/check-flight-status'

/** What is known goes along; the address finds it again after a reload. */
export function openFlight(flight: FlightStatus, flightDate: string): Promise<void> {
  const { flightNo, deptAirportName = '', destAirportName = '' } = flight
  const query = `flightNo=${encodeURIComponent(flightNo)}&flightDate=${flightDate}` as const
  // A flight with a stop may be listed as a whole, and each of its legs beside it.
  const ends =
    `from=${encodeURIComponent(deptAirportName)}&to=${encodeURIComponent(destAirportName)}` as const
  return pageNav.navigateTo({
    url: `/src/pages/package-flight-status/flight-status-details/flight-status-details?${query}&${ends}`,
    params: { flightStatusDetails: flight },
  })
}

export const listAddress = (flightNo: string, flightDate: string) =>
  `/src/pages/package-flight-status/flight-status-list/flight-status-list?flightNo=${encodeURIComponent(flightNo)}&flightDate=${flightDate}` as const
