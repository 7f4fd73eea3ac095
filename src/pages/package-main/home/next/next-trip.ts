import type { TripDay, TripOrder } from '@/api/records/trip'
import { passingTime } from '@/platform/clock'
import { orderTypeId } from '@/utils/common'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { hasLanded, hasLeft, isCancelled } from '@/utils/flight/live-status'
import { endOf, isAbroad, isStay, startOf } from '../../trips/moments'

/** What somebody has to be ready for, today or tomorrow. A stay that has begun gives way to the journey after it. */
export function nextTrip(days: readonly TripDay[]): TripOrder | undefined {
  const present = passingTime()
  const hasBegun = (trip: TripOrder) => isStay(trip) && startOf(trip) < present
  return days
    .flatMap(({ tripOrderList }) => tripOrderList ?? [])
    .filter((trip) => trip && isKnown(trip) && isNear(trip) && !isPast(trip, present))
    .toSorted(
      (a, b) => Number(hasBegun(a)) - Number(hasBegun(b)) || Number(startOf(a)) - Number(startOf(b)),
    )[0]
}

const { flight, hotel, train } = orderTypeId
const kinds: number[] = [flight, hotel, train]
const isKnown = ({ typeId }: TripOrder): boolean => kinds.includes(typeId)
const isNear = (trip: TripOrder): boolean =>
  (trip.startDate ?? '').slice(0, 10) <= addDay(getNowFormatDate(isAbroad(trip)))

const LONGEST_DELAY = 24 * 3_600_000

/**
 * A late flight is not over before it has landed. What is known of it may be old, though: on Monday, a phone that has slept
 * since Friday and has no line yet would still lead to Friday's gate.
 */
function isPast(trip: TripOrder, present: Date): boolean {
  const { flightDynamicsInformation: live } = trip
  const mayBeLate = live?.flightStatus && !isCancelled(live)
  if (mayBeLate && hasLanded(live)) return true
  return Number(endOf(trip)) + (mayBeLate ? LONGEST_DELAY : 0) < Number(present)
}

/** Under way: now it counts when it arrives. A flight may be late. */
export function isUnderWay(trip: TripOrder): boolean {
  const { flightDynamicsInformation: live } = trip
  return live?.flightStatus ? hasLeft(live) : startOf(trip) < passingTime()
}
