import type { TravelApply, Traveller } from './application'
import type { Id, InCompany } from './common'
import type { BillCostCenter } from './flight-booking'
import type { OrderAttribution } from './flight-order'
import type { Train, TrainSeat } from './train'
import type { TrainOrder, TrainPassenger } from './train-order'

/** A station, or a city with all of its stations. */
export interface TrainPlace {
  city: string
  /** Of the station. */
  code?: Id
  /** Of the city, as applications know it. */
  cityCode?: Id
}

/** `trainSearch`: what is looked for, from the search to the order form. A flag that doesn't apply is missing. */
export interface TrainSearch {
  from: TrainPlace
  to: TrainPlace
  /** yyyy-MM-dd; the list changes it with the day it shows. */
  date: string
  passengers: Traveller[]
  /** For anyone but the person who books. */
  isBookOther: boolean
  /** What it is booked against. */
  applyOrder?: TravelApply
  /** Without an application, with a reason instead. */
  isEmergencyQuery?: boolean
  /** Somebody who needs an application looks round without one: nothing can be booked. */
  isOnlyQuery?: boolean
  /** The order whose ticket is to be changed. */
  ticket?: TrainOrder
}

/** `chosenTrain`: a seat of the list, on the way to an order. */
export interface ChosenTrain {
  search: TrainSearch
  train: Train
  seat: TrainSeat
}

/** What is sent to book or to change, and before that to each check. */
export interface TrainBooking extends InCompany {
  /** G: a change, which names its ticket's order. */
  orderType?: 'O' | 'G'
  orderId?: Id
  orderNum?: string
  /** The train as it was found; by its number and `startDate` (yyyyMMdd) the platform knows it again. */
  flightdata: Train
  cabindata: ChosenSeat
  source?: string
  /** 0: the seat is held first and confirmed later. */
  autoPay?: 0 | 1
  /** 1: a ticket without a seat will do. */
  ifRceiveWSeat?: 0 | 1
  /** Of one ticket, without the service fee. */
  totalAmount: Id
  originalPrice?: Id
  finallyPrice?: Id
  servicesFee?: Id

  trainNum?: string
  /** The kind of seat. */
  cabinName?: string
  /** yyyy-MM-dd */
  startDate?: string
  endDate?: string
  takeoffTime?: string
  landingTime?: string
  lastTimeText?: string
  takeoffPort?: string
  landingPort?: string
  departureStationName?: string
  arrivalStationName?: string
  departureCityName?: string
  arrivalCityName?: string
  dCityId?: Id
  aCityId?: Id

  applyId?: Id
  reason?: string
  remark?: string
  travelType?: string
  travelTypeId?: Id
  costItemID?: Id
  overproofReason?: string
  emergencyResaon?: string
  isEmergency?: Id
  /** 2: between other cities than the application's, and to be approved. */
  isDifferentCity?: Id
  changeReason?: string
  rcExplain?: string
  isCostShare?: Id | boolean
  billCostCenters?: BillCostCenter[]
  orderCreateDetails?: OrderAttribution
  passengerList: BookedPassenger[]
  /** The approvers chosen for a single traveller. */
  auditUserList?: object[]
  alipayType?: string
  reimburseType?: Id

  /** The first traveller. */
  replaceUserId?: Id
  replaceRankId?: Id
  passengerName?: string
  passengerMobile?: string
  idNumber?: string

  /** Whoever books, by all names that later pages read. */
  userId: Id
  userCnName?: string
  userCnNameMobile?: string
  bookedName?: string
  bookedPhone?: string
  contactName?: string
  contactPhone?: string
  contactEmail?: string

  /** The railway account, for other sources than "12306" only. Never kept. */
  userName?: string
  password?: string

  // Told to the workflow engine.
  kvxToken?: string
  processDefName?: string
  nextTaskAssignments?: unknown
  opinion?: string
  bizDataModel?: unknown
  /** Attachments, as Base64. */
  pictureData?: string[]
}

export interface ChosenSeat extends TrainSeat {
  /** The seats that were asked for, by their letters or berths. */
  seatAraeList?: { name: string[] }[]
  isBerth?: boolean
  /** Above the travel standard. */
  isOver?: boolean
}

export interface BookedPassenger extends TrainPassenger {
  userId: Id
  idType?: Id
  idTypeName?: string
  piaoType?: Id
  piaoTypeName?: string
  zwCode?: string
  zwName?: string
  price?: Id
  seatClass?: string
  passengerSex?: Id
  rankId?: Id
  rankName?: string
  costCenterId?: Id
  costCenterName?: string
  isOver?: boolean | Id
  /** Kinds of seat within the standard, joined by commas. */
  passengerChaiBiaoSeat?: string
  auditUserList?: object[]
}

/** Orders that the travellers have already: between these cities, or at that time. */
export interface TrainConflicts {
  /** 0001: there are some; 5001: it can't be booked, for the reason in `message`. */
  returnCode?: string
  /** 201: there are some. */
  code?: Id
  message?: string
  /** Flights as well: their `typeId` is 0. */
  data?: TrainOrder[]
}

export interface TrainTimeQuery {
  /** yyyy-MM-dd */
  trainDate: string
  endDate: string
  /** HH:mm */
  takeoffTime: string
  landingTime: string
  replaceUserIds: Id[]
}

/** Answers whose own `code` "200" means success. */
export interface Counted<Count> {
  code?: Id
  data?: Count
  message?: string
  /** Spelled so by the call that counts cancellations. */
  massage?: string
}

/** `data` is the supplier's record as JSON text; its `status` "1" is a failure. */
export type SupplierAnswer = Counted<string>

/** The password is never given back by the sandbox, though older platforms do. */
export interface RailwayAccount {
  trainuser?: string
  trainpassword?: string
}

export interface RailwayLogin {
  userId: Id
  account: string
  pwd: string
  /** The last four characters of the identity number. */
  idCard: string
  verificationCode: string
}

/** `data` of the answer to a login, as JSON text. */
export interface RailwayVerdict {
  /** 0 logged in, -1 a code is wanted, -2 a face; anything else is a refusal. */
  stauts?: Id
  /** Which phone has to ask for the code. */
  mobileNo?: string
}

export interface FaceCheck extends InCompany {
  userName: string
  password: string
  /** Plain Base64. */
  faceImg: string
}
