import type { Id, InCompany } from './common'

/** What a rank may book, and whether it may book above that. */

/** One group for each way in which what is above the standard is treated: 0 allowed, 1 refused, other hidden. */
export type RankControlGroups = Record<string, { userName: string; rankOverStandardControl?: Id }[]>

export interface RankControlQuery extends InCompany {
  /** The kind of order: 0 flight, 1 hotel, 6 train. */
  typeId: Id
  userIds: Id[]
}

/** By rank and area. */
export type HotelStandards = Record<string, Record<string, HotelPrice[]>>

export interface HotelPrice {
  rankId?: Id
  rankOverStandardControl?: Id
  /** 0 a night off season, 1 in the season; 2 and 3 the same for an hour room. */
  isBusySeason?: Id
  /** The most that it may cost. */
  term: Id
}

export interface HotelStandardQuery extends InCompany {
  rankId?: Id
  typeId: 1
  cityId?: Id
  districtId?: Id
  checkinDate?: string
  hotelRoomType?: Id
}

export interface TrainSeatRule {
  seatName: string
  rankId?: Id
  rankOverStandardControl?: Id
  /** "6_20:00_06:00": from six hours on, and beginning in the night. */
  last?: string
  /** 1: both limits count, else either. */
  controlRuleType?: Id
}

export interface HotelGuestQuery extends InCompany {
  /** Whose travellers; without an application they are named. */
  applyId?: Id
  userIds?: Id[]
  cityId?: Id
  districtId?: Id
  /** The day on which they arrive. */
  month?: string
}

export interface HotelGuest {
  userId: Id
  userCnName?: string
  compName?: string
  mobilePhone?: string
  rankId?: Id
  /** What a night may cost in that city and month. */
  hotelsStandard?: Id
  creditFraction?: Id
  applyState?: Id
}
