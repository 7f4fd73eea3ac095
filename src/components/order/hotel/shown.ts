import { formatRefundDate, getRefundDateCount } from '@/utils/common'
import { format, getLan } from '@/locales'
import { dayText, periodText } from '@/utils/day-text'
import type { HotelOrder } from '@/api/records/hotel-order'
import type { ShownStay } from './result'
import { hotelStatus, isByNights, isIn, stayDataOf } from './stay'

/** The stay of an order, as its page shows it. */
export function shownStay(order: HotelOrder): ShownStay {
  const { hotelName, roomName, bedType, breakfastDesc, cancelRule, hotelPhone, hotelId, isChummage } =
    stayDataOf(order)
  return {
    hotelId,
    hotelName,
    roomName,
    bedType,
    breakfastDesc,
    cancelRule,
    hotelPhone,
    isChummage,
    ...order,
  }
}

/** "12月25日-12月26日、12月28日 共3晚" */
export function nightsText(dates: string): string {
  const count = getRefundDateCount(dates)
  const nights = count === 1 ? dayText(dates) : formatRefundDate(dates, getLan('monthDayFormat'), '-')
  return `${nights} ${format(getLan('totalNightText'), [count])}`
}

/** What is given back of a stay. Nothing of one that goes on whole, as where the hotel has refused. */
export function refundedNights(order: HotelOrder): string {
  const { refundDate, orderType, startDate, endDate } = order
  const isRefund = orderType === 'T'
  if (!isRefund && !isIn(order, hotelStatus.refunding, hotelStatus.refunded)) return ''
  if (isByNights(order) && refundDate) return nightsText(refundDate)
  return isRefund ? periodText(startDate, endDate) : ''
}
