import { abroad } from '../data/abroad.ts'
import type { Airport, Cabin, Flight } from './flights.ts'

/** Journeys that lead abroad: longer, dearer, taxed, and half of them with a change of planes. */

export const airportsAbroad: Airport[] = Object.values(abroad).flatMap((country) => {
  const words = country.split(' ')
  return Array.from({ length: words.length / 4 }, (_, at) => {
    const [city, cityCode, port, portName] = words.slice(at * 4, at * 4 + 4) as [
      string,
      string,
      string,
      string,
    ]
    return { city, cityCode, port, portName }
  })
})

const HUB: Airport = { city: '香港', cityCode: 'HKG', port: 'HKG', portName: '香港机场' }
const AIR = 260
const CHANGE = 95
const FARE = 3
const TAX = 0.12

const length = (minutes: number): string => `${Math.floor(minutes / 60)}h${minutes % 60}m`

/** `later` tells the time so many minutes after take-off. */
export function leadAbroad(
  flight: Flight,
  [start, end]: readonly [Airport, Airport],
  later: (minutes: number) => string,
  isChanging: boolean,
): Flight {
  const stops =
    isChanging && start.port !== HUB.port && end.port !== HUB.port ? [start, HUB, end] : [start, end]
  const legs = stops.slice(1).map((to, at) => {
    const from = stops[at]!
    const takeoff = at * (AIR + CHANGE)
    return {
      airline: flight.airline,
      airlineName: flight.airlineName,
      flightNum: at ? `${String(flight.flightNum)}9` : flight.flightNum,
      planeType: '波音777',
      takeoffTime: later(takeoff),
      landingTime: later(takeoff + AIR),
      takeoffPort: from.port,
      takeoffPortName: from.portName,
      landingPort: to.port,
      landingPortName: to.portName,
      fromCityName: from.city,
      toCityName: to.city,
      transferTime: at < stops.length - 2 ? `${CHANGE}min` : '',
      hasMeal: 'true',
    }
  })
  const whole = legs.length * AIR + (legs.length - 1) * CHANGE
  return {
    ...flight,
    isInternational: 1,
    landingTime: later(whole),
    planeType: '波音777',
    stops: 0,
    flightInfos: legs,
    totalDurationTime: length(whole),
    adultAirportPrice: 0,
    adultFuelPrice: 0,
    cabinInfos: flight.cabinInfos.map((cabin): Cabin => {
      const finallyPrice = cabin.finallyPrice * FARE
      const tax = Math.round(finallyPrice * TAX)
      const flightInfos = legs.map(({ flightNum }) => ({ flightNum, cabin: cabin.cabin }))
      return {
        ...cabin,
        finallyPrice,
        tax,
        clazzInfo: legs.map(() => ({ cabin: cabin.cabin, seating: cabin.seating })),
        extInfo: [
          { key: 'tax', value: String(tax) },
          { key: 'flightInfoItemCount', value: String(legs.length) },
          { key: 'flightInfoItem', value: JSON.stringify({ flightInfos }) },
        ],
      }
    }),
  }
}
