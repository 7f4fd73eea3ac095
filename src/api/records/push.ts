import type { Id, OfUser } from './common'

/** Something that a trip has cost: a booking, or what its traveller has entered by hand. */
export interface TripCost {
  id: Id
  typeId: Id
  orderType?: string
  orderNum?: string
  userId?: Id
  startDate?: string
  endDate?: string
  startCity?: string
  endCity?: string
  takeOffTime?: string
  hotelName?: string
  costType?: string
  costTypeId?: Id
  orderAmount?: Id
  /** Its state in the platform's own words. */
  statusName?: string
  /** 1: handed over. */
  push?: Id
  /** The bill that it went into. */
  ywBillId?: string
}

/** How far the way to the reimbursement system is: of an application, or of one of its travellers. */
export interface PushState {
  /** 0: nothing is under way. */
  pushStatus?: Id
  /** Why the last push has failed. */
  pushRejectReason?: string
  /** 0: the platform pushed by itself. */
  pushAccountType?: Id
}

export interface PushTraveller extends PushState {
  userId: Id
  userCnName?: string
  mobilePhone?: string
  /** 1: the costs are confirmed. */
  status?: Id
  orderList?: TripCost[]
}

/** A finance post that takes bills. */
export interface Receiver {
  agentUserId: Id
  agentUserName?: string
}

/** An application with what it has cost, on its way to the reimbursement system. */
export interface PushApplication extends PushState {
  applyId: Id
  applyType?: Id
  applyReason?: string
  travelApplyNum?: string
  startTime?: string
  endTime?: string
  travelTypeName?: string
  /** The type of trip. */
  typeId?: Id
  /** Who made it, and who else looks after it. */
  userId?: Id
  appointManId?: Id
  totalAmount?: Id
  /** The platform has taken a picture of it. */
  screenshot?: unknown
  settingList?: Partial<
    Record<
      'IS_MERGE_PUSH_ACCOUNT' | 'IS_TRAVEL_BUDGET_PRE_CONTROLLED' | 'IS_ACCOUNT_AUTOPASST_CONTROL',
      string
    >
  >
  agentUserList?: Receiver[]
  applyUserList?: PushTraveller[]
}

/** One that has been handed over. */
export interface PushedApplication extends PushApplication {
  pushTime?: string
  /** Its bill; merged applications share one. */
  ywId?: string
  /** The bill's state, and who works at it. */
  bzwc?: string
  activitydDefName?: string
  yhmc?: string
}

/** Whose costs of which application; nobody named means everybody. */
export interface PushChoice {
  applyId: Id
  userIdList: Id[]
}

export interface CostsQuery extends OfUser {
  pageIndex: number
  pageSize: number
  loadOrderList: boolean
  applyType?: number
  orderTypeIdList?: readonly number[]
  applyList?: PushChoice[]
  uuid?: string
}

export interface PushedQuery extends OfUser {
  replaceUserId: Id
  pageIndex: number
  pageSize: number
  orderTypeIdList: readonly number[]
  /** 1: earlier ones. */
  queryType?: 1
}

export interface PushRule {
  paramValue: string
  ext1?: Id
  ext2?: Id
}

export interface PushOrderRequest extends OfUser {
  applyId: string
  pushAmount: string
  expenseAccountDVDetail: TripCost[]
  [more: string]: unknown
}
