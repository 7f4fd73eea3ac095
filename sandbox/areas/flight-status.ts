import { asks, File, resultEnvelope, type Area, type Member } from '../area.ts'
import { seatPictures, statusOf } from '../rules/flight-status.ts'
import { findByNumber } from '../state/flights.ts'

/** Airlines on whose own pages people can check in. */
const CHECK_IN_ONLINE = ['QK', 'YF']

/** The day of a flight: whether it is on time, and where people check in. */
export const flightStatus: Area = {
  members: {
    '/travel/flight/getFlightDynamicsInfoBySearch': asks(
      ['flightNo', 'flightDate'],
      ({ flightNo, flightDate }, { platform }: Member) => ({
        ...resultEnvelope(
          findByNumber(platform, flightNo.trim().toUpperCase(), flightDate).map((flight) =>
            statusOf(platform, flight),
          ),
        ),
        message: '',
      }),
    ),
    '/travel/flight/getCheckInAddress': asks(['airlineCode'], ({ airlineCode }, { origin }: Member) =>
      CHECK_IN_ONLINE.includes(airlineCode) ? `${origin}/sandbox/partner?checkIn=${airlineCode}` : '',
    ),
  },
  everyone: Object.fromEntries(
    seatPictures.map(({ address, drawing }) => [`GET ${address}`, () => new File('image/svg+xml', drawing)]),
  ),
}
