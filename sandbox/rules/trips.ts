/*
 * Builds a traveller's list of trips, grouped by the day they start. tripDays picks the orders
 * that fit the filter, sorts days and the orders within them, and passes each order to tripOf, or
 * the day's stay to recuperationOf. For flights tripOf also asks liveDataOf, which combines the
 * flight's progress with airport details that appear as departure comes nearer. Dates are compared
 * as YYYY-MM-DD strings, so their text order has to be their order in time.
 */
import { kindOf } from '../kinds/index.ts'
import { DAY, HOUR, dayFromNow, stamp } from '../state/clock.ts'
import { dice } from '../state/flights.ts'
import { arrivalOf, dataOf, orderKind, ordersOf, type Order } from '../state/orders.ts'
import type { Platform } from '../state/platform.ts'
import { progressOf } from './flight-status.ts'
import { namesOfStay } from './recuperation-orders.ts'

/** Bookings as their travellers see them: day by day, those ahead and those that are over. */

const { flight, hotel, train, recuperation } = orderKind

const day = (date: string): string => date.slice(0, 10)
/**
 * A trip that ends today still counts as ahead; it is over from the next day on.
 */
const isOver = ({ endDate }: Order): boolean => day(endDate) < dayFromNow(0)

/**
 * Sunday comes first because getUTCDay counts from 0 for Sunday.
 */
const weekDays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

const text = (value: unknown): string => String(value ?? '')
/**
 * "08:35" gives 515. An empty time counts as midnight, since Number('') is 0.
 */
const minutesOf = (time: string): number => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))

const landingTimeOf = (order: Order): string => arrivalOf(order).slice(11)

function lengthOf(order: Order): string {
  // Abroad, the clocks at both ends differ.
  const flown = dataOf<{ totalDurationTime?: string }>(order)?.totalDurationTime
  if (flown) return flown.replace('h', '小时').replace('m', '分')
  const { takeoffTime, startDate, endDate } = order
  // Whole days between the two dates carry a trip past midnight: 22:50 to 01:20 on the next day is
  // 1440 + 80 - 1370 = 150 minutes, shown as 2小时30分.
  const nights = (Date.parse(day(endDate)) - Date.parse(day(startDate))) / DAY
  const minutes = nights * 1440 + minutesOf(landingTimeOf(order)) - minutesOf(text(takeoffTime))
  return `${Math.floor(minutes / 60)}小时${minutes % 60}分`
}

/** An airport says these the sooner the nearer the flight is. */
function boardingOf(order: Order, takeoff: number) {
  const seed = dice(order.flightNum + day(order.startDate))
  // Turns negative after takeoff, so the limit of -1 for the carousel means an hour after
  // departure and 0 means the moment of departure.
  const hoursLeft = (takeoff - Date.now()) / HOUR
  const isIn = (hours: number, value: string): string => (hoursLeft <= hours ? value : '')
  return {
    ckiCounter: isIn(24, `${'ABCDEF'[seed % 6]}${10 + (seed % 20)}`),
    deptGate: isIn(3, `${'CD'[seed % 2]}${1 + (seed % 48)}`),
    deptLandPos: isIn(3, seed % 3 ? '廊桥' : '摆渡车'),
    destLandPos: isIn(0, seed % 4 ? '廊桥' : '摆渡车'),
    carousel: isIn(-1, String(1 + (seed % 18))),
    meal: isIn(24, ['正餐', '点心', '仅供应饮料'][seed % 3]!),
  }
}

/**
 * Digits only, with seconds added: 2024-05-01 and 08:35 become 20240501083500.
 */
const compact = (date: string, time: string): string => `${day(date)}${time}00`.replace(/\D/g, '')
const WEEK_AHEAD = 7

/** Airports know today's flights, and how punctual one usually is. */
function liveDataOf(order: Order) {
  const { startDate, endDate } = order
  // Outside today and the next seven days there is no live data at all.
  if (day(startDate) < dayFromNow(0) || day(startDate) > dayFromNow(WEEK_AHEAD)) return null
  const takeoffTime = text(order.takeoffTime)
  const landingTime = landingTimeOf(order)
  // A damaged record doesn't say it.
  if (!landingTime) return null
  const progress = progressOf({
    flightNum: text(order.flightNum),
    flightDate: day(startDate),
    takeoffTime: compact(startDate, takeoffTime),
    landingTime: compact(endDate, landingTime),
  })
  const takeoff = Date.parse(`${day(startDate)}T${takeoffTime}:00+08:00`)
  // Only on the day of departure are progress and boarding details given; on earlier days the
  // flight is merely planned, with its punctuality rate.
  const isKnown = day(startDate) === dayFromNow(0)
  return isKnown
    ? { ...progress, ...boardingOf(order, takeoff) }
    : { flightStatus: '计划', punctualityRate: progress.punctualityRate }
}

/**
 * tripOf calls the entry without checking, so a type that isTrip lets through needs a title here,
 * except recuperation, which tripDays keeps away from tripOf.
 */
const titles: Partial<Record<Order['typeId'], (order: Order) => string>> = {
  [flight]: ({ airlineName, flightNum }) => `${text(airlineName)}${text(flightNum)}`,
  [hotel]: ({ hotelName }) => text(hotelName),
  [train]: ({ flightNum }) => text(flightNum),
}

interface Leg {
  takeoffTime: string
  landingTime: string
}
/**
 * Takes the clock out of a compact moment: 202405010835 becomes 08:35.
 */
const hour = (time: string): string => `${time.slice(8, 10)}:${time.slice(10, 12)}`
const inHours = <Known extends Leg>(leg: Known): Known => ({
  ...leg,
  takeoffTime: hour(leg.takeoffTime),
  landingTime: hour(leg.landingTime),
})

function tripOf(order: Order) {
  // orderData is taken out of known so that the raw record isn't sent along with its parsed form.
  const { typeId, orderData: _told, dCityName, aCityName, liveCount, ...known } = order
  const told = dataOf<{ flightInfos: Leg[] }>(order)
  // When there is no parsed data, told stays empty and exDataMap with it. Otherwise data is spread
  // after known and wins where both have a field, and the fields written out below win over both.
  const { flightInfos = [], ...data } = told ?? {}
  const isTrain = typeId === train
  return {
    ...known,
    typeId,
    orderTitle: titles[typeId]!(order),
    startCity: dCityName,
    endCity: aCityName,
    startTime: known.takeoffTime,
    endTime: landingTimeOf(order) || undefined,
    timeDesc: typeId === hotel ? `共${text(liveCount)}晚` : lengthOf(order),
    flightDynamicsInformation: typeId === flight ? liveDataOf(order) : undefined,
    exDataMap: told && {
      ...known,
      ...data,
      flightInfos: flightInfos.map(inHours),
      aCityName,
      ...(typeId !== hotel && { dCityName }),
      // Here the stations' names, where orders have their codes.
      ...(isTrain && { takeoffPort: known.departureStationName, landingPort: known.arrivalStationName }),
      corpPayType: order.corpPayType ? '因私' : '因公',
      corpPersonType: Number(order.corpPersonType) ? '个人转私' : '否',
    },
  }
}

const recuperationOf = (order: Order) => ({
  ...order,
  ...namesOfStay(order),
  corpPayType: order.corpPayType ? '因私' : '因公',
  corpPersonType: '否',
})

export interface TripFilter {
  cid: string
  travelerId: string
  isFinished: boolean
  typeId?: number
  /** 0: all before last year. */
  year?: number
}

const isOfYear = ({ startDate }: Order, year?: number): boolean => {
  const itsYear = Number(startDate.slice(0, 4))
  if (year === undefined) return true
  // Year 0 is falsy and takes the second branch: in 2025 it keeps 2023 and earlier, as 2024 can be
  // asked for by its own number.
  return year ? itsYear === year : itsYear < Number(stamp().slice(0, 4)) - 1
}

/** The next day first, or the last one where the trips are over. */
export function tripDays(platform: Platform, { cid, travelerId, isFinished, typeId, year }: TripFilter) {
  const trips = ordersOf(platform).filter(
    (order) =>
      order.cid === cid &&
      order.replaceUserId === travelerId &&
      kindOf(order).isTrip(order) &&
      isOver(order) === isFinished &&
      (typeId === undefined || order.typeId === typeId) &&
      isOfYear(order, year),
  )
  const days = [...new Set(trips.map(({ startDate }) => day(startDate)))].toSorted()
  return (isFinished ? days.toReversed() : days).map((tripDay) => {
    // An order without a takeoff time, such as a hotel, is sorted as "24" and so lands after
    // 23:59.
    const ofDay = trips
      .filter(({ startDate }) => day(startDate) === tripDay)
      .toSorted((a, b) => text(a.takeoffTime ?? '24').localeCompare(text(b.takeoffTime ?? '24')))
    // One stay is shown for each day; it has its own field and is left out of tripOrderList.
    const stay = ofDay.find((order) => order.typeId === recuperation)
    return {
      tripDay,
      tripWeekDay: weekDays[new Date(`${tripDay}T00:00Z`).getUTCDay()],
      tripOrderList: ofDay.filter((order) => order.typeId !== recuperation).map(tripOf),
      recuperationOrder: stay ? recuperationOf(stay) : null,
    }
  })
}
