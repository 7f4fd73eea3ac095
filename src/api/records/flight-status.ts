import type { Id } from './common'

export interface FlightStatusQuery {
  /** As somebody types it: "CA123" or "1234". */
  flightNo: string
  /** yyyy-MM-dd */
  flightDate: string
}

/** A flight of one day, and where it is by now. */
export interface FlightStatus extends CabinFacts {
  airlineCode?: string
  airlineName?: string
  flightNo: string
  planeType?: string
  /** As planned, HH:mm. */
  std?: string
  sta?: string
  deptAirportName?: string
  destAirportName?: string
  deptCityName?: string
  destCityName?: string
  /** yyyy-MM-dd */
  deptFlightDate?: string
  destFlightDate?: string
  stTimeDesc?: string
  /** Where it stops on the way. */
  stopAirport?: string
  flightStatus?: string
  flightDynamicsInformation?: FlightDynamics

  /** What the same aircraft flies before. */
  preFlightNo?: string
  preFlightStatus?: string
  preFlightStatusDesc?: string
  preDeptCityName?: string
  preDestCityName?: string
  preStd?: string
  preSta?: string

  /** Facts about the aircraft. */
  flightType?: { label: string; text: string }[]
  /** Set where anything is known of the cabins. */
  seatOrPowerInfos?: unknown
  /** What a cabin doesn't say of itself holds for all. */
  seatInfos?: ({ cabinRank: string } & CabinFacts)[]
}

export interface CabinFacts {
  /** How wide a seat is, and how far it leans back. */
  seatParams?: { text: string; imageSrc?: string }[]
  seatFunction?: { text: string }[]
}

/** Times are HH:mm. */
export interface FlightDynamics {
  /** "起飞" and "到达" count; others are only shown. */
  flightStatus?: string
  /** Expected. */
  etd?: string
  eta?: string
  /** Actual. */
  atd?: string
  ata?: string
  /** Below 0 when it came late. */
  arrivalEarlyMinute?: Id
  /** How often it has been on time. */
  punctualityRate?: string
}
