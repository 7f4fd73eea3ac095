import { asks, File, resultEnvelope, type Area, type Member } from '../area.ts'
import { seatPictures, statusOf } from '../rules/flight-status.ts'
import { findByNumber } from '../state/flights.ts'

/** Whether a flight is on time. */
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
  },
  everyone: Object.fromEntries(
    seatPictures.map(({ address, drawing }) => [`GET ${address}`, () => new File('image/svg+xml', drawing)]),
  ),
}
