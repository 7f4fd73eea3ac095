import type { CostAttribution, Id, InCompany } from './common'

export interface Traveller {
  userId: Id
  userCnName?: string
  /** The family name, as travel documents have it. */
  lastName?: string
  rankId?: Id
  rankName?: string
  mobilePhone?: string
  email?: string
  /** 3: a passport. */
  idType?: Id
  idTypeName?: string
  idNumber?: string
  /** The same, in some records. */
  idCard?: string
  costCenterId?: Id
  costCenterName?: string
  sex?: Id
  personType?: Id
  /** Below 5 a person books nothing. */
  creditFraction?: Id
  /** The standard by the traveller's rank. */
  chaibiaoDiscount?: Id
}

/** A traveller of an application for whom something is booked. */
export interface Passenger extends Traveller {
  id?: Id
  compName?: string
  /** The rank's place among the ranks. */
  serialNumber?: Id
  /** Where the opener wants to put the passenger. */
  flag?: string
}

/** The travellers of an application who share a rank. */
export interface RankGroup {
  id: Id
  name: string
  serialNumber?: Id
  travelApplyUsers?: Passenger[]
}

/** What one cost centre bears of a trip. */
interface CostShare {
  costCenterId: Id
  costCenterName?: string
  percent?: Id
  /** Whose costs, several joined by commas. */
  userId?: Id
  travelApplyId?: Id
}

/** An application as the platform keeps it. What a travel type asks for besides stands in the last members. */
export interface TravelApply extends InCompany, CostAttribution {
  id?: Id
  travelApplyNum?: string
  /** 0 trip, 1 car, 2 international, 3 dispatch to a site, 4 recuperation, 5 family visit. */
  applyType?: Id
  /** As what it was sent (`sentAs`): 1 submitted, 2 of someone who needs no approval, 5 a draft. No code of a bill. */
  billType?: Id
  /** 0 cancelled, 1 in effect, 2 in review, 3 rejected, 4 closed, 5 a draft. */
  state?: Id
  userId?: Id
  userCnName?: string
  user?: { userId?: Id; userCnName?: string }
  travelerMobilePhone?: string
  createDate?: string
  reason?: string
  remark?: string
  /** Set while a change waits for approval. */
  changeReason?: string
  isChangeReason?: Id
  startDate?: string
  endDate?: string
  totalDate?: Id
  /** 1: the dates carry times. */
  travelTypeSpot?: Id
  travelTypeId?: Id
  travelType?: string
  reimburseType?: Id
  startCity?: string
  endCity?: string
  startCityCode?: Id
  endCityCode?: Id
  startParentCityCode?: Id
  endParentCityCode?: Id
  startVillage?: string
  endVillage?: string
  /** 2: `endVillage` is a part of the city; 3: a place in it. */
  cityType?: Id
  /** 1: its places are no cities. */
  isNzApply?: Id
  /** In any order: they are numbered from 1. */
  travelApplyRouteCities?: { name?: string; showName?: string; serialNumber?: Id }[]
  travelApplyUsers?: Traveller[]
  travelUserCnName?: string
  travelApplyDetail?: CostShare[]
  isCostShare?: boolean | Id
  transportation?: string
  /** The models of the car that is asked for, by their ids, joined by ",". */
  rideTypes?: string
  traTools?: string
  travelRangeYN?: string
  businessTripRange?: string
  dispatchStatus?: Id
  dispatchType?: string
  /** 1: others may book flights for it. */
  openBookFlight?: Id
  /** In review, and nobody has agreed yet. */
  unFirstApproved?: boolean
  isEmergency?: Id

  orderReimburseStatus?: Id
  /** 0 not pushed, 1 pushed, 2 on its way. */
  reiType?: Id
  isConfirmed?: Id
  isCanceledTrip?: Id
  /** How many price inquiries there are for a trip abroad. */
  totalCount?: Id

  costItemID?: Id
  projectCode?: Id
  projectName?: string
  innerOrderNum?: Id
  innerOrderName?: string
  flgid?: Id
  budgetPeriod?: string
  fszNum?: Id
  fail?: Id
  faname?: Id
  caption?: Id
  budgetTypeId?: Id
  budgetType?: string
  estimatedAirfare?: Id
  estimatedHotelCost?: Id
  estimatedTrainFare?: Id
  estimatedAllowance?: Id
  financialAttributes?: string
  contractId?: Id
  contractName?: string

  // Of a stay for recuperation; its trip may be longer.
  retreatStartTime?: string
  retreatEndTime?: string
  /** "省内-" or "省外-", and the name of the province. */
  retreatScopeName?: string
  retreatScopeCode?: Id
  productSpec?: Id
}

/** What a form sends: the record, the chosen approvers, and the attachments as Base64. */
export interface TravelApplyBill extends TravelApply {
  auditUserList?: unknown[]
  billCostCenters?: unknown[]
  pictureData?: string[]
}

export interface TravelApplyPageQuery extends InCompany {
  userId: Id
  /** The first row, from 0. */
  pageNum: number
  pageSize: number
  applyType?: Id
  applyTypeIn?: Id[]
  state?: Id
  model?: Id
  orderReimburseStatus?: Id
  earlyStartDate?: string
  lateStartDate?: string
  archiveYear?: Id
  orderId?: Id
  reason?: string
  travelName?: string
  startCity?: string
  endCity?: string
}

export interface TravelApplySelection extends InCompany {
  userId: Id
  applyTypeList: number[]
  pageNum?: number
  pageSize?: number
  travelerId?: Id
  model?: 'selected'
  fromSource?: string
  startDate?: string
  endDate?: string
}

/** A trip whose costs may not be reimbursed yet. */
export interface UnsettledTrip {
  /** 1 and 2: not reimbursed. */
  state: Id
  mobilePhone: string
  userCnName: string
  /** The organisation of the trip. */
  cid: Id
  company: string
}

/** A stored attachment: its content as a data URL, and the path where it lies. */
export interface StoredFile {
  id?: Id
  url?: string
  orginalFilePath?: string
  /** Only the platform's own picture of a bill has one. */
  orderType?: Id
}

export interface ChangeLog {
  result?: { rows?: ChangeLogEntry[] }
}

export interface ChangeLogEntry {
  id?: Id
  changeDate?: string
  /** 0 to 3. */
  changeStatus?: Id
  changeStatusText?: string
  changeItemList?: ChangedItem[]
}

export interface ChangedItem {
  changeItemName?: string
  /** 0: one value took another's place. */
  changeTypeId?: Id
  /** The platform's word for what was done; may be empty. */
  changeTypeText?: string
  changeBeforeVal?: string
  changeAfterVal?: string
}

/** Which application's log, orders or travellers; those of past years lie in an archive. */
export interface OfApply extends InCompany {
  applyId: Id
}

export interface OfArchivedApply extends OfApply {
  archiveYear: Id
}

/** Who gives up an application, or a change that waits for approval. */
export interface ApplyCancellation extends InCompany {
  id?: Id
  userId?: Id
  costCenterId?: Id
}

export interface SnapshotOrder extends InCompany {
  id?: Id
  applyNum?: string
  snapshot: null
  userId?: Id
  authWay: 'app'
  hasOrder?: string
}

/** How often somebody may still visit the family, and until when. */
export interface VisitEntitlement {
  code?: Id
  message?: string
  data?: {
    validFromDate?: string
    validToDate?: string
    baseVisitCount?: Id
    usedVisitCount?: Id
  }
}
