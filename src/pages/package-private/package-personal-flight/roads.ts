import httpService from '@/api'
import { read } from '@/api/read'
import { refusal, Refused } from '@/api/refusal'
import { paidPrivately, type OrderKind } from '@/components/booking/ordering/use-ordering'
import { changeFeeOf, withFeeNow } from '@/components/flight/change-fee'
import { leadsToNewPrices } from '@/components/flight/new-prices'
import { fareOf, traceOf, withFare } from '@/components/flight/seat'
import { readFlightOrder } from '@/components/order/flight/read'
import type { Outcome } from '@/components/order/result/outcome'
import { successorOf } from '@/components/order/ticket/another-ticket'
import { getLan } from '@/locales'
import type { Route } from '@/platform/routes'
import { loginContext } from '@/session'
import { changeLines, seatLines } from '@/utils/flight/amounts'
import { supplierRefusal } from '@/utils/flight/supplier'
import { modal } from '@/utils/ModalsManager'
import type { AmountLine } from '@/utils/money'
import { added, type Arrival } from '@/utils/sending-once'
import type { PrivateBooking, PrivateForm } from './booking'

/** In what booking a private seat and changing a private ticket differ. */
export interface PrivateRoad {
  title(): string
  /** Reads what only this road needs. */
  load?(form: PrivateForm): Promise<unknown>
  /** What the traveller has to pay; none until it is known. */
  lines(form: PrivateForm): AmountLine[]
  call: 'submitPrivateOrderBatchFlight' | 'submitPrivateChangeOrderBatchFlight'
  isChange?: boolean
  /** By what it is known that an order has arrived whose answer was lost. */
  arrival(form: PrivateForm, order: PrivateBooking): Arrival<PrivateBooking>
  outcome(due: number): Pick<Outcome<'flight'>, 'done' | 'notes'>
  /** Where the road began, which ends with the result. */
  start: Route
}

const TIME_TO_PAY = '占座成功后，请及时支付，逾期订单将自动取消。'
/** A cheaper seat may leave nothing to pay; the ticket still waits for its traveller's word. */
const TIME_TO_CONFIRM = '占座成功后无需支付，请及时确认出票，逾期订单将自动取消。'

/** The newest flights that people have paid themselves: among them stands whatever has just been ordered. */
async function readNewest() {
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  const query = { cid, userId, passengerMobile, corpPayType: 1, pageNum: 1, pageSize: 10 }
  return (await read.getFlightOrderList(query))?.rows ?? []
}

export const booking: PrivateRoad = {
  title: () => getLan('flight_order.navBarTitle'),
  lines: ({ cabin, flight, isInter }) => seatLines(cabin, flight, { isInter }),
  call: 'submitPrivateOrderBatchFlight',
  arrival: (_, order) =>
    added({
      among: readNewest,
      maker: 'userId',
      facts: { ...traceOf(order), orderType: 'O' },
      details: { read: withFare, facts: fareOf(order) },
      result: () => order,
    }),
  outcome: () => ({
    done: 'booked',
    notes: [getLan('personal_flight.bookSuccessTip'), TIME_TO_PAY],
  }),
  start: '/src/pages/package-private/package-personal-flight/book-flight/book-flight',
}

export const change: PrivateRoad = {
  title: () => getLan('flight_order_change.navBarTitle'),
  load: async (form) => (form.ticket = await readFlightOrder(form.search.id!)),
  lines: ({ cabin, ticket, search }) =>
    ticket
      ? changeLines(cabin.finallyPrice, ticket.originalPrice, changeFeeOf(cabin, search.freeWillFlag))
      : [],
  call: 'submitPrivateChangeOrderBatchFlight',
  isChange: true,
  arrival: ({ ticket }, order) =>
    added({
      ...successorOf(ticket!, 'changeOrderId', readFlightOrder),
      facts: { ...traceOf(order), cabinName: order.cabinName },
      details: { read: withFare, facts: fareOf(order) },
      result: () => order,
    }),
  outcome: (due) => ({
    done: 'changed',
    notes: [getLan('personal_flight.changeSuccessTip'), due > 0 ? TIME_TO_PAY : TIME_TO_CONFIRM],
  }),
  start: '/src/pages/package-private/package-personal-flight/flight-apply-change/flight-apply-change',
}

export const kindOf = (
  { call, isChange, arrival }: PrivateRoad,
  form: PrivateForm,
): OrderKind<PrivateBooking, PrivateBooking> => ({
  ...paidPrivately,
  isChange,
  list: '/src/pages/package-personal/personal-order-list/personal-order-list/personal-order-list',
  settle: async (order) => (form.ticket ? withFeeNow(order, form) : order),
  async send(order) {
    const answer = await httpService[call](order)
    if (refusal(call, answer) === undefined) return order
    throw new Refused(supplierRefusal(answer.data))
  },
  async tellRefusal(reason) {
    if (!(await leadsToNewPrices(reason, form))) modal.showToast(reason)
  },
  arrival: (order) => arrival(form, order),
})
