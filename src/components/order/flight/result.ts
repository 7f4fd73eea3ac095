import type { FlightBooking } from '@/api/records/flight-booking'
import type { Flight, FlightLeg } from '@/api/records/flight'
import { existing } from '@/api/refusal'
import type { Timetable } from '@/components/booking/leg-view/legs'
import { flightStatus, isIn, legsIn } from '@/utils/flight/order'
import { isPrivate } from '../paid-by'
import type { ResultKind } from '../result/kinds'
import BookedFlight from './booked-flight.vue'
import { journeyOf } from './journey'
import { findFlightOrder } from './record'

export type ShownFlight = Timetable & { flightInfos?: FlightLeg[]; totalDurationTime?: string }

export const flightResult: ResultKind<ShownFlight> = {
  view: BookedFlight,
  list: '/src/pages/package-flight/flight-order-list/flight-order-list',
  stillBooked: 'flight_apply_refund.tipsMessage.existOtherSimilarFlightOrderTips',
  feeTip: 'toPrivate.orderResultTipFlight',
  async read(id) {
    const order = existing(await findFlightOrder(id))
    const { booked, unpaid, paying, notPaid, cancelling, cancelled } = flightStatus
    const isUnpaid =
      isIn(order, unpaid, paying, notPaid, cancelling, cancelled) || (isPrivate(order) && isIn(order, booked))
    return { order: journeyOf(order), isPaid: !isUnpaid, isPrivate: isPrivate(order) }
  },
}

const shown = [
  ...(['flightDate', 'landingDate', 'takeoffTime', 'landingTime', 'planeType', 'hasMeal'] as const),
  ...(['stops', 'stopDesc'] as const),
  ...(['airline', 'airlineName', 'flightNum', 'shareFlag', 'shareAirlineName', 'shareFlightNum'] as const),
  ...(['takeoffPortName', 'fromTerminal', 'landingPortName', 'toTerminal', 'isInternational'] as const),
]

/**
 * What was sent to book a flight also holds who travels, and with which papers: only the flight itself is shown. How long a
 * journey abroad takes, nobody but the flight that was chosen says.
 */
export const bookedJourney = (
  booking: FlightBooking,
  { totalDurationTime }: Pick<Flight, 'totalDurationTime'>,
): ShownFlight => ({
  totalDurationTime,
  ...Object.fromEntries(shown.map((name) => [name, booking[name]])),
  fromCityName: booking.startCity,
  toCityName: booking.endCity,
  flightInfos: legsIn(booking),
})
