import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import type { StayPlace, TripData } from '@/api/records/trip'
import type { Leg } from '@/components/booking/leg-view/legs'
import { codeIs } from '@/api/result'
import { inHours } from '@/components/hotel/dates/hour-slots'
import { isByHour, roomTypes } from '@/utils/hotel/room-types'
import { format, getLan } from '@/locales'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { formatDate } from '@/utils/date-format'
import { getWeekDay, minuteOfDay } from '@/utils/DateUtil'
import { hotelStatus, partialRefundOf } from './stay'

/** A stay from its first to its last day; a room by the hour from one hour to another. */
export function stayLeg(place: StayPlace, from = '', to = '', duration = ''): Leg {
  // Large, and below the head of its day, which has the year.
  const day = (date: string) => formatDate(date, getLan('monthDayFormat'))
  if (isByHour(place)) {
    const { hourRoomStartTime = '', hourRoomEndTime = '' } = place
    return {
      start: { time: hourRoomStartTime, place: day(from) },
      end: { time: hourRoomEndTime, place: '' },
      // Whoever has counted the nights has found one, or none.
      duration: durationOf(place),
    }
  }
  return {
    start: { time: day(from), place: getWeekDay(from) },
    end: { time: day(to), place: getWeekDay(to) },
    duration,
  }
}

/** "钟点房" and the like, of rooms that aren't as most. */
export const roomTags = ({ hotelRoomType }: StayPlace, isShared = false): string[] => [
  ...(codeIs(hotelRoomType, roomTypes.hour) ? [getLan('hourRoom.hourRoom')] : []),
  ...(codeIs(hotelRoomType, roomTypes.long) ? [getLan('longBookRoom')] : []),
  ...(isShared ? [getLan('shareRoom')] : []),
]

/** What became of the nights that somebody wanted to give back. */
export const refundTip = ({ refundType }: TripData, orderStatus?: Id): string =>
  codeIs(orderStatus, hotelStatus.refunding) ? '' : partialRefundOf({ refundType, orderStatus })

/** "共2晚", or "1间4时" of a room by the hour. */
export function durationOf({
  hotelRoomType,
  liveCount,
  hourRoomStartTime = '',
  hourRoomEndTime = '',
}: Pick<HotelOrder, 'hotelRoomType' | 'liveCount' | 'hourRoomStartTime' | 'hourRoomEndTime'>): string {
  if (!isByHour({ hotelRoomType }))
    return isNullOrUndefined(liveCount) ? '' : format(getLan('totalNightText'), [liveCount])
  const minutes = minuteOfDay(hourRoomEndTime) - minuteOfDay(hourRoomStartTime)
  return minutes > 0 ? format(getLan('hotel_room_detail.liveTimeCount'), [inHours(minutes)]) : ''
}
