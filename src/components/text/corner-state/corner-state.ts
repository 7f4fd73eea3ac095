/*
 * Picks the badge for a bill from its type and its status codes. `cornerBadge` looks the type up
 * in `badgeOf`, and the function found there hands the codes that its kind needs to a converter
 * from `status-badges`. A type outside the table counts as an application if `kindOfBill` knows
 * it, and otherwise gives undefined.
 */
import type { Id } from '@/api/records/common'
import { kindOfBill } from '@/utils/application-kinds'
import { billTypeTravel as bill } from '@/utils/common'
import * as badges from '@/utils/status-badges'

type Code = Id | null

/** A bill as its list or page has it from the platform. */
export interface BillState {
  type?: Code
  billStatus?: Code
  aprvStatus?: Code
  payStatus?: Code
  corpPayType?: Code
  corpPersonType?: Code
}

/**
 * Fits a converter that needs nothing but the status to the table, whose functions take the whole
 * state.
 */
const byStatus =
  (badge: (status?: Code) => badges.StatusBadge) =>
  ({ billStatus }: BillState) =>
    badge(billStatus)

const application = byStatus(badges.converyTravelApplyOrderStatus)
const personalPayment = byStatus(badges.converyToPrivateOrderStatus)
const flight = ({ billStatus, corpPayType, aprvStatus, corpPersonType }: BillState) =>
  badges.converyFlightOrderStatus(billStatus, corpPayType || 0, aprvStatus, corpPersonType)

const badgeOf: Record<string, (state: BillState) => badges.StatusBadge> = {
  [bill.flight]: flight,
  [bill.flightChange]: flight,
  // The converters take their codes by position, and the positions differ: here the pay status
  // stands third, while for flights the pay type stands second.
  [bill.hotel]: ({ billStatus, aprvStatus, payStatus, corpPersonType }) =>
    badges.converyHoteltOrderStatus(billStatus, aprvStatus, payStatus, corpPersonType),
  [bill.train]: ({ billStatus, aprvStatus, corpPersonType }) =>
    badges.converyTraintOrderStatus(billStatus, aprvStatus, corpPersonType),
  [bill.account]: byStatus(badges.converyCostConfirmOrderStatus),
  [bill.insure]: byStatus(badges.converyInsureOrderStatus),
  [bill.toPrivateFlightRefund]: personalPayment,
  [bill.toPrivateFlightChange]: personalPayment,
  [bill.toPrivateTrainRefund]: personalPayment,
  [bill.toPrivateTrainChange]: personalPayment,
  [bill.toPrivateHotelRefund]: personalPayment,
  [bill.recuperateOrderRefundApprove]: personalPayment,
  [bill.trainAlternate]: byStatus(badges.converyAlternateTrainOrderStatus),
  [bill.trainAlternateBatch]: byStatus(badges.converyAlternateTrainBatchOrderStatus),
}

/**
 * `String` lets 10003 and '10003' find the same entry.
 */
export const cornerBadge = (state: BillState): badges.StatusBadge | undefined =>
  (badgeOf[String(state.type)] ?? (kindOfBill(state.type) && application))?.(state)
