import type { Id, InCompany, OfUser } from './common'
import type { TravelType } from './parameters'

/** What applications and orders are charged to. */

export interface CostItemQuery extends InCompany {
  costType: Id
  costItemName?: string
  /** The first row that is wanted. */
  pageNum: number
  pageSize: number
}

/** An engineering project. */
export interface EstimateProject {
  id: Id
  name: string
}

export interface Contract {
  incomecontractid: Id
  incomecontractname: string
}

export interface ContractQuery extends OfUser {
  projectId?: Id
}

/** Travel types under what they are reimbursed as; one client has another floor between. */
export interface ExpenseCategory {
  reimburseType: Id
  reimburseName: string
  reimburseTypeList?: TravelType[]
  travelTypeItemList?: TravelMatter[]
}

export interface TravelMatter {
  travelTypeItem: Id
  travelTypeItemName: string
  reimburseTypeList?: TravelType[]
}

export interface CategoryQuery extends InCompany {
  applyTypes?: Id
}

/** They come bare or with a wrapping of their own. */
export type CarModels = CarModel[] | { data?: CarModel[] }
export interface CarModel {
  id: Id
  name: string
}
