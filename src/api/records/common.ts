/** Ids and codes arrive as numbers or as texts; compare them by value. */
export type Id = string | number

/** One page of a list. */
export interface Page<Row> {
  rows?: Row[]
  total?: number
}

export interface InCompany {
  cid?: Id
}

export interface OfUser extends InCompany {
  userId: Id
}

/** An answer whose message, if there is one, says why not. */
export interface Complaint {
  message?: string
}

/** To what the costs of an application, and of what is booked for it, are attributed. */
export interface CostAttribution {
  taskName?: string
  taskNumber?: Id
  /** Stands in place of the number where a record comes back. */
  taskCode?: Id
  businessSubcateName?: string
  businessSubcateCode?: Id
  costItemName?: string
  costBelongName?: string
  costBelongCode?: Id
  costOrgName?: string
  costOrgCode?: Id
  expTypeName?: string
  expTypeCode?: Id
  famProjectName?: string
  famProjectNumber?: Id
  expenditureType?: string
  wbsId?: Id
  wbsName?: string
  subItemId?: Id
  subItemName?: string
  equipmentUnitId?: Id
  equipmentUnitName?: string
  profitCenterId?: Id
  profitCenterName?: string
}
