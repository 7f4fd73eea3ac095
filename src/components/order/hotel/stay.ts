import type { Id } from '@/api/records/common'
import { format, getLan, textsOf } from '@/locales'
import { codeIs } from '@/api/result'
import { dayText, periodText } from '@/utils/day-text'

/** What lists show of a hotel order. */
export interface HotelOrder {
  id: Id
  userId?: Id
  hotelName?: string
  roomName?: string
  /** "2", "3", "5", "8", "10" and others: see `status-badges`. */
  orderStatus?: Id
  aprvStatus?: Id
  corpPersonType?: Id
  /** Of the guest's own part. "0": waits, "1": paid, "5": being paid. */
  payStatus?: Id
  personPayAmount?: Id
  /** "partRefund" and "onLinePartRefund": some of its nights were given back. */
  refundType?: string
  /** 0 for nights, 1 by the hour, 3 for long. */
  hotelRoomType?: Id
  startDate?: string
  endDate?: string
  /** Nights. */
  liveCount?: Id
  hourRoomStartTime?: string
  hourRoomEndTime?: string
  totalAmount?: Id
  /** JSON text with the guests. */
  orderData?: string
}

const text = textsOf('hotel_order_button')

/** The guest still owes a part of the price. */
export const isOwnPartOpen = ({ payStatus, personPayAmount, orderStatus }: HotelOrder): boolean =>
  codeIs(payStatus, 0, 5) && Number(personPayAmount) > 0 && codeIs(orderStatus, 3)

const partly: Record<string, Parameters<typeof text>[0]> = {
  10: 'hotelPartRefunded',
  8: 'hotelPartRefunding',
  5: 'hotelPartRefundFail',
}
export function partialRefundOf({ refundType = '', orderStatus }: HotelOrder): string {
  const key = partly[String(orderStatus)]
  return key && ['partRefund', 'onLinePartRefund'].includes(refundType) ? text(key) : ''
}

interface Stay {
  tag?: string
  dates: string
}

export function stayOf(order: HotelOrder): Stay | undefined {
  const { hotelRoomType, startDate, endDate, liveCount, hourRoomStartTime, hourRoomEndTime } = order
  const nights = `${periodText(startDate, endDate)} ${format(getLan('totalNightText'), [liveCount])}`
  if (codeIs(hotelRoomType, 0)) return { dates: nights }
  if (codeIs(hotelRoomType, 3)) return { tag: getLan('longBookRoom'), dates: nights }
  if (!codeIs(hotelRoomType, 1)) return undefined
  const hours = `${hourRoomStartTime ?? ''}-${hourRoomEndTime ?? ''}`
  return { tag: getLan('hourRoom.hourRoom'), dates: `${dayText(startDate)} ${hours}` }
}

export function firstGuestOf({ orderData }: Pick<HotelOrder, 'orderData'>): string {
  try {
    return JSON.parse(orderData ?? '{}').checkiners?.[0]?.checkinerName ?? ''
  } catch {
    return ''
  }
}
