import type { Id, OfUser } from './common'
import type { PushTraveller } from './push'

/** A traveller whose costs are confirmed, each with a bill of his or her own. */
export interface CostTraveller extends PushTraveller {
  /** Why the last confirmation was refused; its `status` is then 2. */
  rejectReason?: string
  bankAccount?: string
  bankName?: string
}

interface CostRow {
  userId?: Id
  /** The cost centre's name. */
  ownCompName?: string
  costCenterId?: Id
  /** As accounts know it; some have none. */
  costCenterCode?: string
}

/** A trip with its costs; once they are confirmed, with the bill. */
export interface ConfirmedCosts {
  applyId: Id
  expenseConfirmId?: Id
  reason?: string
  startDate?: string
  endDate?: string
  startCity?: string
  endCity?: string
  /** Who made the application. */
  userId?: Id
  /** 0 under review, 1 agreed to. */
  status?: Id
  canCallback?: boolean | Id
  totalAmount?: Id
  /** Paid by the company's account, and by the traveller. */
  comPayAmount?: Id
  selfPayAmount?: Id
  travelType?: string
  travelTypeId?: Id
  wbs?: string
  wbsName?: string
  remark?: string
  /** Several cost centres bear it. */
  costShare?: boolean | Id
  costCenterList?: CostRow[]
  applyUserList?: CostTraveller[]
}

export interface CostsToConfirmQuery extends OfUser {
  sort: ''
  /** 1: confirmed. */
  status: 0 | 1
  /** The first row. */
  pageNum: number
  pageSize: number
}

export interface SentCosts extends OfUser {
  applyId: Id
  totalAmount: string
  costCenterId: Id
  costCenterName: string
  costCenterCode: string
  travelType: string
  travelTypeId: Id
  wbs: string
  wbsName: string
  bankAccount: string
  bankName: string
  remark: string
  costCenter: object[]
  applyUserList: CostTraveller[]
  auditUserList?: unknown[]
  [more: string]: unknown
}
