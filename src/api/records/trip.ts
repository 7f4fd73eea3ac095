import type { Id } from './common'
import type { FlightLeg } from './flight'
import type { FlightDynamics } from './flight-status'

/** The weather of a place by now. */
export interface Weather {
  cityName?: string
  /** With or without its unit. */
  temperature?: string
  weatherTxt?: string
  /** The address of a picture, which holds the weather's code. */
  weatherIcon?: string
}

/** Of one day, today first. */
export interface ForecastDay {
  /** yyyy-MM-dd */
  days: string
  weather_icon?: string
  temperature?: string
  weather?: string
}

export interface TripQuery {
  userId: Id
  cid: Id
  /** Whose trips: the user's own, or those of somebody whom the user follows. */
  travelerId: Id
  /** Trips that are over, the last one first. */
  finish: boolean
  /** Goes along with the question about all trips ahead. */
  from_?: 1
  /** Counted from 0, in days. */
  pageIndex: number
  pageSize: number
  typeId?: number
  /** 0: all before last year. */
  tripYear?: number
}

export interface TripPage {
  success?: boolean | Id
  message?: string
  /** `total` counts days. */
  result?: { rows?: TripDay[]; total?: number }
}

export interface TripDay {
  /** yyyy-MM-dd */
  tripDay?: string
  tripWeekDay?: string
  tripOrderList?: TripOrder[]
  recuperationOrder?: StayOrder
}

/** A booking as the schedule tells it. What its kind alone has lies in `exDataMap`. */
export interface TripOrder {
  id: Id
  /** 0 flight, 1 hotel, 6 train. */
  typeId: number
  /** O: as booked, G: changed. */
  orderType?: 'O' | 'G' | 'T'
  orderTitle?: string
  orderStatus?: Id
  applyId?: Id
  source?: string
  /** A code; in `exDataMap` it is a word. */
  corpPayType?: Id
  startCity?: string
  endCity?: string
  /** yyyy-MM-dd, like `endDate`. */
  startDate?: string
  endDate?: string
  /** HH:mm, like `endTime`. */
  startTime?: string
  endTime?: string
  /** How long it takes, in words. */
  timeDesc?: string
  /** 1: a room for two who don't belong together. */
  isChummage?: Id
  flightDynamicsInformation?: FlightDynamics & Boarding
  exDataMap?: TripData
}

/** What an airport says of a flight on its day, as soon as it knows. */
export interface Boarding {
  ckiCounter?: string
  deptGate?: string
  /** By a bridge or a bus. */
  deptLandPos?: string
  destLandPos?: string
  carousel?: string
  meal?: string
}

export interface TripData extends StayPlace {
  dCityName?: string
  aCityName?: string
  /** Of a train its stations. */
  takeoffPort?: string
  landingPort?: string
  takeoffPortName?: string
  landingPortName?: string
  fromTerminal?: string
  toTerminal?: string
  /** Who booked it, and who travels. */
  userId?: Id
  replaceUserId?: Id
  flightNum?: string
  cabinName?: string
  isInternational?: Id
  /** 4: belongs to a stay for recuperation. */
  isRecuperation?: Id
  shareFlag?: string
  shareAirlineName?: string
  shareFlightNum?: string
  /** The legs of a flight with a change of planes: the list, or its JSON text. */
  flightInfos?: FlightLeg[] | string
  /** Entries of `key` and `value`, or their JSON text; "flightInfoItem" holds the legs where `flightInfos` doesn't. */
  extra?: { key: string; value: string }[] | string
  passengerList?: { seatNo?: string }[]
  refundType?: string
  actCheckoutDate?: string
  /** "因公" or "因私". */
  corpPayType?: string
  /** "否" or "个人转私", where anybody has asked. */
  corpPersonType?: string
  /** Of a private trip what its traveller pays. */
  realFee?: Id
  totalAmount?: Id
}

export interface StayPlace {
  hotelId?: Id
  hotelName?: string
  address?: string
  /** In Baidu's system. */
  baiduLat?: Id
  baiduLon?: Id
  roomName?: string
  breakfastDesc?: string
  /** 1 by the hour, 3 for long. */
  hotelRoomType?: Id
  hourRoomStartTime?: string
  hourRoomEndTime?: string
}

/** A stay for recuperation, which has its fields all in one place. */
export interface StayOrder extends StayPlace {
  id: Id
  typeId?: Id
  orderNum?: string
  orderStatus?: Id
  tourismId?: Id
  tourismName?: string
  /** yyyy-MM-dd */
  checkinDate?: string
  checkoutDate?: string
  source?: string
  breakfast?: string
  acityName?: string
  userId?: Id
  replaceUserId?: Id
  corpPayType?: string
  corpPersonType?: string
  realFee?: Id
  totalAmount?: Id
}

/** Somebody whose trips the user may see. */
export interface FollowedUser {
  userId: Id
  userName: string
  tripCount: number
}

/** For which trip articles are wanted. */
export interface TripPlace {
  cid: Id
  sourceType: number
  startCity?: string
  endCity?: string
  takeoffPort?: string
  landingPort?: string
  id?: Id
}

export interface TripNotice {
  sourceType: Id
  endCity?: string
  travelInfoList?: TripArticle[]
}
export interface TripArticle {
  id: Id
  articleTitle: string
  /** 1: it can be commented on. */
  commentary?: Id
}
