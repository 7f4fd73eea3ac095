import type { Traveller } from './application'
import type { Id, InCompany } from './common'

/** Hotels, from the search to the price of a night. */

/** A traveller with what a night may cost for him or her. */
export interface HotelGuestWithStandard extends Traveller {
  userName?: string
  compName?: string
  travelerRankId?: Id
  /** A night, in yuan. */
  chaibiaoDiscount?: Id
  /** 1: nobody's standard is lower. */
  isLowestTerm?: Id
  /** Above the standard: 0 may be booked, 1 may not, 2 isn't shown. */
  rankOverStandardControl?: Id
}

/** By whose standard the rooms are judged. Mind the spelling of the standard. */
export interface LowestGuest {
  userId: Id
  checkinerName?: string
  checkinerPhone?: string
  idNumber?: string
  rankId?: Id
  costCenterId?: Id
  costCenterName?: string
  term?: Id
  chaibiaodiscount?: Id
}

/** Two people in one room. */
export interface SharedRoom {
  key: string
  p1: RoomMate
  p2: RoomMate
  totalStandard: number
  /** Booked with the next order. */
  checked?: boolean
}

/** A place that nobody has taken yet has no `name`. */
export interface RoomMate extends Partial<HotelGuestWithStandard> {
  name?: string
  /** The room's place in the list, from "0". */
  roomNo?: string
  standard?: number
  /** Of the room's costs: "50%". */
  percent?: string
  costPercentage?: number
}

/** What a list of hotels is asked for. What doesn't matter is left out, empty or 0. */
export interface HotelQuery extends InCompany {
  userId?: Id
  cname?: string
  /** From 1. */
  pageIndex: number
  pageSize: number
  cityId: Id
  cityName?: string
  cityCode?: Id
  districtId?: Id
  districtName?: string
  /** yyyy-MM-dd; for an hour room both are the same day. */
  checkinDate: string
  checkoutDate: string
  /** 1: by the hour. */
  hotelRoomType?: Id
  productType?: string
  personList?: HotelGuestWithStandard[]
  checkiner?: Partial<LowestGuest>
  isOpenCohabitation?: boolean
  cohabitationInfo?: SharedRoom[]
  /** Only what is within the standard. */
  fuHeChaiBiao?: boolean
  /** For others than whoever books. */
  isHotelBook?: boolean
  isZaiCiYuDing?: string
  /** 1 and 10000: any. */
  roomPriceStart?: Id
  roomPriceEnd?: Id
  /** "0,1,2", "3", "4", "5" or "". */
  stars?: string
  sortField?: 'DEFAULT' | 'DISTANCE' | 'PRICE' | ''
  sortAscOrDesc?: 'ASC' | 'DESC'
  keyword?: string
  hotelName?: string
  hotelId?: Id
  /** GCJ-02, like all points that people choose. */
  lat?: Id
  lon?: Id
  /** In metres. */
  radius?: Id
  businessZoneId?: Id
  /** The same, of a place from the city selector. */
  bussinessZoneId?: Id
  districtZoneId?: Id
  /** Several, joined by commas, like `facilitiesCodes`. */
  hotelBrandIds?: Id
  facilitiesCodes?: string
  centerPort?: Id
  type?: Id
  score?: Id
  dataType?: Id
  /** "1" agreements, "3" what the platform prefers, "1,3" or "". */
  sellChannels?: string
  platform?: string
}

export interface HotelPage {
  hotels?: HotelRow[]
  totalPage?: number
  totalRecord?: number
  /** Why there is no list. */
  message?: string
}

export interface HotelRow {
  hotelId: Id
  hotelName: string
  bigPicture?: string
  picture?: string
  address?: string
  phone?: string
  stars?: Id
  /** Holds 1 for the company's own agreement, 2 for a group's. */
  vipHotel?: Id
  sellChannels?: Id
  productType?: string
  /** The supplier. */
  source?: string
  cityCode?: Id
  districtZoneName?: string
  businessZoneName?: string
  /** In metres; only from a place that was named. */
  distance?: Id
  /** Missing or 0: nobody knows yet. */
  lowestPrice?: Id
  /** 1: full. */
  isSaleOut?: Id
  /** Codes, joined by commas. */
  commonFacilities?: string
  instantConfirmation?: Id
  isPeaceRoom?: Id
  /** Several, joined by commas. */
  tagName?: string
  /** "92%"; "0%": nobody has said anything. */
  score?: string
  /** BD-09. */
  longitude?: Id
  latitude?: Id
  iconPath?: string
}

export interface HotelDetailQuery extends InCompany {
  hotelId: Id
  hotelName?: string
  checkinDate: string
  checkoutDate: string
  productType?: string
  sellChannels?: Id
  hotelSrc?: string
  /** 1: by the hour. */
  hotelRoomType?: Id
}

export interface HotelDetail {
  hotelId?: Id
  hotelName?: string
  phone?: string
  address?: string
  districtZoneId?: Id
  districtZoneName?: string
  businessZoneName?: string
  openTime?: string
  star?: Id
  vipHotel?: Id
  source?: string
  sellChannels?: Id
  bigPicture?: string
  picture?: string
  /** Addresses of pictures. */
  imagesBanner?: string[]
  images?: HotelPhoto[]
  /** GCJ-02. */
  lat?: Id
  lon?: Id
  baiduLat?: Id
  baiduLon?: Id
  /** Several, separated by "、" or ",". */
  basisServiceSet?: string
  facilitiesV2?: Record<string, { propName: string }[]>
  roomCount?: Id
  hotelFacilityInfo?: {
    basicFacilities?: string
    facilityDetail?: { facilityGroupName: string; facilityGroupList: string }[]
  }
  /** Markup, like all that hotels write about themselves. */
  longBrief?: string
  firstCheckInDesc?: string
  lastCheckOutDesc?: string
  parkingInfo?: string
  importantNotifyInfo?: string
  rooms?: HotelRoom[]
  /** Why there is no hotel. */
  message?: string
}

export interface HotelPhoto {
  imageTypeName: string
  smallPicUrl: string
}

export interface HotelRoom {
  roomTypeId?: Id
  roomName?: string
  /** Holds "大床", "双床" or "大/双床". */
  bedType?: string
  area?: Id
  floor?: string
  lowestPrice?: Id
  /** 0: full; without it nobody knows. */
  hadRoom?: Id
  supplierCode?: string
  rateplanCode?: string
  cancelType?: string
  cancelRule?: string
  /** The words for it, or ''. */
  instantConfirmation?: string
  /** Of a full room there may be none. */
  products?: HotelProduct[]
}

/** One of a room's rates. */
export interface HotelProduct {
  productId: Id
  roomTypeId?: Id
  productType?: string
  source?: string
  vipHotel?: Id
  sellChannels?: Id
  bedType?: string
  windowType?: string
  broadNetDesc?: string
  /** "无早", "单早", "双早" and the like. */
  breakfastDesc?: string
  /** "免费退订", "限时退订", "限时取消" or "不可退订". */
  cancelType?: string
  /** Markup. */
  cancelRule?: string
  supportSpecialInvoice?: Id | boolean
  serviceFee?: Id
  hotelSpecialServiceList?: { serviceName: string }[]
  /** Of a night. */
  avgPrice: Id
  /** Of the stay. */
  totalAmount?: Id
  dailyPrices: NightPrice[]
  hourlyRoomDetail?: HourlyRoom
}

export interface NightPrice {
  date?: string
  price: Id
  feeRate?: Id
  /** How many rooms are left. */
  count?: Id
}

/** Between which hours the room may be used, and for how many of them. */
export interface HourlyRoom {
  duration?: Id
  hourlyRoomStartTime?: string
  hourlyRoomEndTime?: string
}

/** What is offered now of a rate that was booked earlier. */
export interface OfferQuery extends InCompany {
  hotelId?: Id
  roomTypeId?: Id
  productId?: Id
  checkinDate?: string
  checkoutDate?: string
  sellChannels?: Id
  hotelSrc?: string
  hotelRoomType?: Id
}

// ---- places ----

export interface HotelZone {
  areaId: Id
  areaName: string
  /** "200" a brand, "300" a district, "400" a business zone, others are places. */
  areaType?: Id
  districtId?: Id
}

export interface HotelZoneGroup {
  areaName?: string
  items?: HotelZone[]
}

export interface HotelZones {
  brand?: HotelZoneGroup[]
  district?: HotelZone[]
  business?: HotelZone[]
  station?: HotelZoneGroup[]
  hospital?: HotelZone[]
  scenicSpot?: HotelZoneGroup[]
  subway?: HotelZone[]
  university?: HotelZone[]
}

export interface HotelZonesQuery extends InCompany {
  cityId: Id
  districtId?: Id
  hotelRoomType?: Id
}

/** Near one of the company's own sites. */
export interface WorkCircle {
  name: string
  latitude: Id
  longitude: Id
}

export interface WorkCircleQuery extends InCompany {
  cityName: string
  hotelRoomType?: Id
}

export interface HotelBrand {
  brandCode: Id
  brandName: string
}

export interface HotelKeywordQuery extends InCompany {
  cityId: Id
  cityName?: string
  districtId?: Id
  keyword: string
  hotelSrc?: string
  pageSize?: number
  hotelRoomType?: Id
}

/** What typed letters may mean: a zone, a brand or a hotel by its id, a place by its point. */
export interface HotelSuggestion {
  name: string
  /** See the texts under `hotel_key_type`. */
  type: Id
  /** Out of 5. */
  score?: Id
  desc?: string
  hotelId?: Id
  hotelBrandIds?: Id
  districtZoneId?: Id
  bussinessZoneId?: Id
  districtId?: Id
  latitude?: Id
  longitude?: Id
}

/** What somebody chose to look for, as it also stays in the history. Without a `keyword`: nothing. */
export interface HotelKeyword {
  /** By this the history knows it again. */
  sqkey: string
  cityId: Id
  areaName: string
  areaId?: Id
  areaType?: Id
  hotelName?: string
  keyword: string
  type?: Id
  latitude?: Id
  longitude?: Id
  score?: Id
  districtZoneId?: Id
  bussinessZoneId?: Id
  hotelBrandIds?: Id
  hotelId?: Id
  centerPort?: Id
  districtId?: Id
}

// ---- standards ----

export interface HotelTermQuery extends InCompany {
  cityId: Id
  districtId?: Id
  rankIds: Id[]
  checkinDate: string
  /** What the client has believed so far. */
  cityTerm?: Id
  /** 0 a night, 1 an hour room. */
  hotelRoomType: Id
}

export interface HotelTerm {
  rankId: Id
  /** What a night may cost. */
  term: Id
  /** 1: the lowest of those asked for. */
  isLowestTerm?: Id
  /** 1: it isn't what the client has believed. */
  isChange?: Id
  rankOverStandardControl?: Id
}

export interface HotSeasonQuery extends InCompany {
  cityId: Id
  districtId: Id
}

export interface HotSeason {
  startTime: string
  endTime: string
}

// ---- what somebody knows already ----

export interface HotelLabelQuery extends InCompany {
  userId: Id
  cityId?: Id
  cityName?: string
  hotelRoomType?: Id
}

/** Ids of hotels. */
export interface HotelLabels {
  bookedHotel?: Id[]
  collectHotel?: Id[]
  stayedHotel?: Id[]
}

/** Without an `objectId`: all. */
export interface FavouriteQuery extends InCompany {
  userId: Id
  objectId?: Id
  /** 1: a hotel. */
  collectType: 1
  pageSize: number
  pageNum: number
  dataSrc?: string
}

export interface FavouriteHotel extends InCompany {
  id?: Id
  userId: Id
  objectId: Id
  objectName?: string
  collectType?: Id
  businessZoneName?: string
  cityId?: Id
  cityName?: string
  iconPath?: string
  /** The search, as JSON text. */
  objectFilter?: string
  /** The `HotelRow`, as JSON text. */
  objectDetail?: string
  dataSrc?: string
}
