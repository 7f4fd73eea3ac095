import { formatRefundDate, getRefundDateCount } from '@/utils/common'
import { getLan } from '@/locales'
import type { HotelOrder } from '@/api/records/hotel-order'
import type { ShownStay } from './result'
import { isByNights, stayDataOf } from './stay'

/** The stay of an order, as its page shows it. */
export function shownStay(order: HotelOrder): ShownStay {
  const { hotelName, roomName, bedType, breakfastDesc, cancelRule, hotelPhone, hotelId } = stayDataOf(order)
  const { hotelRoomType, hourRoomStartTime, hourRoomEndTime } = order.orderCreateDetails ?? {}
  return {
    hotelId,
    hotelName,
    roomName,
    bedType,
    breakfastDesc,
    hotelRoomType,
    hourRoomStartTime,
    hourRoomEndTime,
    cancelRule,
    hotelPhone,
    ...Object.fromEntries(Object.entries(order).filter(([, value]) => value !== null && value !== '')),
  }
}

/** "12月25日-12月26日、12月28日": the nights that are given back, where that isn't the whole stay. */
export const refundedNights = ({ refundType, refundDate }: HotelOrder): string =>
  isByNights({ refundType }) && refundDate ? formatRefundDate(refundDate, getLan('monthDayFormat'), '-') : ''

export const refundedCount = ({ refundDate }: HotelOrder): number => getRefundDateCount(refundDate)
