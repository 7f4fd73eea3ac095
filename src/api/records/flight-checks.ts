import type { Id, InCompany } from './common'
import type { Cabin, ExtInfo, Flight } from './flight'
import type { BookedTraveller } from './flight-booking'
import type { FlightOrder } from './flight-order'

/** What is asked between the search and the order, and what comes back. */

type Named<From, Names extends keyof From> = Partial<Pick<From, Names>>

export type OfFlight = Named<
  Flight,
  'flightSessionId' | 'flightNum' | 'source' | 'airline' | 'takeoffPort' | 'landingPort' | 'flightDate'
>

export interface CabinQuery
  extends
    InCompany,
    OfFlight,
    Named<Flight, 'fromCity' | 'toCity' | 'extra'>,
    Partial<Record<'billNum' | 'ticketNum', string>> {
  orderType: 'O' | 'G'
  airportPrice?: Id
  fuelPrice?: Id
  extInfo?: ExtInfo[]
}

/** Whether a seat can still be had at its price. */
export type PriceCheck = Named<Cabin, 'cabin' | 'zcid' | 'patFlag' | 'finallyPrice' | 'extInfo'> &
  OfFlight &
  Named<Flight, 'fromCity' | 'toCity'>

export interface PolicyQuery extends OfFlight, Named<Cabin, 'cabin' | 'zcid' | 'extInfo'> {
  /** In tenths of the full fare. */
  discount?: Id
}

/** A supplier's answer: 0000 done, 9999 refused for the reason in `message`, 1001 and 1002 not let in. */
export interface SupplierVerdict {
  returnCode?: string
  /** In place of it, where the platform was too busy to ask. */
  code?: Id
  message?: string
  /** 1: the ticket can be given back. */
  flag?: Id
  /** What a change costs, or what giving it back does. */
  fee?: Id
}

export interface ChangeCheck extends OfFlight, Named<Cabin, 'cabin' | 'extra' | 'extInfo'> {
  billNum?: string
  ticketNum?: string
  airlineCode?: string
}

export interface CityLimitQuery extends InCompany {
  applyId: Id
  dCityName?: string
  dCityId?: Id
  aCityName?: string
  aCityId?: Id
  /** See `orderTypeId`. */
  typeId?: Id
  /** 1: a stay for recuperation, which has to be where its application leads. */
  isRecuperation?: 1
}

export interface UnconfirmedQuery extends InCompany {
  userId: Id
  passengerMobile?: string
  pageNum: number
  pageSize: number
}

export interface TrainFareQuery extends InCompany {
  passengerRankId?: Id
  startCity?: string
  endCity?: string
  flightDate?: string
}

/** Which flight the user has booked last. */
export interface BookedLast {
  flightNum?: string
}

/** Who of the travellers may have the seat. */
export interface Bookable {
  /** 200 */
  code?: Id
  canBookList?: BookedTraveller[]
  msg?: string
}

/** Orders that the travellers have already, on that route or at that time. */
export interface Conflicts {
  /** 0001: there are some; 5001: it can't be booked. */
  returnCode?: string
  /** 0001: there are some. */
  code?: string
  message?: string
  data?: FlightOrder[]
}
