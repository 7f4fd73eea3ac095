/*
 * Picks the page on which a flight bill opens: one approver page serves all four bill types, and
 * only plain orders can lead elsewhere.
 */
import { billTypeTravel, orderType } from '@/utils/common/codes'
import { looseEqual } from '@/utils/commonUtil'
import { page, type BillPages } from '../bill-pages'

const approver = page('flight/flight-order-details/order-detail-leader/order-detail-leader')
/**
 * Reached only when refunds are approved, orderType is T and isEmergency isn't 1; a T order with
 * isEmergency 1 opens the common approver page.
 */
const refund = page('flight/flight-order-details/order-detail-leader-refund/order-detail-leader-refund')

export const billPages: Record<string, BillPages> = {
  [billTypeTravel.flight]: {
    /** Refunds have a page of their own where the company has them approved; emergencies never do. */
    approver: (bill, areRefundsApproved) =>
      areRefundsApproved && bill.orderType === orderType.T && !looseEqual(bill.isEmergency, 1)
        ? refund
        : approver,
    traveller: page('flight/flight-order-details/order-detail/order-detail'),
  },
  [billTypeTravel.flightChange]: {
    approver,
    traveller: page('flight/flight-order-details/order-detail-change/order-detail-change'),
  },
  [billTypeTravel.toPrivateFlightRefund]: { approver, isOnlyToDecide: true },
  [billTypeTravel.toPrivateFlightChange]: { approver, isOnlyToDecide: true },
}
