import type { Route } from '@/platform/routes'

/** What differs between flights that the company pays and those that people pay themselves: the pages are the same. */
export interface FlightKind {
  /** No application, standard or reason counts. */
  isPrivate: boolean
  /** The seats of a flight, and the forms in which one is booked or takes the place of a ticket. */
  cabins: Route
  booking: Route
  change: Route
}

export const companyFlights: FlightKind = {
  isPrivate: false,
  cabins: '/src/pages/package-flight/flight-cabin/flight-cabin',
  booking: '/src/pages/package-flight/flight-order/flight-order',
  change: '/src/pages/package-flight/flight-order-change/flight-order-change',
}

export const privateFlights: FlightKind = {
  isPrivate: true,
  cabins: '/src/pages/package-private/package-personal-flight/flight-cabin/flight-cabin',
  booking: '/src/pages/package-private/package-personal-flight/flight-order/flight-order',
  change: '/src/pages/package-private/package-personal-flight/flight-order-change/flight-order-change',
}
