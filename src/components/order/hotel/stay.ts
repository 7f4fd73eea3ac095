/*
 * Answers what other code asks of a hotel order: where it stands, whether its guest still owes,
 * whether some nights go back, and how the stay reads. Status codes arrive as numbers or as text,
 * so they are compared through codeIs rather than by ===. What stands only in the order's booking
 * data is read through stayDataOf, on which the guest functions rest.
 */
import type { HotelStayData } from '@/api/records/hotel-booking'
import type { HotelOrder } from '@/api/records/hotel-order'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { isByHour, roomTypes } from '@/utils/hotel/room-types'
import { format, getLan, textsOf } from '@/locales'
import { codeIs } from '@/api/result'
import { billTypeTravel } from '@/utils/common'
import { getNowFormatDate } from '@/utils/DateUtil'
import { dayText, periodText } from '@/utils/day-text'
import { orderDataOf } from '@/utils/order-data'

export type { HotelOrder }

/** The codes of `orderStatus` that rules ask for; `status-badges` has their texts. */
export const hotelStatus = {
  submitted: 0,
  toBeReviewed: 1,
  inReview: 2,
  booked: 3,
  confirmed: 5,
  full: 6,
  left: 7,
  refunding: 8,
  refunded: 10,
  cancelled: 14,
} as const

/**
 * True if the order is in one of the given states; with none given there is nothing to match.
 */
export const isIn = ({ orderStatus }: Pick<HotelOrder, 'orderStatus'>, ...states: number[]): boolean =>
  codeIs(orderStatus, ...states)

/** Somebody has to agree first. Platforms have several words for it. */
export const isInReview = (order: Pick<HotelOrder, 'orderStatus' | 'aprvStatus'>): boolean =>
  codeIs(order.aprvStatus, 2) || isIn(order, hotelStatus.toBeReviewed, hotelStatus.inReview)

/** From the day after on. */
export const isOver = ({ endDate = '' }: Pick<HotelOrder, 'endDate'>): boolean =>
  endDate.slice(0, 10) < getNowFormatDate()

const text = textsOf('hotel_order_button')

/** By what an order says how it stands. */
type Standing = Pick<
  HotelOrder,
  'orderStatus' | 'aprvStatus' | 'payStatus' | 'personPayAmount' | 'corpPersonType'
>

/** The guest still owes a part of the price. */
export const isOwnPartOpen = ({ payStatus, personPayAmount, orderStatus }: Standing): boolean =>
  codeIs(payStatus, 0, 5) && Number(personPayAmount) > 0 && codeIs(orderStatus, hotelStatus.booked)

/**
 * The payment status is reduced to two values: 0 while the guest's own part is open, otherwise 1.
 * Status 5 with 100 to pay on a booked order gives 0; the same order with 0 to pay gives 1.
 */
export const stateOf = (order: Standing): BillState => ({
  type: billTypeTravel.hotel,
  billStatus: order.orderStatus,
  aprvStatus: order.aprvStatus,
  payStatus: isOwnPartOpen(order) ? 0 : 1,
  corpPersonType: order.corpPersonType,
})

/**
 * Keyed by order status. A confirmed order that still carries a partial refund type is one whose
 * refund failed.
 */
const partly: Record<string, Parameters<typeof text>[0]> = {
  [hotelStatus.refunded]: 'hotelPartRefunded',
  [hotelStatus.refunding]: 'hotelPartRefunding',
  [hotelStatus.confirmed]: 'hotelPartRefundFail',
}
/** Some of its nights are given back, not all. */
export const isByNights = ({ refundType = '' }: { refundType?: string }): boolean =>
  ['partRefund', 'onLinePartRefund'].includes(refundType ?? '')

export function partialRefundOf({
  refundType,
  orderStatus,
}: Pick<HotelOrder, 'orderStatus'> & { refundType?: string }): string {
  // Object keys are strings, so 8 and "8" find the same entry. A missing status becomes
  // "undefined" and finds none, which ends in an empty text.
  const key = partly[String(orderStatus)]
  return key && isByNights({ refundType }) ? text(key) : ''
}

interface Stay {
  tag?: string
  dates: string
}

/**
 * Gives undefined for a room type that is none of the three, so callers need a fallback before
 * they take tag or dates.
 */
export function stayOf(order: HotelOrder): Stay | undefined {
  const { hotelRoomType, startDate, endDate, liveCount, hourRoomStartTime, hourRoomEndTime } = order
  // Shared by stays by night and long stays. A room by the hour shows its first day and hours
  // instead, without a count of nights.
  const nights = `${periodText(startDate, endDate)} ${format(getLan('totalNightText'), [liveCount])}`
  // An order without a room type counts as a stay by night. This has to come first, as the checks
  // below take the type as it is.
  if (codeIs(hotelRoomType ?? roomTypes.night, roomTypes.night)) return { dates: nights }
  if (codeIs(hotelRoomType, roomTypes.long)) return { tag: getLan('longBookRoom'), dates: nights }
  if (!isByHour(order)) return undefined
  // A missing hour leaves its side of the dash empty: "14:00" without an end reads "14:00-".
  const hours = `${hourRoomStartTime ?? ''}-${hourRoomEndTime ?? ''}`
  return { tag: getLan('hourRoom.hourRoom'), dates: `${dayText(startDate)} ${hours}` }
}

/**
 * Booking details travel as JSON text in orderData. Fields may be absent, so readers here guard
 * the guest list before they use it.
 */
export const stayDataOf = (order: Pick<HotelOrder, 'orderData'>): HotelStayData => orderDataOf(order)

/** Of a room that is shared, both. */
export const guestsOf = (order: Pick<HotelOrder, 'orderData'>): string =>
  (stayDataOf(order).checkiners ?? []).map(({ checkinerName }) => checkinerName).join('、')

/** Several people may have a room in the same hotel. */
export const hotelAndGuests = (order: Pick<HotelOrder, 'hotelName' | 'orderData'>): string =>
  [order.hotelName, guestsOf(order)].filter(Boolean).join(' ')

/**
 * Empty if there is no guest list, if it has no entries, or if its first guest has no name.
 */
export const firstGuestOf = (order: Pick<HotelOrder, 'orderData'>): string =>
  stayDataOf(order).checkiners?.[0]?.checkinerName ?? ''
