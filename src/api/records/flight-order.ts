import type { CostAttribution, Id } from './common'
import type { ExtInfo } from './flight'
import type { BillCostCenter } from './flight-booking'

/** One ticket of one traveller. Changing it or giving it back makes further orders. */
export interface FlightOrder {
  id: Id
  /** Several travellers' orders share it. */
  orderNum?: string
  /** Of the order that this one comes from. */
  orignalNum?: string
  ticketNum?: string
  returnNum?: string
  /** O: booked, G: a change, T: given back. */
  orderType?: 'O' | 'G' | 'T'
  typeId?: Id
  originalOrderCreate?: { id: Id }
  changeOrderId?: Id
  refundOrderId?: Id
  /** Of a cost that the company leaves to the traveller. */
  toPrivateBillType?: Id

  /** Empty for a leader's booking, and in an emergency. */
  applyId?: Id
  travelApplyNum?: string
  /** Who booked it. */
  userId?: Id
  userCnName?: string
  phone?: string
  /** Who travels. */
  replaceUserId?: Id
  passengerName?: string
  passengerMobile?: string
  rankName?: string
  cid?: Id
  source?: string

  /** 20000 and so on: see `status-badges`. */
  orderStatus?: Id
  ticketStatus?: string
  /** 0 cancelled, 1 agreed, 2 waiting, 3 rejected, 4 closed, 5 a draft, 6 waits for a private payment. */
  aprvStatus?: Id
  /** 1 confirmed, 2 disputed. */
  comfirmStatus?: Id
  comfirmReason?: string
  /** 0: the company pays, 1: the traveller does. */
  corpPayType?: Id
  corpPersonType?: Id
  isInternational?: Id
  isEmergency?: Id
  /** 1: may only be looked at. */
  isForbidEdit?: Id
  reimburseStatus?: Id

  flightNum?: string
  airlineName?: string
  /** yyyy-MM-dd, like `endDate`. */
  startDate?: string
  endDate?: string
  /** HH:mm. When it lands stands in `orderData`. */
  takeoffTime?: string
  dCityName?: string
  dCityId?: Id
  aCityName?: string
  aCityId?: Id
  cabinName?: string
  discount?: Id
  chaibiaoDiscount?: Id
  stops?: Id
  stopDesc?: string

  /** Of a change its fee and the difference in price; of a refund below 0. */
  totalAmount?: Id
  originalPrice?: Id
  airportPrice?: Id
  fuelPrice?: Id
  /** Of a change: by how much the new ticket costs more. */
  addFee?: Id
  checkChangeFee?: Id
  checkRefundFee?: Id
  preRefundFee?: Id
  createDate?: string
  payLastTime?: string
  /** What the supplier said. */
  dizMessage?: string

  /** May hold the mark "strictFlightCity": the cities aren't those of the application. */
  overproofReason?: string
  noLowestReason?: string
  noDueReason?: string
  emergencyResaon?: string
  changeReason?: string
  refundReason?: string
  rcExplain?: string
  refundRcExplain?: string
  remark?: string
  reason?: string
  travelType?: string
  travelTypeId?: Id
  costItemID?: Id

  isCostShare?: Id
  billCostCenters?: BillCostCenter[]
  orderCreateDetails?: OrderAttribution

  /** Words, or lists of `FeeRule` as JSON text. */
  changePolicy?: string
  refundPolicy?: string
  backPolicy?: string
  signPolicy?: string
  luggagePolicy?: string

  /** `FlightOrderData` as JSON text. Rows from elsewhere have the record itself, in `exDataMap`. */
  orderData?: string
  exDataMap?: FlightOrderData & { flightNum?: string; isRecuperation?: Id }
}

export interface FlightOrderData {
  passengerName?: string
  passengerMobile?: string
  idNumber?: string
  idType?: Id
  email?: string
  cname?: string
  cabin?: string
  takeoffPort?: string
  takeoffPortName?: string
  landingPort?: string
  landingPortName?: string
  fromTerminal?: string
  toTerminal?: string
  fromCity?: string
  toCity?: string
  planeType?: string
  takeoffTime?: string
  landingTime?: string
  hasMeal?: Id | boolean
  stopoverCity?: string
  shareFlag?: string
  shareAirlineName?: string
  shareFlightNum?: string
  finallyPrice?: Id
  fuelPrice?: Id
  airportPrice?: Id
  isBuyInsure?: Id
  isCostShare?: Id
  ifInternational?: Id
  isInternational?: Id
  legIds?: unknown
  extra?: string
  /** The list, or its JSON text. */
  extInfo?: ExtInfo[] | string
}

/** To what an order's costs are attributed. */
export interface OrderAttribution extends CostAttribution {
  /** What the traveller said after the trip. 0 or nothing: not yet, 1: confirmed, 2: disputed. */
  consumeConfirmFlag?: Id
  costItemId?: Id
}

export interface FlightOrderPageQuery {
  cid?: Id
  userId: Id
  passengerMobile?: string
  /** Counted from 1. */
  pageNum: number
  pageSize: number
  corpPayType?: Id
}

export interface PastFlightOrderPageQuery extends FlightOrderPageQuery {
  model: 'his'
  archiveYear: Id
}

/** What the platform says of the order that was given back, and of its change in between. */
export interface RefundPrices {
  finallyPriceO?: Id
  fuelPriceO?: Id
  airportPriceO?: Id
  checkRefundFeeT?: Id
  haveGorder?: boolean | Id
  addFeeG?: Id
  changeFeeG?: Id
}

export interface OfSupplier {
  cid: Id
  source?: string
}

/** Why somebody changes a ticket or gives it back. */
export interface TicketReason {
  name: string
  value?: string
  /** Y: the traveller wishes it, N: the airline has moved or cancelled the flight. */
  freeWillFlag?: string
}

export interface RefundRequest extends Pick<
  FlightOrder,
  'ticketNum' | 'source' | 'travelApplyNum' | 'travelType' | 'returnNum' | 'totalAmount'
> {
  cid: Id
  cname?: string
  billNum?: string
  refundReasonCode: string
  freewillFlag: 'Y' | 'N'
  explain: string
  /** The person's own words. */
  rcExplain: string
  supplierOrderNo: ''
  passengerName?: string
  passengerUserId?: Id
  fromCity?: string
  toCity?: string
  legIds?: unknown
  extra?: string
  billCostCenters: BillCostCenter[]
  refundAmount?: Id
}
