/*
 * Turns a flight built for the domestic timetable into a journey abroad. The airports are unpacked
 * from country texts once at load, with their clock differences. leadAbroad then lays out one or
 * two legs, adding up elapsed minutes as it goes, and derives landing time, duration, fares and
 * taxes from them. It returns a new flight and leaves the given one as it was.
 */
import { abroad } from '../data/abroad.ts'
import type { Airport, Cabin, Flight } from './flights.ts'

/** Journeys that lead abroad: longer, dearer, taxed, and half of them with a change of planes. */

/** In winter. Where nothing is said, the clocks are those of Shanghai. */
const hoursAhead: Record<string, number> = Object.fromEntries(
  Object.entries({
    '-16': '美国 加拿大',
    '-13': '纽约 多伦多',
    '-8': '英国',
    '-7': '法国 德国 荷兰 意大利 西班牙',
    '-6': '埃及 南非',
    '-5': '土耳其 俄罗斯',
    '-4': '阿联酋',
    '-1': '泰国 印度尼西亚 越南 老挝 柬埔寨',
    '1': '日本 韩国',
    '3': '澳大利亚',
  }).flatMap(([hours, places]) => places.split(' ').map((place) => [place, Number(hours)])),
)

/**
 * Each country's text is a flat run of words, four to an airport, so a name containing a space
 * would shift all that follow.
 */
export const airportsAbroad: Airport[] = Object.entries(abroad).flatMap(([name, country]) => {
  const words = country.split(' ')
  return Array.from({ length: words.length / 4 }, (_, at) => {
    const [city, cityCode, port, portName] = words.slice(at * 4, at * 4 + 4) as [
      string,
      string,
      string,
      string,
    ]
    // The city is looked up before its country, so 纽约 gets -13 and not the -16 of 美国; places in
    // neither keep Shanghai's clocks.
    return { city, cityCode, port, portName, ahead: hoursAhead[city] ?? hoursAhead[name] ?? 0 }
  })
})

const HUB: Airport = { city: '香港', cityCode: 'HKG', port: 'HKG', portName: '香港机场' }
const AIR = 260
/** For each hour by which the clocks differ: it is further away then. */
const FURTHER = 30
const CHANGE = 95
const FARE = 3
const TAX = 0.12

/**
 * 645 minutes become "10h45m"; minutes aren't padded.
 */
const length = (minutes: number): string => `${Math.floor(minutes / 60)}h${minutes % 60}m`

/** `later` tells the time so many minutes after take-off. */
export function leadAbroad(
  flight: Flight,
  [start, end]: readonly [Airport, Airport],
  later: (minutes: number) => string,
  isChanging: boolean,
): Flight {
  // A journey that starts or ends at the hub stays direct, as it would otherwise have a leg from
  // the hub to itself.
  const stops =
    isChanging && start.port !== HUB.port && end.port !== HUB.port ? [start, HUB, end] : [start, end]
  // Relative to the starting airport, because later counts on that airport's clock.
  const hours = ({ ahead = 0 }: Airport) => ahead - (start.ahead ?? 0)
  const clockAt = (airport: Airport, minutes: number) => later(minutes + hours(airport) * 60)
  let whole = 0
  const legs = stops.slice(1).map((to, at) => {
    const from = stops[at]!
    const takeoff = at ? whole + CHANGE : 0
    // From a start on Shanghai time through the hub to a city one hour ahead: the first leg ends
    // at 260, the second leaves at 355 and lands at 355 + 260 + 30 = 645. The local landing clock
    // adds another 60 minutes.
    whole = takeoff + AIR + Math.abs(hours(to) - hours(from)) * FURTHER
    return {
      airline: flight.airline,
      airlineName: flight.airlineName,
      flightNum: at ? `${String(flight.flightNum)}9` : flight.flightNum,
      planeType: '波音777',
      takeoffTime: clockAt(from, takeoff),
      landingTime: clockAt(to, whole),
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
  // The spread must come first, so that the values for abroad replace the domestic ones; takeoff
  // time and session stay.
  return {
    ...flight,
    isInternational: 1,
    landingTime: clockAt(end, whole),
    planeType: '波音777',
    stops: 0,
    flightInfos: legs,
    totalDurationTime: length(whole),
    adultAirportPrice: 0,
    adultFuelPrice: 0,
    cabinInfos: flight.cabinInfos.map((cabin): Cabin => {
      // A cabin at 1000 comes to 3000, with a tax of 360 kept beside the price and not added to
      // it.
      const finallyPrice = cabin.finallyPrice * FARE
      const tax = Math.round(finallyPrice * TAX)
      // Every leg is in the same booking class; the pairs travel as JSON text, since extInfo
      // values are strings.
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
