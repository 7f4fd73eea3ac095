import type { TrainOrder } from '@/api/records/train-order'
import type { Leg } from '@/components/booking/leg-view/legs'
import { formatDate } from '@/utils/date-format'
import { dayOfArrival, durationText } from '@/utils/DateUtil'
import { trainStatus } from '@/utils/train/order'
import type { Ride } from './gate'
import { isIn, isTicket, numberOf, trainDataOf } from './record'

/** The ride that was booked: from where to where, in which seat. */

/** The day of arrival, where it is a later one. */
export const laterDay = (start: string, end: string): string | undefined =>
  end.slice(0, 10) > start.slice(0, 10) ? formatDate(end, 'MM-dd') : undefined

export function legOf(order: TrainOrder): Leg {
  const data = trainDataOf(order)
  const { startDate = '', takeoffTime = data.takeoffTime ?? '' } = order
  // Some lists leave out the last day.
  const endDate = order.endDate || (startDate && dayOfArrival(startDate, takeoffTime, data.lastTimeText))
  return {
    start: {
      time: takeoffTime,
      place: data.departureStationName ?? order.dCityName ?? data.departureCityName ?? '',
    },
    end: {
      time: data.landingTime ?? '',
      place: data.arrivalStationName ?? order.aCityName ?? '',
      day: laterDay(startDate, endDate),
    },
    duration: durationText(data.lastTimeText),
  }
}

/** "二等座 05车厢 12F": which seat, from when it is held until it is given up. */
export const seatOf = (order: TrainOrder): string => {
  const isGivenUp = isIn(order, trainStatus.cancelled, trainStatus.changeCancelled)
  const seatNo = isGivenUp ? '' : trainDataOf(order).passengerList?.[0]?.seatNo?.replace(',', ' ')
  return [order.cabinName, seatNo].filter(Boolean).join(' ')
}

/** By this its gate is known. */
export const rideOf = (order: TrainOrder): Ride => ({
  trainNum: numberOf(order),
  takeoffPort: trainDataOf(order).takeoffPort,
  startDate: order.startDate,
  isIssued: isTicket(order),
})
