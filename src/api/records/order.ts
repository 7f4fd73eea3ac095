import type { Id, OfUser } from './common'

/** What has been booked for an application, as lists and checks see it. */
export interface ApplyOrder {
  /** The order or record itself, by which it is opened. */
  cid?: Id
  /** A bill type: 10002 hotel, 10003 flight, 10004 train, 10006 car, 10007 a subsidy record. */
  type?: Id
  billId?: Id
  /** By which suppliers of cars know a ride. */
  orderNum?: string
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
  userId?: Id
  replaceUserId?: Id
  userOtherId?: Id
  applyId?: Id
  airlineName?: string
  /** Of a flight or a train. */
  flightNum?: string
  costType?: string
  costTypeId?: Id
  orderTitle?: string
  /** The supplier's record as JSON text. */
  orderData?: string
  totalAmount?: Id
  refundType?: string
  /** The order that gives it back, which has a row of its own. */
  refundOrderId?: Id
  /** What giving it back has cost. */
  checkRefundFee?: Id
  /** The refunded nights: a range from the first to the morning after, or one by one. */
  refundDate?: string
}

export interface OwnOrdersQuery extends OfUser {
  passengerMobile?: string
  pageNum: 0
  pageSize: number
  /** The company's. */
  corpPayType: 0
}

/** An order of the company that its traveller is to pay. */
export type PrivateOrder = Pick<UnlinkedOrder, 'id' | 'typeId' | 'dCityName' | 'aCityName' | 'hotelName'>

export interface PrivateOrderQuery extends OfUser {
  pageNum: number
  pageSize: number
  /** 1: open, 2: under review, 3: done. */
  searchType: number
}

/** Somebody has to act at once, or it is lost: a room to pay, a seat to confirm. */
export interface PendingOrder extends PrivateOrder {
  /** Of a place on a train's waitlist, whatever `typeId` says. */
  hbOrderId?: Id
}

/** An order that belongs to no application yet. */
export interface UnlinkedOrder {
  id: Id
  cid?: Id
  /** See `orderTypeId`. */
  typeId?: Id
  /** "G": the change of an order. */
  orderType?: string
  orderStatus?: Id
  aprvStatus?: Id
  croPayType?: Id
  dCityName?: string
  aCityName?: string
  hotelName?: string
  costType?: string
  startDate?: string
  endDate?: string
  takeoffTime?: string
  airlineName?: string
  /** Of a flight or a train. */
  flightNum?: string
  cabinName?: string
  discount?: Id
  passengerName?: string
  /** Nights. */
  liveCount?: Id
  roomName?: string
  /** The booking as JSON text: of a hotel, with its guests. */
  orderData?: string
  passengerList?: { seatNo?: string }[]
  realFee?: Id
  servicesFee?: Id
  totalAmount?: Id
}

/** What somebody enters by hand for a trip: a subsidy, or a cost that no booking tells of. */
export interface CostType {
  id?: Id
  paramValue: string
  /** The name of its picture. */
  icon2?: string
}
