import type { Id, OfUser } from './common'
import type { BillCostCenter } from './flight-booking'
import type { PrivateOrder } from './order'

/** A company order that its traveller is to pay, in whole or in part. */
export interface PrivateFee extends PrivateOrder {
  /** O: booked, G: a change, T: given back. */
  orderType?: 'O' | 'G' | 'T'
  /** A booking shares it with its changes and refunds, and with colleagues. */
  orderNum?: string
  applyId?: Id
  cid?: Id
  userId?: Id
  replaceUserId?: Id
  passengerName?: string
  startDate?: string
  endDate?: string
  takeoffTime?: string
  /** 1: by the hour. */
  hotelRoomType?: Id
  hourRoomStartTime?: string
  hourRoomEndTime?: string
  /** The booking as JSON text: of a hotel, with its guests. */
  orderData?: string
  checkChangeFee?: Id
  checkRefundFee?: Id
  totalAmount?: Id
  servicesFee?: Id
  /** Of recuperation: what is asked. Of a hotel: its guest's part, which a refund gives back as a negative amount. */
  personPayAmount?: Id
  refundAmount?: Id
  /** 2: its traveller has taken it over. */
  corpPersonType?: Id
  corpPayType?: Id
  /** 2 under review, 4 the company pays after all, 5 paid. */
  corpPersonStatus?: Id
  /** 3: its approvers have said no. The order's own approval is `aprvStatus`. */
  aprvstatus?: Id
  aprvStatus?: Id
  orderStatus?: Id
  /** Of a train's refund: its own state, where `orderStatus` is that of the ticket. */
  orgOrderStatus?: Id
  payStatus?: Id
  isCostShare?: Id
  billCostCenters?: BillCostCenter[]
}

export interface TakeOver extends OfUser {
  /** 1: the traveller pays, 0: the company. */
  corpPayType: 0 | 1
  orderNums: string[]
}
