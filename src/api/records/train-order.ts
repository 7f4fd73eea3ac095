import type { Id } from './common'
import type { BillCostCenter } from './flight-booking'
import type { OrderAttribution } from './flight-order'
import type { Train, TrainSeat } from './train'

/** One ticket of one traveller. Changing it or giving it back makes further orders. */
export interface TrainOrder {
  id: Id
  orderNum?: string
  /** Of the order that this one comes from. */
  orignalNum?: string
  ticketNum?: string
  /** O: booked, G: a change, T: given back. */
  orderType?: 'O' | 'G' | 'T'
  typeId?: Id
  originalOrderCreate?: { id: Id; totalAmount?: Id }
  changeOrderId?: Id
  refundOrderId?: Id
  toPrivateBillType?: Id

  /** Empty for a leader's booking, and in an emergency. */
  applyId?: Id
  /** Who booked it. */
  userId?: Id
  userCnName?: string
  /** Who travels. */
  replaceUserId?: Id
  replaceRankId?: Id
  passengerName?: string
  passengerMobile?: string
  idNumber?: string
  cid?: Id
  source?: string

  /**
   * 0 a seat is held until it is confirmed, 1 issued, 2 is being issued, 6 under review, 20 a seat is looked for; the rest
   * stand in `status-badges`.
   */
  orderStatus?: Id
  /** Of a refund, how far it has come. */
  orgOrderStatus?: Id
  /** 0 cancelled, 1 agreed, 2 waiting, 3 rejected, 4 closed. */
  aprvStatus?: Id
  /** What is left to confirm a held seat, in milliseconds. */
  payLastTimeSec?: Id
  /** 1 confirmed, 2 disputed. */
  comfirmStatus?: Id
  comfirmReason?: string
  corpPayType?: Id
  corpPersonType?: Id
  isEmergency?: Id
  isForbidEdit?: Id
  reimburseStatus?: Id

  /** The train's number. */
  flightNum?: string
  /** yyyy-MM-dd */
  startDate?: string
  endDate?: string
  /** HH:mm. When it arrives stands in `orderData`. */
  takeoffTime?: string
  dCityName?: string
  dCityId?: Id
  aCityName?: string
  aCityId?: Id
  /** The kind of seat. */
  cabinName?: string
  /** Kinds of seat within the traveller's standard, joined by commas. */
  chaibiaoDiscount?: string

  /** Of a change the difference in price and its fees; of a refund below 0. */
  totalAmount?: Id
  servicesFee?: Id
  /** Of a change: a share of the lower price, and of what is given back. */
  changeFee?: Id
  changeRefundFee?: Id
  checkRefundFee?: Id
  createDate?: string
  /** What the railway said. */
  dizMessage?: string

  /** May hold the mark "strictTrainCity": the cities aren't those of the application. */
  overproofReason?: string
  changeReason?: string
  rcExplain?: string
  refundReason?: string
  refundRcExplain?: string
  remark?: string
  reason?: string
  travelType?: string
  travelTypeId?: Id
  costItemID?: Id
  reimburseType?: Id
  alipayType?: Id
  isCostShare?: Id | boolean
  billCostCenters?: BillCostCenter[]
  orderCreateDetails?: OrderAttribution

  /** `TrainOrderData` as JSON text. */
  orderData?: string
}

/** What was booked. Every step of the order rewrites its state and seat here, too. */
export interface TrainOrderData {
  /** Always a text. */
  orderStatus?: string
  trainNum?: string
  /** Codes of the stations. */
  takeoffPort?: string
  landingPort?: string
  departureStationName?: string
  arrivalStationName?: string
  departureCityName?: string
  arrivalCityName?: string
  takeoffTime?: string
  landingTime?: string
  lastTimeText?: string
  cabinName?: string
  /** Of one ticket. */
  finallyPrice?: Id
  flightdata?: Partial<Train>
  cabindata?: Partial<TrainSeat>
  passengerList?: TrainPassenger[]
  bookedName?: string
  bookedPhone?: string
  contactName?: string
  contactPhone?: string
  contactEmail?: string
  userCnNameMobile?: string
  emergencyResaon?: string
  isCostShare?: Id | boolean
  ifRceiveWSeat?: Id
}

export interface TrainPassenger {
  userId?: Id
  userName?: string
  userCnName?: string
  mobilePhone?: string
  idNumber?: string
  idCard?: string
  email?: string
  /** "05车厢,12F", once there is one. */
  seatNo?: string
}

interface TrainOrdersOf {
  cid: Id
  userId: Id
  passengerMobile?: string
  /** The first row, from 0. */
  pageNum: number
  pageSize: number
}

/** By the days on which they were booked, yyyy-MM-dd. */
export interface TrainOrderQuery extends TrainOrdersOf {
  startDate: string
  endDate: string
}

export interface PastTrainOrderQuery extends TrainOrdersOf {
  archiveYear: Id
}

/** What was paid for a ticket that was given back, and what the railway keeps. */
export interface TrainRefundAmounts {
  totalAmountO?: Id
  checkRefundFeeT?: Id
  /** Below 0. */
  totalAmountT?: Id
  /** It had been changed before. */
  haveGorder?: boolean | Id
  totalAmountG?: Id
  changeFeeG?: Id
}

export interface TrainRefundCheck {
  /** In per cent. */
  returnRate?: Id
  returnCost?: Id
  returnPrice?: Id
}

export interface TrainRefund {
  id: Id
  orderNum?: string
  refundReason?: string
  refundRcExplain?: string
}
