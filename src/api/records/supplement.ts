import type { Id, OfUser } from './common'
import type { PushedApplication, PushTraveller } from './push'
import type { FinishedTrip } from './trip-end'

/** A trip with the costs that people have entered for it by hand. */
export interface SupplementedTrip extends PushedApplication, FinishedTrip {
  /** How many there are. */
  orderTotalCount?: Id
  /** Why the reimbursement system hasn't taken them. */
  pushErrorMsg?: string
  applyUserList?: (PushTraveller & {
    /** The part that the traveller has advanced. */
    selfPayAmount?: Id
  })[]
}

export interface SupplementQuery extends OfUser {
  /** The first row. */
  pageNum: number
  pageSize: number
  /** 1: confirmed. */
  status: 0 | 1
}

export interface SentSupplements extends OfUser {
  /** Of several trips, joined by commas. */
  applyId: string
  agentUserId: Id
}
