import type { Id, InCompany } from './common'
import type { BillCostCenter } from './flight-booking'

/** A place on the railway's waiting list for trains that are sold out: several wishes, of which one comes true at most. */
export interface WaitOrder {
  hbOrderId: Id
  orderNum: string
  /** 1 to be confirmed, 4 waiting, 5 cancelled, 7 fulfilled; 6, 8, 9 and 10 failed. */
  orderStatus: Id
  /** Until then it has to be confirmed, yyyyMMddHHmmss. */
  lostTime?: string
  createDate?: string
  /** How long before the first departure the railway stops looking: "14d" to "2h". */
  realizeLimitTimeType?: string
  /** 1: a ticket without a seat will do. */
  ifRceiveWSeat?: Id
  applyId?: Id
  applyReason?: string
  /** Who has made it. */
  userCnName?: string
  userCnNameMobile?: string
  passengers?: WaitPassenger[]
  tickets?: Wish[]
  /** For all travellers, in the dearest of the seats. */
  prepayAmount?: Id
}

export interface WaitPassenger {
  userId?: Id
  passengerName?: string
  passengerMobile?: string
  idNumber?: string
  billCostCenters?: BillCostCenter[]
}

/** One train with one kind of seat. */
export interface Wish {
  /** yyyy-MM-dd */
  trainDate: string
  endDate?: string
  trainNum: string
  /** HH:mm */
  takeoffTime: string
  landingTime: string
  /** Stations, by code and by name. */
  takeoffPort?: string
  landingPort?: string
  takeOffName: string
  landingName: string
  cabin?: string
  cabinName: string
  secretStr?: string
  /** 0 open, 1 fulfilled, 2 and 3 failed. */
  batchOrderStatus?: Id
}

interface BookedBy extends InCompany {
  bookedName?: string
  bookedPhone?: string
  bookedIdNumber?: string
}

export interface WaitQuery extends BookedBy {
  /** Counted from 1. */
  pageNum: number
  pageSize: number
}

export interface ChanceQuery extends BookedBy {
  source?: string
  tickets: Wish[]
}

/** How many others wait for the same: 1 few, 2 some, 3 many. */
export interface Chance {
  trainNum: string
  cabin?: string
  trainDate?: string
  level?: Id
}

export interface NewWait extends ChanceQuery {
  applyNum?: string
  applyReason?: string
  ifRceiveWSeat: 0 | 1
  realizeLimitTimeType: string
  userCnName?: string
  userCnNameMobile?: string
  passengers: WaitPassenger[]
}

/** A row for each wish; all have one order's number. */
export interface CreatedWait {
  orderNum: string
  prepayAmount?: Id
  lostTime?: string
}
