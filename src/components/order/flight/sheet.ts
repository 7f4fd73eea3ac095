import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { orderType, orderTypeId } from '@/utils/common'
import { flightStatus, isIn, flightDataOf, reasonsOf } from '@/utils/flight/order'
import { bookingCosts, changeCosts, refundCosts } from '@/utils/flight/order-amounts'
import type { Costs } from '@/utils/money'
import { chargeFacts } from '../attribution'
import { consumptionNotices } from '../consumption'
import { isPrivate } from '../paid-by'
import { contact, traveller } from '../people'
import type { Fact } from '@/utils/fact'
import type { OrderSheet } from '../sheet'
import { isToConfirm } from './actions'
import type { FlightBill } from './read'
import { stateOf } from './state'

/** What the pages of a flight order say. `isConfirming`: the company has travellers confirm what they consumed. */
export function flightSheet(order: FlightBill, isConfirming = false): OrderSheet {
  const data = flightDataOf(order)
  const hasOpinion = isConfirming && isToConfirm(order, loginContext())
  return {
    head: {
      order: { ...order, ticketNum: order.ticketNum ?? '' },
      state: stateOf(order),
      hasOpinion,
    },
    notices: [...noticesOf(order), ...(hasOpinion ? consumptionNotices(order, orderTypeId.flight) : [])],
    costs: costsOf(order),
    sums: order.sums,
    trip: isPrivate(order) ? undefined : { ...order, isCostShare: data.isCostShare ?? order.isCostShare },
    facts: factsOf(order),
    people: [
      {
        title: getLan('flight_order_detail.travelerTitle'),
        people: [traveller({ ...data, name: data.passengerName, mobilePhone: data.passengerMobile })],
      },
      {
        title: getLan('flight_order_detail.contactTitle'),
        people: [contact({ name: order.userCnName, mobilePhone: order.phone, email: data.email })],
      },
    ],
  }
}

function costsOf(order: FlightBill): Costs | undefined {
  const { sums } = order
  if (order.orderType === orderType.T) return sums?.data && refundCosts(order, sums.data)
  return order.orderType === orderType.G ? changeCosts(order) : bookingCosts(order)
}

/** What the supplier said; and that a refund isn't settled before the airline has counted. */
export function noticesOf(order: FlightBill): string[] {
  const { dizMessage } = order
  const isRefunded = isIn(order, flightStatus.refunded)
  const isCounting = order.orderType === orderType.T && isRefunded && !isPrivate(order)
  return [
    ...(dizMessage ? [`${getLan('flight_order_detail.failReason')}：${dizMessage}`] : []),
    ...(isCounting ? [getLan('flight_order_detail.refundTips')] : []),
    ...(isRefunded && isPrivate(order) ? [getLan('personal_flight.refundTips')] : []),
  ]
}

export const factsOf = (order: FlightBill): Fact[] => [...reasonsOf(order), ...chargeFacts(order)]
