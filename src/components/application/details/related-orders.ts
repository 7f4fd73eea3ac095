import type { TravelApply, Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { cornerBadge } from '@/components/text/corner-state/corner-state'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { applyType, billTypeTravel } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { formatTime } from '@/utils/date-format'
import { converCarOrderStatus, type StatusBadge } from '@/utils/status-badges'
import { dayText } from '@/utils/day-text'
import { isLive, type BookedOrder } from '../booked-orders'

/** What was booked for a trip, as its application lists it. */

/** In this list a subsidy goes by the number that cost confirmations have elsewhere. */
const {
  flight,
  flightChange,
  hotel,
  train,
  car,
  account: subsidy,
  recuperateOrderRefundApprove: recovery,
} = billTypeTravel
/** A stay, whoever pays for the recovery. */
const isStay = ({ type }: BookedOrder): boolean => looseEqual(type, hotel) || looseEqual(type, recovery)
export const isSubsidy = ({ type }: BookedOrder): boolean => looseEqual(type, subsidy)

/** Whoever rode finds it at the supplier's. */
export const isOwnRide = ({ type, orderNum, replaceUserId }: BookedOrder): boolean =>
  looseEqual(type, car) && !!orderNum && looseEqual(replaceUserId, loginContext().userId)

/**
 * Colleagues who recover together see where they stay, and so do approvers. What else somebody has booked shows to whom it
 * concerns, and to the applicant.
 */
export function ordersFor(
  orders: readonly BookedOrder[],
  { applyType: kind, userId: applicant }: TravelApply,
): readonly BookedOrder[] {
  const concerns = (...ids: (Id | undefined)[]) => ids.some((id) => looseEqual(id, loginContext().userId))
  if (!looseEqual(kind, applyType.recuperation) || concerns(applicant)) return orders
  return orders.filter(
    ({ type, userId, replaceUserId, userOtherId }) =>
      looseEqual(type, recovery) || concerns(userId, replaceUserId, userOtherId),
  )
}

export interface OrdersOfPerson {
  name: string
  orders: BookedOrder[]
}

/** Who doesn't travel any more still has orders that count: they stand under their own names. */
export function groupByTraveller(
  orders: readonly BookedOrder[],
  travellers: readonly Traveller[],
): OrdersOfPerson[] {
  const isOf = ({ replaceUserId, userOtherId }: BookedOrder, { userId }: Traveller) =>
    [replaceUserId, userOtherId].some((id) => !isNullOrUndefined(id) && looseEqual(id, userId))
  const others = orders.filter((order) => !travellers.some((traveller) => isOf(order, traveller)))
  return [
    ...travellers.map((traveller) => ({
      name: traveller.userCnName ?? '',
      orders: orders.filter((order) => isOf(order, traveller)),
    })),
    ...[...new Set(others.map(({ userCnName = '' }) => userCnName))].map((name) => ({
      name,
      orders: others.filter(({ userCnName = '' }) => userCnName === name),
    })),
  ].filter((person) => person.orders.length)
}

const flightText = ({ airlineName, flightNum }: BookedOrder) => [airlineName, flightNum]
const texts: Record<string, (order: BookedOrder) => (string | undefined)[]> = {
  [flight]: flightText,
  [flightChange]: flightText,
  [train]: ({ flightNum }) => [flightNum],
  [hotel]: ({ orderTitle = '' }) => [shortName(orderTitle)],
  [recovery]: ({ orderTitle }) => [orderTitle],
  [car]: ({ startCity, endCity }) => [...new Set([startCity, endCity])],
  [subsidy]: ({ costType }) => [costType],
}

/** "12月28日~30日", and "12月31日~01月03日". */
function stayText({ startDate, endDate }: BookedOrder): string {
  const [from, to] = [startDate, endDate].map((day) => formatTime(day, 'yyyyMM'))
  return `${dayText(startDate)}~${formatTime(endDate, from === to ? 'dd日' : getLan('monthDayFormat'))}`
}

export function textOf(order: BookedOrder): string {
  const { type, startDate } = order
  const days = isStay(order) ? stayText(order) : dayText(startDate)
  return [days, ...(texts[String(type)]?.(order) ?? [])].filter(Boolean).join(' ')
}

/** Without what suppliers add in brackets behind it. */
function shortName(hotelName: string): string {
  const at = hotelName.includes('（') ? hotelName.indexOf('（') : hotelName.indexOf('(')
  return at > 0 ? hotelName.slice(0, at) : hotelName
}

// ---- states ----

/** Nothing for a subsidy. */
function stateOf(order: BookedOrder): StatusBadge | undefined {
  const { type, orderStatus, aprvStatus } = order
  if (isSubsidy(order)) return undefined
  if (looseEqual(type, car)) return converCarOrderStatus(orderStatus)
  return cornerBadge({ type: isStay(order) ? hotel : type, billStatus: orderStatus, aprvStatus })
}

export function badgeOf(order: BookedOrder) {
  const badge = stateOf(order)
  return badge?.text ? { text: badge.text, className: [badge.className, badge.bgClassName] } : undefined
}

/** It has to be given back before the trip can be cancelled. */
export const isLeft = (order: BookedOrder): boolean => isSubsidy(order) || isLive(order)

export const titleOf = (name: string): string => name + getLan('trip_apply.orderRecord')
