import type { TravelApply, Traveller } from './application'
import type { Id, InCompany } from './common'
import type { Cabin, ExtInfo, Flight, FlightCity } from './flight'

/** What goes from page to page, from the search to the order form, and what the form sends. */

/**
 * `searchCondition`: what is looked for. A flag that doesn't apply is missing. With a `billNum` it's about another
 * flight for a ticket that somebody has.
 */
export interface FlightSearch extends Partial<TicketToChange> {
  from: FlightCity
  to: FlightCity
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
  /** Names of those of the two cities that have no airport. */
  noAirportCity?: string[]
  /** What somebody has written into the order form of one seat waits here for the next: the pages share this record. */
  entered?: Record<string, unknown>

  /** Of the change of a private ticket: in words, and Y for the traveller's own wish. */
  changeTypeVal?: string
  freeWillFlag?: 'Y' | 'N'

  // Found out with the cabin: what the order form has to ask reasons for.
  isCheapFlight?: boolean
  isAdvanceBook?: boolean
  isOverStandard?: boolean
  /** Of a change: up to how many tenths of the full fare the standard goes; '' where it allows none. */
  curRankDiscount?: number | ''
}

/** The order whose ticket is to be changed. */
export interface TicketToChange {
  billNum: string
  ticketNum: string
  /** The order's id. */
  id: Id
  startDate: string
  flightDate: string
  flightNum: string
  adultAirportPrice: Id
  adultFuelPrice: Id
  applyId: Id
  reason: string
  travelType: string
  travelTypeId: Id
  costItemID: Id
  passengerUserId: Id
  passengerRankId: Id
  startCity: string
  startCityCode: Id
  endCity: string
  endCityCode: Id
  isEmergency: Id
  isDifferentCity: number
}

/** `flightInfo`: the flight that was tapped in the list. */
export interface ChosenFlight {
  searchCondition: FlightSearch
  flight: Flight
  /** The other flights that the list showed, for the rule about the lowest price nearby. */
  allFlight: { takeoffTime: string; price?: number }[]
  /** Only of a change: the search itself. */
  order?: FlightSearch
}

/** `flightCabin`: the seat that was chosen. */
export interface ChosenCabin {
  selectedCabin: SelectedCabin
  selectedFlightInfo: Flight
  searchCondition: FlightSearch
  /** Pages that still ask for a reason, in their order. */
  routes?: { url: string; isUsed: boolean }[]
  noStandardReason?: ReasonGiven
  noLowestReason?: ReasonGiven
  noDueReason?: ReasonGiven
}

export interface SelectedCabin extends Cabin {
  /** Above the travel standard. */
  isOver: boolean
  /** A train's fare to compare with; 0: none. */
  trianPrice: number
  /** Of a change: what the supplier takes for it. */
  preChangeFee?: Id
  /** Its rules are still asked for: see `useLateRules`. */
  areRulesLate?: boolean
}

/** The reason, with what was added in brackets. */
export interface ReasonGiven {
  id: Id
  name: string
}

/** What a company lets people choose from under a parameter such as FLIGHT_STANDARD_REASON. */
export interface Reason {
  id: Id
  name: string
  paramValue?: string
}

/** What is sent to book, and before that to each check. */
export interface FlightBooking extends InCompany {
  cname?: string
  orderType: 'O' | 'G'
  source?: string
  zcid?: string
  patFlag?: string
  extra?: string
  extInfo?: ExtInfo[]
  /** Of one traveller. */
  totalAmount: number
  /** The fare: before and after what was agreed with the airline, as it's printed, and in the tariff. */
  originalPrice?: Id
  originPrice?: Id
  finallyPrice?: Id
  initTicketPrice?: Id
  standardPrice?: Id
  serviceFee?: Id
  awardPricing?: Id
  airportPrice?: Id
  fuelPrice?: Id
  internationalTax?: Id
  /** 0: the company pays. */
  corpPayType?: Id
  /** The same in words. */
  alipayType?: string
  paymentFlag?: string

  flightNum?: string
  airline?: string
  airlineName?: string
  planeType?: string
  hasMeal?: Id | boolean
  stops?: Id
  stopDesc?: string
  /** 1: a seat at the company's own price. */
  vipFlight?: Id
  shareFlag?: string
  shareFlightNum?: string
  shareAirlineName?: string
  /** yyyy-MM-dd, like `landingDate`. */
  flightDate?: string
  landingDate?: string
  /** HH:mm, like `landingTime`. */
  takeoffTime?: string
  landingTime?: string
  takeoffPort?: string
  takeoffPortName?: string
  landingPort?: string
  landingPortName?: string
  fromTerminal?: string
  toTerminal?: string
  fromCity?: string
  toCity?: string
  startCity?: string
  endCity?: string
  dCityId?: Id
  aCityId?: Id

  cabin?: string
  cabinName?: string
  /** In tenths of the full fare. */
  discount?: Id
  signPolicy?: string
  luggagePolicy?: string
  refundPolicy?: string
  changePolicy?: string

  applyId?: Id
  travelType?: string
  travelTypeId?: Id
  reason?: string
  remark?: string
  costItemID?: Id
  /** Reasons for a late booking, a dearer flight, and one above the standard. */
  tiqian?: string
  zuidi?: string
  chaobiao?: string
  emergencyResaon?: string
  isEmergency?: Id
  /** 2: between other cities than the application's, and to be approved. */
  isDifferentCity?: Id
  /** Of whoever books. */
  orderMobile?: string
  email?: string
  idType?: Id
  idNumber?: string
  passengerType?: string
  /** False once a train has turned out to be dearer. */
  trainPriceCompare?: boolean
  /** 1: each traveller is insured, too, by an order of its own. */
  isBuyInsure?: Id
  isCostShare?: Id
  billCostCenters?: BillCostCenter[]
  passengerList?: BookedTraveller[]
  ifInternational?: Id
  isInternational?: Id

  /** What the supplier says of the flight; of a change, why the ticket is changed. */
  explain?: string
  /** Of a change: which ticket, and why. */
  billNum?: string
  ticketNum?: string
  changeReasonCode?: string
  /** Y: the traveller's own wish. */
  freeWillFlag?: string
  rcExplain?: string
  preChangeFee?: Id
  /** False: a traveller's standard didn't allow the new seat, but the rules of the company do. */
  isOverPrize?: string

  // Told to the workflow engine.
  kvxToken?: string
  processDefName?: string
  nextTaskAssignments?: unknown
  opinion?: string
  bizDataModel?: unknown
  /** Attachments, as Base64. */
  pictureData?: string[]
}

export interface BookedTraveller extends Traveller {
  userName?: string
  isOver?: boolean | Id
  isOverPrize?: string
  isDifferentCity?: Id
  auditUserList?: { userId?: Id }[]
}

/** What a cost centre bears of an order; a row may name several travellers, joined by commas. */
export interface BillCostCenter {
  costCenterId: Id
  /** The cost centre's name. */
  costCenterDxmc?: string
  percentage?: Id
  userId?: Id
}
