import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { getLan, textFor, type Branch } from '@/locales'
import { isNullOrUndefined } from './commonUtil'
import { billTypeTravel } from './common'

/**
 * Turns the status code of an order, an application or a bill into the badge that shows it. The same words have the same
 * colour, whatever they are said of: blue is as it should be, orange waits, green is done, red has failed,
 * grey is over.
 */

export interface StatusBadge {
  /** Nothing where the code has no text. */
  text?: string
  icon: string
  className: string
  bgClassName: string
  /** A small tag in lists: "tbc01" in progress, "tbc03" failed. */
  labelClass: string
  /** The order is booked or on its way; a change of its application must keep its dates. */
  isCheckStatus: boolean
}

type Code = Id | null | undefined

// ---- how a status looks ----

interface Look {
  colour?: 'c1' | 'c2' | 'c3' | 'c4' | 'c5'
  tag?: 'tbc01' | 'tbc03'
  isLive?: boolean
}
type Looks = Record<string, Look>

const blue: Look = { colour: 'c1' }
const orange: Look = { colour: 'c2' }
const red: Look = { colour: 'c3' }
const grey: Look = { colour: 'c4' }
const green: Look = { colour: 'c5' }
const pending: Look = { ...orange, tag: 'tbc01' }
const failed: Look = { ...red, tag: 'tbc03' }
const live = (look: Look): Look => ({ ...look, isLive: true })

const flightOrder: Looks = {
  30000: grey,
  31000: pending,
  40000: live(blue),
  40100: live(pending),
  40200: failed,
  50201: live(pending),
  50202: blue,
  50203: failed,
  50301: live(pending),
  50302: blue,
  50303: failed,
  70000: pending,
  70001: pending,
  70002: blue,
  70003: red,
  80001: pending,
  80002: blue,
  80003: failed,
  90001: pending,
}

const hotelOrder: Looks = {
  0: blue,
  1: live(pending),
  2: live(pending),
  3: live(pending),
  5: live(blue),
  6: failed,
  7: grey,
  8: live(pending),
  10: blue,
  14: grey,
  9999: green,
}

const trainOrder: Looks = {
  0: pending,
  1: live(blue),
  2: live(pending),
  3: failed,
  4: live(pending),
  5: blue,
  6: live(orange),
  7: grey,
  8: pending,
  9: blue,
  10: failed,
  11: blue,
  12: failed,
  13: live(pending),
  14: blue,
  15: failed,
  16: pending,
  17: green,
  18: failed,
  20: pending,
}

const carOrder: Looks = {
  701: blue,
  702: blue,
  703: blue,
  704: green,
  705: grey,
  706: failed,
  707: pending,
  708: blue,
  709: pending,
  710: blue,
}

const approval: Looks = { 0: grey, 1: blue, 2: pending, 3: failed, 4: grey, 5: grey, 6: pending }
const application: Looks = { 0: grey, 1: blue, 2: orange, 3: red, 4: grey, 5: grey }
const costConfirmation: Looks = { '-1': grey, 0: orange, 1: blue, 2: red }
const insurance: Looks = { 1: blue, 2: orange, 3: red, 4: orange, 5: blue, 6: red }
const payment: Looks = { 0: orange, 5: orange, 1: blue }
const personalPayment: Looks = { 0: orange, 1: blue, 2: blue, 3: orange, 4: red }
const waitlistOrder: Looks = { 1: orange, 4: orange, 5: grey, 6: red, 7: blue, 8: red, 9: red, 10: red }
const waitlistBatch: Looks = { 0: orange, 1: blue, 2: red, 3: red }

// ---- the badges ----

const textOf = (table: Branch, code: Code) => textFor(table, String(code))

const show = (text: string | undefined, { colour, tag, isLive = false }: Look = {}): StatusBadge => ({
  text,
  icon: '',
  className: colour ? `color-state-${colour}` : '',
  bgClassName: colour ? `bg-color-state-${colour}` : '',
  labelClass: tag ?? '',
  isCheckStatus: isLive,
})

/** `table` names the language table with the texts. */
const badge =
  (table: Branch, looks: Looks = {}) =>
  (code?: Code): StatusBadge =>
    show(textOf(table, code), looks[String(code)])

export const converyOrderAprvStatus = badge('order_aprv_status', approval)
const converyPayStatus = badge('pay_status', payment)
export const converyTravelApplyOrderStatus = badge('apply_order_status', application)
export const converyCostConfirmOrderStatus = badge('cost_order_status', costConfirmation)
export const converyInsureOrderStatus = badge('insure_order_status', insurance)
export const converyToPrivateOrderStatus = badge('to_private_order_status', personalPayment)
export const converyAlternateTrainOrderStatus = badge('alternateOrder.status', waitlistOrder)
export const converyAlternateTrainBatchOrderStatus = badge('alternateOrder.batchStatus', waitlistBatch)
export const converyPushBillStatus = badge('push_bill_status')
export const converCarApplyType = (type?: Code): string | undefined => textOf('car_apply_type', type)

export const converCarOrderStatus = badge('car_order_status', carOrder)

// ---- orders whose approval or payment goes before their own status ----

const isUndecided = (aprvStatus: Code): boolean => !isNullOrUndefined(aprvStatus) && !codeIs(aprvStatus, 1)

/** An order converted to personal payment (`corpPersonType` 1) needs no approval any more. */
const approvalFirst =
  (own: (status?: Code) => StatusBadge) =>
  (status?: Code, aprvStatus?: Code, corpPersonType?: Code): StatusBadge =>
    isUndecided(aprvStatus) && !codeIs(corpPersonType, 1) ? converyOrderAprvStatus(aprvStatus) : own(status)

export const converyTraintOrderStatus = approvalFirst(badge('train_order_status', trainOrder))

const hotelBadge = approvalFirst(badge('hotel_order_status', hotelOrder))
export const converyHoteltOrderStatus = (
  status?: Code,
  aprvStatus?: Code,
  payStatus?: Code,
  corpPersonType?: Code,
): StatusBadge =>
  codeIs(payStatus, 0) ? converyPayStatus(payStatus) : hotelBadge(status, aprvStatus, corpPersonType)

const flightBadge = badge('flight_order_list.orderStatus', flightOrder)
export function converyFlightOrderStatus(
  status?: Code,
  corpPayType?: Code,
  aprvStatus?: Code,
  corpPersonType?: Code,
): StatusBadge {
  const isForCompany = corpPersonType === '' || codeIs(corpPersonType, 0)
  if (isUndecided(aprvStatus) && isForCompany) return converyOrderAprvStatus(aprvStatus)
  if (!codeIs(status, 20000)) return flightBadge(status)

  const isUnpaid = codeIs(corpPayType, 1)
  const isInReview = codeIs(aprvStatus, 2)
  const [unpaid, booked, inReview] = getLan<string[]>('flight_order_list.orderStatus.20000', [])
  const text = isUnpaid ? unpaid : isInReview && !codeIs(corpPersonType, 1) ? inReview : booked
  return show(text, live(isUnpaid || isInReview ? pending : { ...blue, tag: 'tbc01' }))
}

// ---- a snapshot of an application's orders ----

/** Cancelled and failed orders, by the type of their bill. */
const gone: Record<string, number[]> = {
  [billTypeTravel.hotel]: [6, 14],
  [billTypeTravel.flight]: [30000, 40200],
  [billTypeTravel.flightChange]: [30000, 40200],
  [billTypeTravel.train]: [3, 7],
  [billTypeTravel.car]: [705],
}

/** A snapshot leaves them out. */
export function filterSnapshotStatus<Order extends { type?: Code; orderStatus?: Code }>(
  orders: Order[],
  isSnapshot?: boolean,
): Order[] {
  if (!isSnapshot) return orders
  return orders.filter(({ type, orderStatus }) => !codeIs(orderStatus, ...(gone[String(type)] ?? [])))
}
