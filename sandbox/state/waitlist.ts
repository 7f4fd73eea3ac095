import { catchUp } from './later.ts'
import type { CostRow } from './orders.ts'
import { memory, type Platform } from './platform.ts'

export const waitStatus = { unconfirmed: 1, waiting: 4, cancelled: 5, failed: 6, fulfilled: 7 } as const
export const wishStatus = { open: 0, fulfilled: 1, failed: 2 } as const

/** One train with one kind of seat, as clients send it. */
export interface Wish {
  /** "yyyy-MM-dd", and "HH:mm". */
  trainDate: string
  endDate: string
  trainNum: string
  takeoffTime: string
  landingTime: string
  takeOffName: string
  landingName: string
  takeoffPort: string
  landingPort: string
  cabin: string
  cabinName: string
  batchOrderStatus: (typeof wishStatus)[keyof typeof wishStatus]
}

/** A place on the railway's waiting list: several wishes, of which one comes true at most. */
export interface WaitOrder {
  hbOrderId: string
  orderNum: string
  cid: string
  userId: string
  orderStatus: (typeof waitStatus)[keyof typeof waitStatus]
  /** Until then it has to be confirmed, "yyyyMMddHHmmss". */
  lostTime: string
  createDate: string
  /** How long before the first departure the railway stops looking: "3d", "12h". */
  realizeLimitTimeType: string
  ifRceiveWSeat: number
  applyId: string
  applyReason: string
  /** Who has made it. */
  userCnName: string
  userCnNameMobile: string
  passengers: {
    userId: string
    passengerName: string
    passengerMobile: string
    idNumber: string
    billCostCenters: CostRow[]
  }[]
  tickets: Wish[]
  /** For all travellers, in the dearest of the seats. */
  prepayAmount: number
}

const store = memory<WaitOrder[]>(() => [])

/** Newest first. */
export function waitlistOf(platform: Platform): WaitOrder[] {
  catchUp(platform)
  return store(platform)
}
