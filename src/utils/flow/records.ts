import type { Traveller } from '@/api/records/application'
import type { ApprovalPost, Approver, Registration } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import type { BudgetBill } from '../budgetControl'

/** What pages, approval panels and bills hand to one another. */

/** Tells a detail page which bill to show and, for an approver, which step of its flow waits. */
export interface ApprovalLink {
  /** The bill. */
  id?: Id
  /** The company that the bill belongs to. */
  cid?: Id
  aprv?: boolean | Id
  /** The approver. */
  uid?: Id
  aprvUserName?: string
  aprvType?: Id
  aprvCid?: Id
  costCenterId?: Id
  flowSource?: string
  taskId?: Id
  businessKey?: Id
  processInstId?: Id
  /** The application of a cost confirmation. */
  applyId?: Id
  /** Who asks for an account. */
  details?: Registration
  /** "thirdSystem": a host app opened the approval directly. */
  from?: string

  // Of an order's page:
  /** It lies in the archive of this year. */
  archiveYear?: Id
  isArchiveYearQuery?: boolean
  /** The type of bill by which an order's cost goes to its traveller. */
  toPrivateBillType?: Id
  /** The order is only looked at. */
  isForbidEdit?: boolean
  /** What its guest can do about a review of the stay. */
  isShowEvaluate?: string
  /** The platform's own pictures of it may be deleted. */
  isShowScreenshotDel?: boolean
}

/** Who takes the next step of a bill, and which one that is. */
export interface NextApprover extends Partial<Approver>, Partial<Omit<ApprovalPost, 'userList'>> {}

/** Whoever travels on a bill, with what decides who approves. */
export interface BillTraveller extends Partial<Traveller> {
  /** The discount up to which he or she may book flights. */
  chaibiaoDiscount?: Id
  /** In a bill under review. */
  cid?: Id
  billId?: Id
  billTypeID?: Id
  /** Booked beyond the travel standard. */
  isOver?: boolean | Id
  /** Booked outside the cities of the application. */
  isDifferentCity?: boolean | Id
  auditUserList?: NextApprover[]
}

/** Orders call the name `costCenterDxmc`. */
export interface CostCenterRow {
  costCenterId?: Id
  costCenterName?: string
  costCenterDxmc?: string
  /** Whose costs it bears, several joined by commas. */
  userId?: Id
  /** The bill under review; a new one has none. */
  billId?: Id
  /** The flow that approves for this cost centre. */
  extendFiled?: Id
}

/** What the flow reads of an application, an order or a cost confirmation. The platform sends null for an empty list. */
export interface BillRecord extends BudgetBill {
  billId?: Id
  userId?: Id
  userCnName?: string
  orderNum?: Id
  /** An order's own record, as JSON text. */
  orderData?: string
  newPriceWithAddPrice?: Id
  applyType?: Id
  status?: Id
  aprvStatus?: Id
  /** The travellers whose approvers are chosen. */
  passengerList?: BillTraveller[] | null
  travelApplyUsers?: BillTraveller[] | null
  applyUserList?: BillTraveller[] | null
  travelApplyDetail?: CostCenterRow[] | null
  billCostCenters?: CostCenterRow[] | null
  isCostShare?: boolean | Id
  isEmergency?: Id
  /** Booked outside the cities of the application. */
  isDifferentCity?: boolean | Id
  openBookFlight?: Id
  totalAmount?: Id
  discount?: Id
  /** Of an order that has been sent: why it is above the standard, or elsewhere than the application says. */
  overproofReason?: string
  budgetShow?: boolean
  /** "2": the finance system controls the budget. */
  budgetShowType?: Id
}

/** A decision as it goes to the platform. */
export interface ApprovalAction {
  cid?: Id
  costCenterId?: Id
  billId?: Id
  billTypeID?: Id
  aprvUser?: Id
  aprvUserName?: string
  orderNum?: Id
  zcid?: Id
  travelApplyUsers?: BillTraveller[] | null
  creditFractionEmpty?: boolean
  originalPrice?: Id
  aprvAmount?: Id
  state?: number
  reason?: string
  /** Who approves next. */
  auditUser?: NextApprover
  /** The approver's name, as order pages hand it over before the action is built. */
  userCnName?: string
}

export interface ApprovalPayload {
  billData: BillRecord
  transParams?: ApprovalLink
  aprvInfo?: ApprovalAction
}

/** Whether a submission goes on into the flow. */
export interface SubmitCheck {
  isNext: boolean
  /** "confirm": the person would rather keep a draft. */
  confirmStatus: '' | 'confirm' | 'cancel'
}
