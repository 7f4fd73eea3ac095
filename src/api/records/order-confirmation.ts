import type { Id, OfUser } from './common'

/** What its traveller says of an order after the trip: 0 nothing yet, 2 something is wrong with it, 1 it was consumed so. */
export type Confirmation = 0 | 1 | 2

export interface OrderToConfirm {
  id: Id
  /** An order shares it with its change and its refund. */
  orderNum?: string
  typeId: Id
  orderType?: string
  orderStatus?: Id
  aprvStatus?: Id
  corpPersonType?: Id
  userId?: Id
  replaceUserId?: Id
  passengerName?: string
  applyId?: Id
  applyType?: Id
  dCityName?: string
  aCityName?: string
  startCity?: string
  endCity?: string
  startName?: string
  endName?: string
  hotelName?: string
  roomName?: string
  liveCount?: Id
  startDate?: string
  endDate?: string
  takeoffTime?: string
  airlineName?: string
  flightNum?: string
  cabinName?: string
  /** In tenths of the full fare. */
  discount?: Id
  seatNo?: string
  totalAmount?: Id
  /** What the traveller has paid above the standard. */
  personPayAmount?: Id
  /** The booking, as a text. */
  orderData?: unknown
}

/** A trip, whose orders are confirmed together. */
export interface TripToConfirm {
  id: Id
  applyType?: Id
  reason?: string
  startDate?: string
  endDate?: string
  confirmDate?: string
  orderCreateList?: OrderToConfirm[]
}

export interface OrderFilter {
  /** Empty for all kinds. */
  typeId: Id
  startDate: string
  endDate: string
  inputSearchStr: string
}

export interface ConfirmationQuery extends OfUser, Partial<OrderFilter> {
  pageNum: number
  pageSize: number
  comfirmStatus: Confirmation
}

export interface SentConfirmation extends OfUser {
  /** Orders, or whole applications. */
  idList: Id[]
  comfirmStatus: Exclude<Confirmation, 0>
  suggest: string
}
