import type { Id } from './common'

/** A city, town, airport or station as the platform lists it. Some lists spell their fields in a way of their own. */
export interface ListedCity {
  code?: Id
  name?: string
  cityCode?: Id
  citycode?: Id
  cityName?: string
  cityname?: string
  stationName?: string
  /** The city that a town belongs to. */
  parentName?: string
  parentCode?: Id
  country?: string
  /** Of a city abroad its country, too, by one of these names. */
  province?: string
  provinceName?: string
  /** Of a city to fly to. */
  reCityCode?: Id
  flightPortCode?: string
  isFlightCity?: boolean | Id
  /** An airport by itself, which stands behind its city. */
  gid?: string
  portName?: string
  /** Among stations: all of a city's. */
  isCity?: boolean | Id
  /** "1": abroad. */
  isNationalCity?: Id
  /** 1: a part of a city, where hotels are looked for by `districtZoneId`. */
  type?: Id
  districtZoneId?: Id
}

type ByInitial = Record<string, ListedCity[]>

export interface CityLists {
  citys?: ByInitial
  hotCitys?: ListedCity[]
}

export interface StationLists {
  stations?: ByInitial
  hotStations?: ListedCity[]
}

/** The word that is sent in place of a record. */
export interface CityKind {
  soruce?: string
}
