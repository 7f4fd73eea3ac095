import type { Id, InCompany, OfUser } from './common'

export interface TrainQuery extends InCompany {
  /** A station's code; all stations of its city are searched. */
  dptCode?: Id
  dptName?: string
  eptCode?: Id
  eptName?: string
  /** yyyy-MM-dd */
  dptime: string
  personList?: object[]
  isBookOther?: boolean
  idNumber?: string
  passengerMobile?: string
  passengerName?: string
  passengerRankId?: Id
  passengerUserId?: Id
  sortField: 'startTime' | 'lastTime'
  /** 0: rising, 1: falling. */
  sortType: 0 | 1
  /** Letters of train numbers, such as "G,C,D". */
  trainType: string
  /** A quarter of the day from 0 to 3; -1: all of it. */
  timeRange: string
  /** Of the order that is being changed. */
  source?: string
}

export interface TrainStation {
  name: string
  code: string
}

/** A train of one day, with what is left of its seats. */
export interface Train {
  trainNo: string
  /** yyyyMMdd */
  startDate: string
  arriveDate?: string
  /** HH:mm */
  startTime: string
  arriveTime: string
  /** How long it takes: HH:mm, and as text. */
  lastTime: string
  lastTimeText?: string
  fromStation: TrainStation
  toStation: TrainStation
  dptcode?: string
  eptcode?: string
  /** Empty: the train doesn't run. */
  trainSeatList?: TrainSeat[]
  /** 1: one can wait for some of its seats. */
  isCanHb?: Id
  /** 1: the railway account must be verified before an order. */
  verifyMode?: Id
  /** By this the supplier knows the train again. */
  secretStr?: string
}

/** A kind of seat in a train. Orders know its code, name and price in capitals. */
export interface TrainSeat {
  code: string
  name: string
  price?: Id
  /** How many are left. */
  count: Id
  /** When none is left: 0 one can't wait for it, 1 one can, 2 too many do already. */
  isCanHb?: Id
  source?: string
  seatClass?: string
  serviceFee?: Id
  Code?: string
  Name?: string
  Price?: Id
}

export interface TrainType {
  typeCode: string
  typeName: string
}

export interface SeatType {
  seatCode: string
  seatName: string
}

/** A seat that a rank may book. */
export interface RankSeat extends SeatType {
  /** "6_20:00_06:00": from six hours on, and beginning in the night; "0_0_0" is no limit. */
  last?: string
  /** 1: both limits count, else either. */
  controlRuleType?: Id
}

export interface FoundStation {
  code?: string
  cityCode?: Id
  stationName?: string
}

export interface TrainStop {
  stationNo: Id
  stationName: string
  /** "0830", or dashes where the train begins or ends. */
  arriveTime?: string
  startTime?: string
  /** In minutes. */
  stopoverTime?: Id
}

export interface TrainLabelQuery extends OfUser {
  dCityId?: Id
  aCityId?: Id
}

/** What somebody has booked last between two cities; empty when nothing. */
export interface TrainLabel {
  trainNum?: string
  departureStationName?: string
  arrivalStationName?: string
}
