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
  postDatetime?: string
  aprvUser?: Id
  userId?: Id
  userCnName?: string
  userRegisters?: { userName?: string }
}

export interface WaitingBillQuery {
  cid: Id
  aprvUser: Id
}

export interface ApprovalHistoryQuery extends WaitingBillQuery {
  pageNum: number
  pageSize: number
}
