/*
 * Describes flight orders in the form that all kinds share. Most answers depend on `orderStatus`
 * alone, checked against one status or against the two lists below, while paying, concluding and
 * cancelling are handed to the flight rules. `complete` is the one step that builds data, filling
 * in an order as if it had been booked.
 */
import { amountOf, flightOf, ticketOf } from '../data/flight-ticket.ts'
import {
  cancelFlight,
  concludeFlight,
  flightStatus,
  isDue,
  payFlight,
  takeoffOf,
  type FlightOrder,
} from '../rules/flight-orders.ts'
import { orderKind } from '../state/orders.ts'
import type { Kind } from './kind.ts'

const ended: string[] = [
  flightStatus.cancelled,
  flightStatus.notIssued,
  flightStatus.refunded,
  flightStatus.changed,
  flightStatus.notChanged,
]
/** From the booking until the ticket is given back. */
const holding: string[] = [
  flightStatus.booked,
  flightStatus.issuing,
  flightStatus.issued,
  flightStatus.changing,
  flightStatus.holding,
  flightStatus.due,
  flightStatus.paid,
]

export const flight: Kind<FlightOrder> = {
  typeId: orderKind.flight,
  names: { O: '机票订单', G: '机票改签', T: '机票退票' },
  billType: ({ orderType }) => (orderType === 'G' ? '10005' : '10003'),
  ordinary: {
    orderStatus: flightStatus.issued,
    airlineName: '晴空航空',
    flightNum: 'QK1821',
    takeoffTime: '08:30',
    landingTime: '10:45',
    cabinName: '经济舱',
    discount: 6.5,
    totalAmount: 860,
  },
  // The order of the merges matters. The amount is set before `ticketOf` reads the order, and
  // `flight` is merged last so that it wins over `special`. With a `flightNum` in `special`,
  // `flight` is empty and the given values stand.
  complete(platform, order, special) {
    const flight = special.flightNum ? {} : flightOf(platform, order)
    Object.assign(order, flight, { totalAmount: special.totalAmount ?? amountOf(order) })
    Object.assign(order, ticketOf(platform, order), special, flight)
  },
  isUnpaid: isDue,
  payment: { due: (order) => (isDue(order) ? Math.max(order.totalAmount, 0) : 0), take: payFlight },
  hasEnded: ({ orderStatus }) => ended.includes(orderStatus),
  // This status is in neither list above: such an order hasn't ended, yet no longer blocks its
  // hours.
  isGoingBack: ({ orderStatus }) => orderStatus === flightStatus.refunding,
  isTrip: ({ orderStatus }) => orderStatus === flightStatus.issued,
  takesPlace: ({ orderStatus }) => holding.includes(orderStatus),
  title: ({ dCityName, aCityName }) => `${String(dCityName)}-${String(aCityName)}`,
  conclude: concludeFlight,
  canBeCancelled: (order) => order.orderStatus === flightStatus.booked || isDue(order),
  cancel: cancelFlight,
  startOf: takeoffOf,
  closedBecause: '航班已起飞，该订单已自动关闭',
}
