import type { Id, OfUser } from './common'
import type { TravelApply } from './application'

/** What a company grants for each day of a kind of cost. */
export interface CostStandard {
  id?: Id
  typeName?: string
  /** Names a standard that depends on the city. */
  categoryname?: string
  price?: Id
  /** 0: working days count, 1: the first and the last day, 2: all days. */
  dayRuleType?: Id
  /** 1: it depends on the city. */
  costType?: Id
  objTypeId?: Id
}

export interface InvoiceType {
  id?: Id
  typeName?: string
  typeCode?: Id
  taxPoint?: Id
}

/** A cost of a trip that was not booked here, as the platform keeps it: one record for each person. */
export interface CostItemRecord {
  id?: Id
  applyId?: Id
  costType?: string
  costTypeId?: Id
  startDate?: string
  /** Empty for a single day. */
  endDate?: string
  passengerName?: string
  userCnName?: string
  replaceUserId?: Id
  totalAmount?: Id
  dCityName?: string
  /** The destination of an allowance, the end of any other way. */
  aCityName?: string
  aCityId?: Id
  reason?: string
  remark?: string
  objTypeId?: Id
  objTypeName?: string
  /** The standard's price. */
  servicesFee?: Id
  dayRuleType?: Id
  subsidyType?: Id
  liveCount?: Id
  livePersonCount?: Id
  discarCount?: Id
  invoiceTypeId?: Id
  invoiceTypeName?: string
  invoiceTypeCode?: Id
  amountTaxRate?: Id
  amountTax?: Id
  /** "1": what giving a ticket back has cost, "0": anything else. */
  expenseType?: Id
  /** 3 plane, 2 fast train, 1 train, 0 anything else. */
  vehicleType?: Id
  cabinName?: string
  /** The fund that planes pay into. */
  airportPrice?: Id
  categoryId?: Id
  categoryname?: string
  payeeId?: Id
  payeeName?: string
  hotelName?: string
  unitPrice?: Id
  isCostShare?: Id
  /** Anything but 0: handed over for reimbursement. */
  push?: Id
}

export interface CostItemQuery extends OfUser {
  typeId: 2
  id: Id
}

/** What the platform knows beforehand of a cost of this kind; of a stored one, also the record. */
export interface CostItemBasis extends CostItemRecord {
  travelType?: string
  invoiceTypeList?: InvoiceType[]
  subsidyTypeInfoMap?: {
    /** 0 or 1: the amount follows from days and price; 2: it is typed. */
    costType?: Id
    subsidyTypeSettings?: CostStandard[]
  }
}

export interface CostItemBasisQuery {
  applyId: Id
  costTypeId: Id
  /** Empty for a new one. */
  orderCreateId: Id
  userId: Id
}

/** Whether a cost may be saved: 1 no, 2 if the person agrees, 3 only with a file. */
export interface CostItemVerdict {
  messageType?: Id
  msg?: string
}

export interface CostItemGroup {
  relatedTravelApply?: Pick<TravelApply, 'reason' | 'startDate' | 'endDate'>
  expenseConfirmed?: boolean | Id
  personalAccounts?: CostItemRecord[]
}

export interface CostItemGroupQuery extends OfUser {
  typeId: 2
  pageIndex: number
  pageSize: number
}
