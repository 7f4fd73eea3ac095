import type { Id, InCompany } from './common'

/** A city as forms and searches hold it. */
export interface FlightCity {
  /** As shown. */
  city: string
  cityName?: string
  /** The selector's own code, by which recent searches know it again. */
  cityCode?: Id
  /** By this flights are looked for, and the application's cities compared. */
  code?: Id
  flightPortCode?: string
  /** Abroad. One such city makes the whole search international. */
  isNationalCity?: boolean
}

export interface FlightQuery extends InCompany {
  fromCity: Id
  toCity: Id
  /** yyyy-MM-dd */
  flightDate: string
  fromCityName?: string
  toCityName?: string
  /** O: a booking, G: a change, which names its ticket. */
  orderType: 'O' | 'G'
  billNum?: string
  ticketNum?: string
}

/** What a supplier wants back unchanged. */
export interface ExtInfo {
  key: string
  value: string
}

/** One leg of a flight with transfers. */
export interface FlightLeg {
  airline?: string
  airlineName?: string
  flightNum?: string
  planeType?: string
  takeoffTime?: string
  landingTime?: string
  takeoffPortName?: string
  landingPortName?: string
  fromCityName?: string
  toCityName?: string
  fromTerminal?: string
  toTerminal?: string
  transferTime?: string
  cabinName?: string
  cabinGrade?: string
  hasMeal?: Id | boolean
  shareFlag?: string
  shareFlightNum?: string
  shareAirlineName?: string
}

/** A flight of one search. Its prices belong to `flightSessionId`. */
export interface Flight {
  /** Some platforms have it here for the cheapest seat. */
  clazzInfo?: Cabin['clazzInfo']
  flightSessionId?: string
  flightNum: string
  flightDate?: string
  /** Each end goes by clocks of its own. */
  isInternational?: Id | boolean
  airline?: string
  airlineName?: string
  airlineCode?: string
  planeType?: string
  /** yyyyMMddHHmmss, like `landingTime`. */
  takeoffTime: string
  landingTime: string
  takeoffPort: string
  takeoffPortName?: string
  landingPort: string
  landingPortName?: string
  fromTerminal?: string
  toTerminal?: string
  fromCity?: string
  fromCityName?: string
  toCity?: string
  toCityName?: string
  stops?: Id
  stopDesc?: string
  /** Y: sold under this number, flown under `shareFlightNum`. */
  shareFlag?: string
  shareFlightNum?: string
  shareAirlineName?: string
  /** 1: the company has an agreement with the airline. */
  vipFlight?: Id
  /** What the supplier says of it. */
  explain?: string
  hasMeal?: Id | boolean
  cabinInfos?: Cabin[]
  /** Handed back with every further question about this flight. */
  source?: string
  extra?: string
  adultAirportPrice?: Id
  adultFuelPrice?: Id
  /** "false": `cabinInfos` holds them all. Without it the flight can't be opened. */
  needInvokeCabinList?: string | boolean
  /** Of a flight abroad. */
  flightInfos?: FlightLeg[]
  totalDurationTime?: string
}

/** A class of seats, and what one of them costs. */
export interface Cabin {
  cabin: string
  /** Y: economy, C: business, F: first. */
  baseCabin: string
  cabinGrade?: string
  cabinName?: string
  /** In per cent of the full fare. */
  discount: Id
  finallyPrice: Id
  /** Abroad, where the price doesn't contain it. */
  tax?: Id
  /** How many seats are left; ">9" for more than nine. */
  seating?: string
  /** By this the supplier knows the quote again. */
  zcid?: string
  patFlag?: string
  source?: string
  extra?: string
  extInfo?: ExtInfo[]
  /** Free luggage: 1 yes, 0 none, 2 uncertain, -1 the policy tells. */
  isLuggage?: Id
  isVipCabin?: Id
  awardPricing?: Id
  originalPrice?: Id
  /** As the airline prints it on the ticket, and as it stands in its tariff. */
  initTicketPrice?: Id
  standardPrice?: Id
  serviceFee?: Id
  signPolicy?: string
  luggagePolicy?: string
  /** Giving back and changing: words, or rules with fees as JSON text. */
  backPolicy?: string
  changePolicy?: string
  /** Of a flight with transfers: one for each leg. */
  clazzInfo?: { cabin?: string; seating?: string }[]
}

/** Which classes a rank may book, and how. */
export interface FlightStandard {
  rankId?: Id
  /** 0: for flights at home, 1: abroad. */
  substandardType?: Id
  /** Above the standard: 0 may be booked, 1 may not, 2 isn't even shown. */
  rankOverStandardControl?: Id
  /** 8.5折: up to 85 % of the full fare; 全价 or 启用: at any price; empty: not this class. */
  economyDiscount?: string
  businessDiscount?: string
  firstDiscount?: string
}

/** One row of what giving back or changing a ticket costs, in yuan for each traveller. */
export interface FeeRule {
  time?: string
  fee?: Id
  /** yyyy-MM-dd HH:mm:ss; an empty side is open, and the end belongs to the next row. */
  start?: string
  end?: string
}

export interface FlightPolicy {
  /** 0000: found. */
  returnCode?: string
  message?: string
  isLuggage?: Id
  signPolicy?: string
  luggagePolicy?: string
  backPolicy?: string
  changePolicy?: string
  /** Lists of `FeeRule` as JSON text. */
  refundPolicyFees?: string
  changePolicyFees?: string
}
