import type { TripDay, TripOrder } from '@/api/records/trip'
import { now } from '@/platform/clock'
import { orderTypeId } from '@/utils/common'
import { formatDate } from '@/utils/date-format'
import { addDay } from '@/utils/DateUtil'
import { hasLanded, isCancelled } from '@/utils/flight/live-status'

const CHECK_IN = '14:00'
const CHECK_OUT = '12:00'

/** What somebody has to be ready for, today or tomorrow. A stay that has begun gives way to the journey after it. */
export function nextTrip(days: readonly TripDay[]): TripOrder | undefined {
  const present = formatDate(now(), 'yyyy-MM-dd HH:mm')
  const tomorrow = addDay(now())
  const hasBegun = (trip: TripOrder) => isStay(trip) && startOf(trip) < present
  return days
    .flatMap(({ tripOrderList }) => tripOrderList ?? [])
    .filter((trip) => trip && isKnown(trip) && startOf(trip).slice(0, 10) <= tomorrow)
    .filter((trip) => !isPast(trip, present))
    .toSorted((a, b) => Number(hasBegun(a)) - Number(hasBegun(b)) || (startOf(a) < startOf(b) ? -1 : 1))[0]
}

const { flight, hotel, train } = orderTypeId
const kinds: number[] = [flight, hotel, train]
const isKnown = ({ typeId }: TripOrder): boolean => kinds.includes(typeId)
export const isStay = ({ typeId }: TripOrder): boolean => typeId === hotel

const moment = (date = '', time?: string): string => `${date.slice(0, 10)} ${time?.slice(0, 5)}`
const startOf = (trip: TripOrder): string => moment(trip.startDate, isStay(trip) ? CHECK_IN : trip.startTime)

/** A late flight is not over before it has landed. */
function isPast(trip: TripOrder, present: string): boolean {
  const { endDate = trip.startDate, endTime, flightDynamicsInformation: live } = trip
  if (live?.flightStatus && !isCancelled(live)) return hasLanded(live)
  return moment(endDate, isStay(trip) ? CHECK_OUT : endTime) < present
}
