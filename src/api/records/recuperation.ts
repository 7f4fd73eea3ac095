import type { Id, InCompany } from './common'
import type { StayOrder } from './trip'

/** Where a stay for recuperation may be. */
export interface Province {
  id: Id
  name: string
  /** With its first two digits the codes of its cities begin. */
  code?: Id
}

/** How long a stay is: "3天2晚". */
export interface ProductSpec {
  id: Id
  name: string
  /** Both the first and the last one count. */
  days: number
}

export interface SentProvince {
  provinceCode: Id
  nameCn?: string
  name?: string
  code?: Id
}
export interface SentSpec {
  optValue: Id
  optName?: string
  /** Days, an underscore, nights. */
  code?: string
}

/** What is left of somebody's year: stays and days in the home province, and elsewhere. */
export interface Qualification {
  userId: Id
  userName?: string
  unUseCount?: Id
  unUseDay?: Id
  outUnUseCount?: Id
  outUnUseDay?: Id
}

// ---- what is sold ----

export interface HouseQuery extends InCompany {
  /** Numbered from 1. */
  pageIndex: number
  pageSize: number
  /** yyyy-MM-dd */
  checkinDate: string
  provinceId: Id
  keyword: string
  isOutOfProvince: '0' | '1'
  days?: number
}

/** A house in a list, with the packages of one length. */
export interface HouseRow {
  hotelId: Id
  hotelName: string
  cityName?: string
  picture?: string
  /** With marks for new lines. */
  desc?: string
  days?: Id
  source?: string
  /** 1: nothing is left. */
  isSaleOut?: Id
  /** Other than 0: the platform wants the house greyed. */
  stateCode?: Id
}

export interface House extends Partial<HouseRow> {
  address?: string
  districtZoneName?: string
  businessZoneName?: string
  cityCode?: Id
  /** Markup. */
  description?: string
  images?: { imageName?: string; imageUrl?: string }[]
  lat?: Id
  lon?: Id
  rooms?: StayProduct[]
  /** What a day may cost; not every platform says it. */
  recuperationStandard?: Id
}

/** A package: so many days in one kind of room. */
export interface StayProduct {
  productId: Id
  roomId?: Id
  roomName: string
  days?: Id
  /** "3天2晚" */
  productSpec?: string
  price?: Id
  /** Of each night, with the rooms that are left. */
  dailyPrices?: { price: Id; count?: Id }[]
  breakfastDesc?: string
  bedType?: string
  area?: Id
  windowType?: string
  supportSpecialInvoice?: Id
  tags?: string[]
  /** What comes with it, joined by "@". */
  policyIntro?: string
  /** 0 never given back, 1 for some time, 2 free of charge. */
  cancelType?: Id
  /** Markup. */
  cancelRule?: string
}

// ---- what is booked ----

/** A stay, or what was given back of it. Its states are those of hotels. */
export interface RecuperationOrder extends StayOrder {
  /** yyyy-MM-dd HH:mm:ss */
  createTime?: string
  payLastTime?: string
  productSpec?: string
  desc?: string
  cancelRule?: string
  checkiner?: string
  checkinerPhone?: string
  checkinerIdNumber?: string
  contactName?: string
  contactPhone?: string
  memo?: string
  travelApplyId?: Id
  travelReason?: string
  aprvStatus?: Id
  payStatus?: Id
  personPayAmount?: Id
  refundType?: string
  /** What was given back stands in an order of its own. */
  refundOrderId?: Id
  /** What giving it back has cost. */
  refundAmount?: Id
  refundReason?: string
  /** The supplier's word on what went wrong. */
  dizMessage?: string
}

export interface StayBooking extends InCompany {
  hotelId?: Id
  hotelName?: string
  checkinDate: string
  days?: Id
  productId: Id
  totalAmount: number
  travelers: { userId?: Id }[]
  travelApplySyncDTO: { applyId?: Id; [field: string]: unknown }
  [field: string]: unknown
}
