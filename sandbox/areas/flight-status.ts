import { asks, resultEnvelope, type Area, type Member } from '../area.ts'
import { statusOf } from '../rules/flight-status.ts'
import { dice, findByNumber } from '../state/flights.ts'

/** Codes of the pictures, with their words. */
const skies = [
  ['0', '晴'],
  ['1', '多云'],
  ['2', '阴'],
  ['7', '小雨'],
] as const

/** Whether a flight is on time, and what the weather is like where it goes. */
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
    '/travel/weather/getWeather': asks(['city'], ({ city }) => {
      const [code, weatherTxt] = skies[dice(city) % skies.length]!
      return {
        cityName: city,
        temperature: `${(dice(city) % 28) - 4}℃`,
        weatherTxt,
        weatherIcon: `/weather/d/${code}.gif`,
      }
    }),
  },
}
