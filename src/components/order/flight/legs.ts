import type { ChosenFlight } from '@/api/records/flight-booking'
import type { Cabin, FlightLeg } from '@/api/records/flight'
import type { FlightOrder } from '@/api/records/flight-order'
import { getLan } from '@/locales'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { AccMinusTime3, compDate, formatDate, getWeekDay, readDate } from '@/utils/DateUtil'
import { isValidDate } from '@/utils/date-format'
import { convertAirlineIcon, formatDiscount } from '@/utils/flight/flightUtil'
import { extInfoOf, isInternational, orderDataOf } from '@/utils/flight/order'
import type { Leg } from '../leg'

/** Flights, booked or only chosen, as a person reads them. */

interface Ride extends Omit<FlightLeg, 'takeoffTime' | 'landingTime' | 'transferTime'> {
  /** yyyy-MM-dd HH:mm */
  takeoff: string
  landing: string
  via?: string
  notes?: (string | number | undefined)[]
}

function legOf(ride: Ride): Leg {
  const { takeoff, landing, flightNum = '', airlineName = '', planeType } = ride
  const isTimed = [takeoff, landing].every((time) => isValidDate(readDate(time)))
  const isLater = isTimed && landing > takeoff
  return {
    date: [formatDate(takeoff, getLan('monthDayFormat')), getWeekDay(takeoff)].filter(Boolean).join(' '),
    start: { city: ride.fromCityName, ...stopOf(takeoff, ride.takeoffPortName, ride.fromTerminal) },
    end: { city: ride.toCityName, ...stopOf(landing, ride.landingPortName, ride.toTerminal) },
    daysLater: isLater ? compDate(takeoff, landing) : 0,
    duration: isLater ? AccMinusTime3(takeoff, landing) : '',
    via: ride.via,
    icon: convertAirlineIcon(ride.airline ?? flightNum.slice(0, 2), airlineName),
    carrier: [`${airlineName} ${flightNum}`.trim(), planeType].filter(Boolean).join(' | '),
    operator:
      ride.shareFlag === 'Y'
        ? `${getLan('realFlight')}：${ride.shareAirlineName ?? ''} ${ride.shareFlightNum ?? ''}`
        : '',
    notes: [
      ...(ride.notes ?? []),
      getLan(isOn(ride.hasMeal) ? 'flight_order_detail.hasMealText' : 'flight_order_detail.noMealText'),
    ].filter(Boolean) as string[],
  }
}

const stopOf = (time: string, port = '', terminal = '') => ({
  time: formatDate(time, 'HH:mm'),
  place: port + terminal,
})

const viaOf = (stops: unknown, stopDesc = ''): string =>
  looseEqual(stops, 1) ? stopDesc || getLan('hasStopDesc') : ''

/** "20240510083000" */
const readCode = (time = ''): string => time.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d).*$/, '$1-$2-$3 $4:$5')

/** Of a journey with transfers, each flight. */
export function legsOfOrder(order: FlightOrder): Leg[] {
  const data = orderDataOf(order)
  const cabin = [order.cabinName, isInternational(order) ? '' : formatDiscount(order.discount)]
  const legs = readLegs(extInfoOf(data, 'flightInfoItem'))
  if (legs.length) return legs.map((leg) => legOfCode(leg, cabin))
  const { startDate = '', endDate = startDate, takeoffTime = '', landTime } = order
  return [
    legOf({
      ...data,
      airlineName: order.airlineName,
      flightNum: order.flightNum,
      fromCityName: order.dCityName,
      toCityName: order.aCityName,
      takeoff: `${startDate.slice(0, 10)} ${takeoffTime}`,
      landing: `${endDate.slice(0, 10)} ${data.landingTime ?? landTime ?? ''}`,
      via: data.stopoverCity || viaOf(order.stops, order.stopDesc),
      notes: [cabin.filter(Boolean).join(' ')],
    }),
  ]
}

function readLegs(item = ''): FlightLeg[] {
  try {
    return JSON.parse(item || '{}').flightInfos ?? []
  } catch {
    return []
  }
}

const legOfCode = ({ takeoffTime, landingTime, ...leg }: FlightLeg, cabin: Ride['notes'] = []): Leg =>
  legOf({
    ...leg,
    takeoff: readCode(takeoffTime),
    landing: readCode(landingTime),
    notes: [cabin.filter(Boolean).join(' ')],
  })

/** What stands above the order form. */
export function legsOfFlight({ flight }: Pick<ChosenFlight, 'flight'>, cabin?: Cabin): Leg[] {
  const isEconomy = cabin?.baseCabin?.toUpperCase() === 'Y'
  const name = getLan(isEconomy ? 'cabinType.economy' : 'cabinType.first')
  const notes = cabin ? [isEconomy ? name : `${name}/${getLan('cabinType.business')}`] : []
  if (flight.flightInfos?.length) return flight.flightInfos.map((leg) => legOfCode(leg, notes))
  return [{ ...legOfCode(flight, notes), via: viaOf(flight.stops, flight.stopDesc) }]
}
