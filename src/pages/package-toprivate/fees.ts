/*
 * Works out from the fields of one order what is asked of its traveller and how the order is
 * shown. Most of it branches on isKind, which compares type codes, and on isWhole, which decides
 * between the full price and a mere fee. The sums in owed.ts rest on the same two, so a change to
 * them moves both the list and what is due at the cashier. Orders are read here, not altered.
 */
import type { PrivateFee } from '@/api/records/private-fee'
import { codeIs } from '@/api/result'
import { isByHour } from '@/utils/hotel/room-types'
import type { BillState } from '@/components/text/corner-state/corner-state'
import { firstGuestOf } from '@/components/order/hotel/stay'
import { format, getLan } from '@/locales'
import { billTypeTravel as bill, orderTypeId } from '@/utils/common'
import { compDate } from '@/utils/DateUtil'
import { dayAndWeekday, dayText, periodText } from '@/utils/day-text'
import type { Amount } from '@/utils/money'
import { wayText } from '@/utils/way-text'

/** What lists and pages say of orders that their travellers pay. */

const { flight, hotel, train, recuperation } = orderTypeId
/**
 * True if one of the kinds fits. They are made numbers first, since callers may pass them as
 * strings; without kinds it is false.
 */
export const isKind = ({ typeId }: PrivateFee, ...kinds: (number | string)[]) =>
  kinds.some((kind) => codeIs(typeId, Number(kind)))

/**
 * Exported because owed.ts also writes it into orders, so that a whole booking counts as taken
 * over.
 */
export const TAKEN_OVER = 2
export const isTakenOver = ({ corpPersonType }: PrivateFee): boolean => codeIs(corpPersonType, TAKEN_OVER)

/** The whole price is the traveller's, not only a fee: a booking stands in the list for no other reason. */
export const isWhole = (order: PrivateFee): boolean => isTakenOver(order) || order.orderType === 'O'

/**
 * Hotel and recuperation carry the same bill type under G and T, so for them it doesn't matter
 * which one is looked up.
 */
const billTypes = [
  { typeId: flight, G: bill.toPrivateFlightChange, T: bill.toPrivateFlightRefund },
  { typeId: train, G: bill.toPrivateTrainChange, T: bill.toPrivateTrainRefund },
  { typeId: hotel, G: bill.toPrivateHotelRefund, T: bill.toPrivateHotelRefund },
  { typeId: recuperation, G: bill.recuperateOrderRefundApprove, T: bill.recuperateOrderRefundApprove },
]

/** Under which its approvers know it. */
export function feeBillType(order: PrivateFee): string {
  // Any order type but G is looked up as a refund, a missing one too. A kind without a row gives
  // an empty string.
  const types = billTypes.find(({ typeId }) => isKind(order, typeId))
  return types?.[order.orderType === 'G' ? 'G' : 'T'] ?? ''
}

/**
 * Recuperation has no entry, so orderState leaves its `type` undefined.
 */
const orderTypes: Record<string, string> = {
  [flight]: bill.flight,
  [hotel]: bill.hotel,
  [train]: bill.train,
}

/** How it stands with its supplier, before anybody has taken it over. */
export function orderState(order: PrivateFee): BillState {
  const { typeId, orderStatus, payStatus, personPayAmount } = order
  // All three must hold. With payStatus 5, personPayAmount '120' and orderStatus 3 the result is
  // 0, unpaid; without an amount, Number gives NaN, the comparison fails and it is 1.
  const isUnpaid = codeIs(payStatus, 0, 5) && Number(personPayAmount) > 0 && codeIs(orderStatus, 3)
  const { aprvStatus, corpPayType, corpPersonType } = order
  return {
    type: orderTypes[String(typeId)],
    billStatus: orderStatus,
    aprvStatus,
    payStatus: isUnpaid ? 0 : 1,
    corpPayType,
    corpPersonType,
  }
}

const icons: [number | string, string][] = [
  [flight, 'plane'],
  [hotel, 'hotel'],
  [train, 'train'],
  [recuperation, 'recuperation'],
]
/**
 * The first row that fits wins; a kind that has none gets the receipt.
 */
export const iconOf = (order: PrivateFee): string =>
  icons.find(([typeId]) => isKind(order, typeId))?.[1] ?? 'receipt'

/**
 * Flights and trains are named by their way, all else by the hotel, or by nothing if that has no
 * name.
 */
export const titleOf = (order: PrivateFee): string =>
  isKind(order, flight, train) ? wayText(order.dCityName, order.aCityName) : (order.hotelName ?? '')

export function datesOf(order: PrivateFee): string {
  // The defaults stand in for undefined alone, not for null.
  const { startDate = '', endDate = '', takeoffTime = '', hourRoomStartTime, hourRoomEndTime } = order
  // Trips return first, so the checks below only concern stays. The trim removes the space that is
  // left when there is no takeoff time.
  if (isKind(order, flight, train)) return `${dayAndWeekday(startDate)} ${takeoffTime}`.trim()
  if (isByHour(order)) return `${dayText(startDate)} ${hourRoomStartTime ?? ''}-${hourRoomEndTime ?? ''}`
  // A stay from 2027-05-01 to 2027-05-03 counts two nights.
  const nights = format(getLan('totalNightText'), [compDate(startDate, endDate)])
  const label = isKind(order, recuperation) ? getLan('toPrivate.refundDateLabel') : ''
  return `${label}${periodText(startDate, endDate)} ${nights}`
}

/**
 * A hotel order without a first guest falls back to the passenger's name, like other kinds.
 */
export const travellerOf = (order: PrivateFee): string =>
  (isKind(order, hotel) && firstGuestOf(order)) || order.passengerName || ''

/** What is asked of the traveller for this one. */
export function feeOf(order: PrivateFee): Amount {
  // Has to come before isWhole: even a booking for recuperation asks for personPayAmount, not for
  // its total.
  if (isKind(order, recuperation)) return order.personPayAmount
  if (isWhole(order)) return order.totalAmount
  // A flight change with a fee of 30 and a total of 90 asks 30 here; taken over, it has already
  // returned 90 above. A hotel's change asks for the refund fee.
  return order.orderType === 'G' && !isKind(order, hotel) ? order.checkChangeFee : order.checkRefundFee
}

/** The tabs of the list, as the platform counts them. */
export const tabs = { open: 1, inReview: 2, done: 3 } as const

/** `corpPersonStatus`: how far it is with what the company doesn't bear. */
export const feeStatus = { inReview: 2, agreed: 4, paid: 5 } as const

/** The codes of `to_private_order_status`. */
export const feeStates = { open: 0, paid: 1, agreed: 2, inReview: 3, rejected: 4 } as const

/**
 * Reads `aprvstatus`, all in lower case, which is another field than the `aprvStatus` that
 * orderState passes on.
 */
export function feeState({ aprvstatus, corpPersonStatus }: PrivateFee, tab: number): number {
  if (tab === tabs.inReview) return feeStates.inReview
  // On the last tab, whatever isn't paid counts as agreed.
  if (tab === tabs.done) return codeIs(corpPersonStatus, feeStatus.paid) ? feeStates.paid : feeStates.agreed
  return codeIs(aprvstatus, 3) ? feeStates.rejected : feeStates.open
}
