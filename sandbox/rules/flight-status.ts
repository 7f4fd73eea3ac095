/*
 * Works out the live state of a flight from its number, its day and the clock, without storing
 * anything. progressOf draws delay, early arrival and cancellation from one seed, so repeated
 * calls agree and only the passing of time changes the answer. statusOf puts this together with
 * the timetable, fixed seat data and, through flightBefore, the progress of the aircraft's
 * previous flight.
 */
import { stamp } from '../state/clock.ts'
import { dice, timetable, type Scheduled } from '../state/flights.ts'
import type { Platform } from '../state/platform.ts'

/** Where a flight is by now. What becomes of it is settled by its number and its day, and known as the hour comes. */

const MINUTE = 60_000
const HOUR = 60 * MINUTE

/** "yyyyMMddHHmmss" in the platform's time zone. */
const instantOf = (time: string): number =>
  Date.parse(time.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)(\d\d)$/, '$1-$2-$3T$4:$5:$6+08:00'))
/**
 * Relies on stamp writing "yyyy-MM-dd HH:mm" at the front, as dayOf does.
 */
const minuteOf = (instant: number): string => stamp(instant).slice(11, 16)
const dayOf = (instant: number): string => stamp(instant).slice(0, 10)

/** Minutes by which flights leave late; pilots make up for a part of it. */
const delays = [0, 0, 5, 10, 0, 25, 0, 45, 90, 0]
/**
 * In minutes: a delay of 25 lands 13 late, while one of 5 or 10 is made up completely.
 */
const caughtUp = 12
/**
 * Uses the same seed as the delay, so about one flight in 37 is cancelled.
 */
const isCancelled = (seed: number): boolean => seed % 37 === 0

/** Airlines say three hours ahead that a flight will be late. */
const FORESIGHT = 3 * HOUR
/**
 * Counted back from the expected take-off, so boarding shifts with a delay.
 */
const BOARDING = 45 * MINUTE

/**
 * Times are "HH:mm" without a day. A cancelled flight has none of them.
 */
interface Progress {
  flightStatus: string
  /** Expected, then actual. */
  etd?: string
  eta?: string
  atd?: string
  ata?: string
  /**
   * Below zero when the flight was late: -13 means 13 minutes after plan.
   */
  arrivalEarlyMinute?: number
  punctualityRate: string
}

export function progressOf({
  flightNum,
  flightDate,
  takeoffTime,
  landingTime,
}: Pick<Scheduled, 'flightNum' | 'flightDate' | 'takeoffTime' | 'landingTime'>): Progress {
  const now = Date.now()
  // The day is part of it, so the same flight number fares differently from day to day.
  const seed = dice(flightDate + flightNum)
  const [std, sta] = [instantOf(takeoffTime), instantOf(landingTime)]
  // Until three hours before the planned take-off delay and early arrival stay 0, so nothing is
  // given away too soon.
  const isForeseen = now >= std - FORESIGHT
  const delay = isForeseen ? delays[seed % delays.length]! : 0
  const early = isForeseen ? seed % 9 : 0
  // A seed of 25 picks the delay 25 and lands 13 minutes late. A seed of 20 picks 0, and 20 % 9
  // makes it land 2 minutes early. Early arrival only counts without a delay.
  const late = delay ? Math.max(0, delay - caughtUp) : -early
  const [takeoff, landing] = [std + delay * MINUTE, sta + late * MINUTE]
  const live = { etd: minuteOf(takeoff), eta: minuteOf(landing), punctualityRate: `${70 + (seed % 29)}%` }
  // Has to come before the checks of time, or a cancelled flight would board, take off and land.
  if (isForeseen && isCancelled(seed)) return { flightStatus: '取消', punctualityRate: live.punctualityRate }
  // From the latest stage to the earliest, because a flight that has landed also fulfils the
  // conditions below.
  if (now >= landing)
    return { ...live, flightStatus: '到达', atd: live.etd, ata: live.eta, arrivalEarlyMinute: -late }
  if (now >= takeoff) return { ...live, flightStatus: '起飞', atd: live.etd }
  if (now >= takeoff - BOARDING) return { ...live, flightStatus: '登机' }
  // Small delays of 5 or 10 minutes still count as on plan, though etd shows them.
  return { ...live, flightStatus: delay >= 25 ? '延误' : '计划' }
}

/** The same aircraft flies the way there before it flies back. */
function flightBefore(platform: Platform, flight: Scheduled) {
  const { fromCityName, toCityName, flightDate, airlineCode, takeoffTime } = flight
  // The aircraft needs 40 minutes on the ground: for a take-off at 14:00 it must be due by 13:20.
  const ready = instantOf(takeoffTime) - 40 * MINUTE
  // The way back on the same day and by the same airline, judged by planned landing times; the
  // last that fits is taken.
  const before = timetable(platform, toCityName, fromCityName, flightDate)
    .filter((one) => one.airlineCode === airlineCode && instantOf(one.landingTime) <= ready)
    .at(-1)
  // Spread in statusOf, undefined adds no fields at all.
  if (!before) return undefined
  const { flightStatus, eta } = progressOf(before)
  // Only stages that say something about the aircraft have their own text; planned, late and
  // boarding flights share the fallback below.
  const descriptions: Record<string, string> = {
    到达: '前序航班已到达',
    起飞: `前序航班预计${eta}到达`,
    取消: '前序航班已取消，将另行安排飞机',
  }
  return {
    preFlightNo: before.flightNum,
    preFlightStatus: flightStatus,
    preFlightStatusDesc: descriptions[flightStatus] ?? '前序航班尚未起飞',
    preDeptCityName: before.fromCityName,
    preDestCityName: before.toCityName,
    preStd: minuteOf(instantOf(before.takeoffTime)),
    preSta: minuteOf(instantOf(before.landingTime)),
  }
}

/** A seat from the front with its width, or from the side as far as it leans back. */
const seatDrawings = {
  width: 'M14 8h20v20H14zM10 22v14h28V22M14 36v6M34 36v6M10 46h28M13 44l-3 2 3 2M35 44l3 2-3 2',
  angle: 'M18 34 8 10M18 34h18M22 34v8M34 34v8M14 24a12 12 0 0 1 16 10',
}
type SeatDrawing = keyof typeof seatDrawings
const seatPicture = (name: SeatDrawing): string => `/travel/flight/seat-${name}.svg`
/**
 * Addresses come from seatPicture here and in seatsIn, so each picture that a seat names has a
 * drawing.
 */
export const seatPictures = (Object.keys(seatDrawings) as SeatDrawing[]).map((name) => ({
  address: seatPicture(name),
  drawing: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 50" fill="none" stroke="#5b9bea" stroke-width="2"><path d="${seatDrawings[name]}"/></svg>`,
}))

/**
 * Has its own name because statusOf also shows its seats outside the list of cabins.
 */
const economy = { cabinRank: '经济舱', width: 43, angle: 105, hasPower: false }
const cabins = [{ cabinRank: '公务舱', width: 52, angle: 160, hasPower: true }, economy]

const seatsIn = ({ width, angle, hasPower }: typeof economy) => ({
  seatParams: [
    { text: `${width}厘米`, imageSrc: seatPicture('width') },
    { text: `${angle}°`, imageSrc: seatPicture('angle') },
  ],
  seatFunction: [{ text: hasPower ? '有电源' : '无电源' }, { text: '有娱乐设备' }],
})

export function statusOf(platform: Platform, flight: Scheduled) {
  const { flightNum, takeoffTime, landingTime, planeType } = flight
  const [std, sta] = [instantOf(takeoffTime), instantOf(landingTime)]
  // 150 minutes are shown as 2小时30分.
  const minutes = (sta - std) / MINUTE
  const live = progressOf(flight)
  // Without the day, unlike in progressOf: registration and age belong to the aircraft and must
  // stay the same on each date. The number lies between B-1000 and B-9999, the age between 1 and
  // 12 years.
  const seed = dice(flightNum)
  return {
    airlineCode: flight.airlineCode,
    airlineName: flight.airlineName,
    flightNo: flightNum,
    planeType,
    std: minuteOf(std),
    sta: minuteOf(sta),
    deptAirportName: flight.takeoffPortName + flight.fromTerminal,
    destAirportName: flight.landingPortName + flight.toTerminal,
    deptCityName: flight.fromCityName,
    destCityName: flight.toCityName,
    deptFlightDate: dayOf(std),
    destFlightDate: dayOf(sta),
    stTimeDesc: `${Math.floor(minutes / 60)}小时${minutes % 60}分`,
    stopAirport: flight.stops ? '长沙黄花机场' : '',
    flightStatus: live.flightStatus,
    flightDynamicsInformation: live,
    ...flightBefore(platform, flight),
    flightType: [
      { label: '飞机', text: planeType.slice(0, 2) },
      { label: '机型', text: planeType },
      { label: '编号', text: `B-${1000 + (seed % 9000)}` },
      { label: '机龄', text: `${1 + (seed % 12)}年` },
    ],
    seatOrPowerInfos: cabins.length,
    seatInfos: cabins.map((cabin) => ({ cabinRank: cabin.cabinRank, ...seatsIn(cabin) })),
    ...seatsIn(economy),
  }
}
