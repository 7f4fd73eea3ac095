import type { Id } from './common'

/** What has been booked for an application, as lists and checks see it. */
export interface ApplyOrder {
  billId?: Id
  /** See `orderTypeId`. */
  typeId?: Id
  orderStatus?: Id
  aprvStatus?: Id
  payStatus?: Id
  corpPayType?: Id
  corpPersonType?: Id
  /** 1: reimbursed. */
  reimburseStatus?: Id
  startDate?: string
  endDate?: string
  startCity?: string
  endCity?: string
  userCnName?: string
  orderTitle?: string
  /** The supplier's record as JSON text. */
  orderData?: string
  totalAmount?: Id
  refundType?: string
  /** The refunded nights: a range from the first to the morning after, or one by one. */
  refundDate?: string
}
