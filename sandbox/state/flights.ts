import { randomUUID } from 'node:crypto'
import { airportsAbroad, leadAbroad } from './flights-abroad.ts'
import { HOUR, stamp } from './clock.ts'
import { markets, priceNow } from './market.ts'
import { memory, type Platform } from './platform.ts'
import { cityOf, kilometres } from './stations.ts'

export interface Airport {
  city: string
  cityCode: string
  port: string
  portName: string
  /** Hours by which its clocks are ahead of Shanghai's. */
  ahead?: number
}

export const airports: Airport[] = [
  ['北京', 'BJS', 'PEK', '首都机场'],
  ['上海', 'SHA', 'SHA', '虹桥机场'],
  ['广州', 'CAN', 'CAN', '白云机场'],
  ['深圳', 'SZX', 'SZX', '宝安机场'],
  ['成都', 'CTU', 'CTU', '双流机场'],
  ['重庆', 'CKG', 'CKG', '江北机场'],
  ['杭州', 'HGH', 'HGH', '萧山机场'],
  ['西安', 'SIA', 'XIY', '咸阳机场'],
  ['昆明', 'KMG', 'KMG', '长水机场'],
  ['武汉', 'WUH', 'WUH', '天河机场'],
  ['南京', 'NKG', 'NKG', '禄口机场'],
  ['厦门', 'XMN', 'XMN', '高崎机场'],
].map(([city, cityCode, port, portName]) => ({ city, cityCode, port, portName }) as Airport)

const findAirport = (place: string): Airport | undefined =>
  [...airports, ...airportsAbroad].find(({ city, cityCode, port }) => [city, cityCode, port].includes(place))

const carriers = [
  ['QK', '晴空航空'],
  ['YF', '远帆航空'],
  ['LM', '岭南航空'],
] as const

/** Booking classes, with what each costs in per cent of its full fare, and that in per cent of economy. */
const classes = [
  { cabin: 'R', baseCabin: 'Y', cabinGrade: '经济舱', discount: 45, fare: 100, seating: '3' },
  { cabin: 'M', baseCabin: 'Y', cabinGrade: '经济舱', discount: 75, fare: 100, seating: '>9' },
  { cabin: 'Y', baseCabin: 'Y', cabinGrade: '经济舱', discount: 100, fare: 100, seating: '>9' },
  { cabin: 'C', baseCabin: 'C', cabinGrade: '公务舱', discount: 100, fare: 250, seating: '6' },
  { cabin: 'F', baseCabin: 'F', cabinGrade: '头等舱', discount: 100, fare: 400, seating: '2' },
] as const

export interface Cabin {
  cabin: string
  baseCabin: 'Y' | 'C' | 'F'
  cabinGrade: string
  discount: number
  finallyPrice: number
  seating: string
  initTicketPrice: number
  standardPrice: number
  serviceFee: number
  awardPricing: number
  /** 1: at the company's own price. */
  isVipCabin: number
  /** By this a quote is known again; no other session has it. */
  zcid: string
  /** Only abroad, besides the price. */
  tax?: number
  clazzInfo?: object[]
  extInfo?: { key: string; value: string }[]
}

export interface Flight {
  flightSessionId: string
  flightNum: string
  flightDate: string
  takeoffTime: string
  landingTime: string
  fromCityName: string
  toCityName: string
  adultAirportPrice: number
  adultFuelPrice: number
  cabinInfos: Cabin[]
  /** Of a journey abroad. */
  flightInfos?: { flightNum: unknown }[]
  [detail: string]: unknown
}

interface Session {
  openedAt: number
  flights: Flight[]
}
const sessionsOf = memory(() => new Map<string, Session>())
const LIFETIME = 20 * 60_000
const FIRST = 6 * 60 + 20
const LAST = 22 * 60 + 20

/** The same route has the same timetable each day; prices depend on the day. */
export const dice = (seed: string): number =>
  [...seed].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 9973, 7)

const clock = (date: string, minutes: number): string => {
  const time = new Date(Date.parse(`${date}T00:00:00Z`) + minutes * 60_000)
  return time.toISOString().replace(/\D/g, '').slice(0, 14)
}

function asSoldNow(platform: Platform, flight: Flight): Flight {
  const { soldOut } = markets.flights(platform)
  const cabinInfos = soldOut.includes(flight.flightNum) ? [] : flight.cabinInfos
  return {
    ...flight,
    cabinInfos: cabinInfos.map((cabin) => ({
      ...cabin,
      ...fareOf(priceNow(platform, 'flights', cabin.finallyPrice), cabin.discount),
    })),
  }
}

/** The fare as the airline has it; an order says all of it again. */
const fareOf = (finallyPrice: number, discount: number) => ({
  finallyPrice,
  originalPrice: finallyPrice,
  initTicketPrice: finallyPrice,
  standardPrice: Math.round((finallyPrice * 100) / discount),
  serviceFee: 0,
  awardPricing: Math.round(finallyPrice / 10),
})

/** By rail: other journeys are compared with it. Those abroad have a length of their own (`flights-abroad.ts`). */
function distanceOf(start: Airport, end: Airport): number {
  const [from, to] = [cityOf(start.city), cityOf(end.city)]
  return from && to ? kilometres(from, to) : 800 + (dice([start.city, end.city].toSorted().join()) % 12) * 160
}

const routeOf = (start: Airport, end: Airport) => {
  const distance = distanceOf(start, end)
  return {
    fullFare: 500 + Math.round(distance / 160) * 100,
    minutes: 40 + Math.round(distance / 15),
    firstNumber: 1000 + (dice(start.port + end.port) % 800) * 10,
  }
}

const takeoffAt = (at: number, perDay: number): number => FIRST + Math.floor(((LAST - FIRST) * at) / perDay)

/** The flight at this place in a route's timetable. */
function scheduled(start: Airport, end: Airport, flightDate: string, at: number, perDay: number) {
  const [airlineCode, airlineName] = carriers[at % carriers.length]!
  const { minutes, firstNumber } = routeOf(start, end)
  const takeoff = takeoffAt(at, perDay)
  return {
    flightNum: `${airlineCode}${firstNumber + at}`,
    airline: airlineCode,
    airlineCode,
    airlineName,
    planeType: at % 3 ? '空客320' : '波音737',
    flightDate,
    takeoffTime: clock(flightDate, takeoff),
    landingTime: clock(flightDate, takeoff + minutes),
    takeoffPort: start.port,
    takeoffPortName: start.portName,
    landingPort: end.port,
    landingPortName: end.portName,
    fromTerminal: 'T2',
    toTerminal: 'T1',
    fromCity: start.cityCode,
    fromCityName: start.city,
    toCity: end.cityCode,
    toCityName: end.city,
    stops: at % 11 === 10 ? 1 : 0,
    hasMeal: at % 2 ? 'true' : 'false',
  }
}
export type Scheduled = ReturnType<typeof scheduled>

/** What flies from one city to the other on a day. */
export function timetable(platform: Platform, from: string, to: string, flightDate: string): Scheduled[] {
  const [start, end] = [findAirport(from), findAirport(to)]
  if (!start || !end || start === end) return []
  const { perDay } = markets.flights(platform)
  return Array.from({ length: perDay }, (_, at) => scheduled(start, end, flightDate, at, perDay))
}

/** What flies closest to a time of day, "HH:mm"; nothing between places without airports. */
export function flightAround(
  platform: Platform,
  [from, to, flightDate, time]: [from: string, to: string, flightDate: string, time: string],
): Scheduled | undefined {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  const wanted = hours * 60 + minutes
  const distance = ({ takeoffTime }: Scheduled): number =>
    Math.abs(Number(takeoffTime.slice(8, 10)) * 60 + Number(takeoffTime.slice(10, 12)) - wanted)
  return timetable(platform, from, to, flightDate).toSorted((a, b) => distance(a) - distance(b))[0]
}

/** What a seat in economy usually costs, in per cent of its full fare; nothing between places without airports. */
export function usualFare(from: unknown, to: unknown, discount: number): number | undefined {
  const [start, end] = [findAirport(String(from)), findAirport(String(to))]
  return start && end && start !== end
    ? Math.round((routeOf(start, end).fullFare * discount) / 100)
    : undefined
}

/** Several routes share a number, and people often know it without the airline's letters. */
export function findByNumber(platform: Platform, flightNum: string, flightDate: string): Scheduled[] {
  const { perDay } = markets.flights(platform)
  const digits = Number(flightNum.replace(/^[A-Z]{2}/, ''))
  return airports.flatMap((start) =>
    airports.flatMap((end) => {
      const at = digits - routeOf(start, end).firstNumber
      if (start === end || !(at >= 0 && at < perDay)) return []
      const flight = scheduled(start, end, flightDate, at, perDay)
      return flight.flightNum.endsWith(flightNum) ? flight : []
    }),
  )
}

/** What has left is no longer sold. */
function isAhead({ takeoffTime, takeoffPort }: Flight): boolean {
  const { ahead = 0 } = findAirport(String(takeoffPort)) ?? {}
  return takeoffTime > stamp(Date.now() + ahead * HOUR).replace(/\D/g, '')
}

/** All flights of a day, under a session of their own. */
export function searchFlights(platform: Platform, from: string, to: string, flightDate: string): Flight[] {
  const [start, end] = [findAirport(from), findAirport(to)]
  if (!start || !end || start === end) return []
  const flightSessionId = randomUUID()
  const { fullFare } = routeOf(start, end)
  const { perDay } = markets.flights(platform)
  const flights = timetable(platform, from, to, flightDate).map((scheduled, at): Flight => {
    const { flightNum } = scheduled
    const dayFare = fullFare + (dice(flightDate + flightNum) % 6) * 20
    const cabinInfos = classes.map(({ fare, ...known }) => ({
      ...known,
      ...fareOf(Math.round((dayFare * fare * known.discount) / 10_000), known.discount),
      zcid: `${flightSessionId}/${flightNum}/${known.cabin}`,
      patFlag: '1',
      source: '1',
      extra: '',
      extInfo: [],
      isLuggage: -1,
      isVipCabin: at % 5 === 0 ? 1 : 0,
      signPolicy: '',
    }))
    const flight: Flight = {
      ...scheduled,
      flightSessionId,
      stopDesc: '',
      explain: '票面价不含机场建设费',
      shareFlag: 'N',
      vipFlight: at % 5 === 0 ? 1 : 0,
      source: '1',
      extra: '',
      adultAirportPrice: 50,
      adultFuelPrice: 30,
      // Of 远帆航空 the list has all seats, and they aren't asked for again.
      needInvokeCabinList: String(scheduled.airline !== 'YF'),
      cabinInfos,
    }
    const isAbroad = !airports.includes(start) || !airports.includes(end)
    const later = (minutes: number) => clock(flightDate, takeoffAt(at, perDay) + minutes)
    return isAbroad ? leadAbroad(flight, [start, end], later, at % 2 === 1) : flight
  })
  sessionsOf(platform).set(flightSessionId, { openedAt: Date.now(), flights })
  return flights.filter(isAhead).map((flight) => asSoldNow(platform, flight))
}

export interface Quote {
  flight: Flight
  cabin: Cabin
}

/** Of an old session nothing is known any more. */
export function findFlight(platform: Platform, sessionId: unknown, flightNum: unknown): Flight | undefined {
  const session = sessionsOf(platform).get(String(sessionId))
  const isFresh = !!session && Date.now() - session.openedAt < LIFETIME
  const flight = isFresh ? session.flights.find((one) => one.flightNum === flightNum) : undefined
  return flight && isAhead(flight) ? asSoldNow(platform, flight) : undefined
}

/** What a cabin costs now, if it is still there. */
export function findQuote(platform: Platform, zcid: unknown): Quote | undefined {
  const [sessionId, flightNum, code] = String(zcid).split('/')
  const flight = findFlight(platform, sessionId, flightNum)
  const cabin = flight?.cabinInfos.find((one) => one.cabin === code)
  return flight && cabin && { flight, cabin }
}
