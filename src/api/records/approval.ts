import type { Id } from './common'

export interface Approver {
  userId: Id
  userCnName?: string
  /** 0: a woman. */
  gender?: Id
}

/** A step of the flow, with those who can take it. */
export interface ApprovalPost {
  postId: Id
  postName?: string
  costCenterId?: Id
  costCenterName?: string
  orderNum?: Id
  userList?: Approver[]
}

export interface ApprovalPostQuery {
  cid?: Id
  costCenterId?: Id
  costCenterName?: string
  billTypeID?: Id
  billId?: Id
  userId?: Id
}

export interface EngineTask {
  taskId?: Id
  processInstId?: Id
  /** Set when the bill has come back to whoever made it. */
  firstActivity?: unknown
}

/** A bill that waits for somebody's approval. Which id it goes by depends on its flow and kind. */
export interface WaitingBill {
  /** The bill type. */
  type?: Id
  /** 1: a task of the workflow engine. */
  dataType?: Id
  cid?: Id
  businessKey?: Id
  billId?: Id
  /** The company. */
  comId?: Id
  costCenterId?: Id
  taskId?: Id
  qarnTask?: EngineTask
  applyType?: Id
  applyId?: Id
  orderType?: string
  isEmergency?: Id
  travelApplyUsers?: { userCnName?: string }[]
  passengerName?: string
  /** JSON text. */
  orderData?: string
  orderTitle?: string
  totalAmount?: Id
  /** Since when the bill waits for this person. */
  postDatetime?: string
  aprvUser?: Id
  userId?: Id
  userCnName?: string
  /** Whoever asks for an account. */
  userRegisters?: Registration

  /** The reason of a change of an effective application. */
  changeOrderTitle?: string
  /** Why the order leaves the travel standard; names the rule where the city is not the application's. */
  overproofReason?: string
  billStatus?: Id
  aprvStatus?: Id
  submitUserName?: string
  submitCompanyName?: string
  passengerCompName?: string
  isCostShare?: boolean | Id
  /** Cost centres, separated by ";". */
  costCenterCaption?: string
  startCity?: string
  endCity?: string
  startDate?: string
  endDate?: string
  takeoffTime?: string
  airlineName?: string
  flightNum?: string
  cabinName?: string
  discount?: Id
  /** The travel standard: a discount, a seat or a price for the night. */
  chaibiaodiscount?: Id
  roomName?: string
  /** Nights. */
  liveCount?: Id
  corpPayType?: Id
  personPayAmount?: Id
  orderNum?: string
  addFee?: Id
  checkChangeFee?: Id
  checkRefundFee?: Id
  /** Of a stay for recuperation: what giving it back costs. */
  refundAmount?: Id
}

/** An account that somebody has asked for, as it waits for the administrator. */
export interface Registration {
  id?: Id
  userName?: string
  mobile?: string
  email?: string
  sex?: Id
  idNumber?: string
  cname?: string
  compName?: string
  dxid?: string
  userCode?: string
  costCenterName?: string
  rankName?: string
}

/** 1 agrees, 2 rejects. */
export interface RegistrationReview extends Registration {
  state: 1 | 2
  reason: string
}

export interface WaitingBillQuery {
  cid: Id
  aprvUser: Id
}

export interface ApprovalHistoryQuery extends WaitingBillQuery {
  pageNum: number
  pageSize: number
}

// ---- what has happened to a bill ----

/** A step of the platform's own flow. */
export interface ApprovalLogEntry {
  costCenterId?: Id
  costCenterName?: string
  aprvUserName?: string
  aprvAmount?: Id
  aprvDate?: string
  reason?: string
  state?: Id
}

/** A step of the workflow engine. */
export interface EngineTrace {
  activityDefName?: string
  orgName?: string
  groupName?: string
  userName?: string
  opinion?: string
  taskStatus?: Id
  endTime?: string
}

/** Where a bill stands in the workflow engine. */
export interface EngineInstance {
  taskId: Id
  processInstId: Id
}

/** A step of the workflow engine that comes next, with those who can take it. */
export interface EngineActivity {
  activityDefId: Id
  activityDefName?: string
  participant?: { orgId: Id; orgName?: string; groupName?: string }
  userList?: { userId: Id; userName: string; gender?: Id }[]
}
