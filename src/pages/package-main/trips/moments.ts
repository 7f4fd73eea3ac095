import type { TripOrder } from '@/api/records/trip'
import { orderTypeId } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'
import { readDate, readMoment } from '@/utils/date-format'
import { minutesIn } from '@/utils/DateUtil'

/** When trips begin and end, to be held against the clock. */

const MINUTE = 60_000
const CHECK_IN = '14:00'
const CHECK_OUT = '12:00'
/** In minutes: so long at most a flight is in the air of which nobody says how long. */
const LONGEST_FLIGHT = 18 * 60

export const isStay = ({ typeId }: TripOrder): boolean => typeId === orderTypeId.hotel
export const isAbroad = ({ exDataMap }: TripOrder): boolean => isOn(exDataMap?.isInternational)

/** Abroad, people go by the clocks there, and so does their phone. */
function momentOf(trip: TripOrder, date = '', time: string): Date {
  const text = `${date.slice(0, 10)} ${time.slice(0, 5)}`
  return isAbroad(trip) ? readDate(text) : readMoment(text)
}

export const startOf = (trip: TripOrder): Date =>
  momentOf(trip, trip.startDate, isStay(trip) ? CHECK_IN : trip.startTime || '00:00')

/**
 * To the west, a landing is told by clocks that are behind those of the phone until it lands: what has left China isn't over
 * before its time in the air is.
 */
export function endOf(trip: TripOrder): Date {
  const { startDate = '', endDate = startDate, startTime, endTime, timeDesc } = trip
  const end = momentOf(trip, endDate, isStay(trip) ? CHECK_OUT : endTime || '23:59')
  if (!isAbroad(trip)) return end
  const takeoff = readMoment(`${startDate.slice(0, 10)} ${(startTime || '00:00').slice(0, 5)}`)
  const landing = takeoff.getTime() + (minutesIn(timeDesc) || LONGEST_FLIGHT) * MINUTE
  return new Date(Math.max(end.getTime(), landing))
}
