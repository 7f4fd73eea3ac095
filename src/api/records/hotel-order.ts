import type { Id, InCompany } from './common'
import type { BillCostCenter } from './flight-booking'
import type { OrderAttribution } from './flight-order'
import type { HotelAttribution } from './hotel-booking'

/** The stay of one guest, or of two who share a room. Giving it back makes another order. */
export interface HotelOrder extends InCompany {
  id: Id
  /** The orders of one booking share it. */
  orderNum?: string
  /** Of the order that this one comes from. */
  orignalNum?: string
  /** O: booked, T: given back. */
  orderType?: 'O' | 'T'
  typeId?: Id
  refundOrderId?: Id
  /** Of a cost that the company leaves to the traveller. */
  toPrivateBillType?: Id
  /** Of what is given back: the state in which the booked order was. */
  orgOrderStatus?: Id

  /** Empty for a leader's booking, and in an emergency. */
  applyId?: Id
  /** Who booked it. */
  userId?: Id
  userCnName?: string
  /** Who stays there; of two the first. */
  replaceUserId?: Id
  replaceRankId?: Id
  passengerName?: string
  source?: string
  sellChannels?: Id

  /** 2 waits for approval, 3 for the hotel, 5 confirmed, 6 full, 8 on its way back, 10 given back, 14 cancelled. */
  orderStatus?: Id
  /** 0 cancelled, 1 agreed, 2 waiting, 3 rejected, 4 closed. */
  aprvStatus?: Id
  /** Of the traveller's part: 0 due, 1 paid, 5 being paid. */
  payStatus?: Id
  /** 1 confirmed, 2 disputed. */
  comfirmStatus?: Id
  comfirmReason?: string
  /** 0: the company pays, 1: the traveller does. */
  corpPayType?: Id
  corpPersonType?: Id
  reimburseStatus?: Id
  isEmergency?: Id
  isDifferentCity?: Id

  hotelId?: Id
  hotelName?: string
  address?: string
  phone?: string
  stars?: Id
  aCityId?: Id
  aCityName?: string
  /** BD-09. */
  baiduLon?: Id
  baiduLat?: Id
  roomName?: string
  breakfastDesc?: string
  /** yyyy-MM-dd; the end is the morning after the last night. */
  startDate?: string
  endDate?: string
  startTime?: string
  endTime?: string
  timeDesc?: string
  /** Nights. */
  liveCount?: Id
  /** 0 by the night, 1 by the hour, 3 a long stay. */
  hotelRoomType?: Id
  hourRoomStartTime?: string
  hourRoomEndTime?: string
  /** 1: the room is shared. */
  isChummage?: Id

  totalAmount?: Id
  originalPrice?: Id
  amountTax?: Id
  comPayAmount?: Id
  personPayAmount?: Id
  servicesFee?: Id
  chaibiaoDiscount?: Id
  createDate?: string
  payLastTime?: string
  /** What the hotel said. */
  dizMessage?: string

  /** Nights that were given back, joined by commas. */
  refundDate?: string
  refundDayCount?: Id
  refundType?: HotelRefundKind
  refundReason?: string
  refundRcExplain?: string
  /** Of a refund: what the hotel keeps. */
  checkRefundFee?: Id
  /** Of a refund by nights: what the others cost. */
  happenedFee?: Id

  /** May hold the mark "strictHotelCity": the city isn't the application's. */
  overproofReason?: string
  overApprovalFlg?: Id
  remark?: string
  reason?: string
  travelType?: string
  travelTypeId?: Id
  costItemID?: Id
  billCostCenters?: BillCostCenter[]
  orderCreateDetails?: OrderAttribution & HotelAttribution & HourRoomOfOrder

  /** `HotelStayData` as JSON text. */
  orderData?: string

  /** "showEvaluate": its guest can review it, "finishEvaluate": has done so. */
  isShowEvaluate?: string
}

interface HourRoomOfOrder {
  hotelRoomType?: Id
  hourRoomStartTime?: string
  hourRoomEndTime?: string
}

export interface HotelOrderPageQuery extends InCompany {
  userId: Id
  /** Counted from 1. */
  pageNum: number
  pageSize: number
  corpPayType: Id
}

export interface PastHotelOrderPageQuery extends HotelOrderPageQuery {
  model: 'his'
  archiveYear: Id
}

// ---- giving back ----

/** The last two: some of the nights. */
export type HotelRefundKind = 'totalRefund' | 'partRefund' | 'onLinePartRefund'

export interface HotelRefund {
  id: Id
  orderNum?: string
  refundReason: string
  refundReasonCode?: Id
  refundRcExplain?: string
  refundType?: HotelRefundKind
  /** By nights: "2025-05-01,2025-05-02". */
  refundDate?: string
}

/** Of one order of a batch. 200: on its way back. */
export interface HotelRefundAnswer {
  id: Id
  code?: Id
  message?: string
}

/** What the check before it says. */
export interface HotelRefundCheck {
  /** "200": it may be given back. */
  code?: Id
  message?: string
  data?: { refundType?: HotelRefundKind; partialRefundDate?: { date: string }[] }
}

export interface HotelRefundReason {
  id: Id
  paramValue: string
  value?: Id
}

// ---- reviews ----

export interface HotelReview {
  cId: Id
  cName?: string
  /** Who was the guest. */
  operator?: string
  appraise: string
  /** Out of 5. */
  score: Id
  orderNum: string
  hotelId?: Id
  hotelName?: string
  hotelCityName?: string
  hotelCityCode?: Id
  source?: string
  bookedPhone?: string
  roomName?: string
  checkinDate?: string
  imagesList?: { imageUrl: string; sort: number }[]
}

export interface StoredHotelReview {
  appraise?: string
  score?: Id
  createTime?: string
  /** Addresses of pictures. */
  imagesList?: string[]
}

/** 1: there is a review of this stay. */
export interface ReviewState {
  orderNum: string
  isReview: Id
}
