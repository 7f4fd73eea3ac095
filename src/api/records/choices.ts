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

/** A supplier of cars. */
export interface CarSource {
  sourceCode: Id
  sourceName?: string
  /** 1: what `tipsData` says is read first. */
  isTips?: Id
  tipsData?: { title?: string; data?: string[] }
}

export interface CarModel {
  id: Id
  name: string
}

/** To what a company attributes the costs of a trip. The lists differ in their paging: 0 or 1 may be the first page. */
export interface FinanceQuery extends InCompany {
  pageNum: number
  pageSize: number
  /** 0: only what is in use. */
  status?: number
}

export interface CostItem {
  costItemID?: Id
  costItemName?: string
  costBelongCode?: Id
  costBelongName?: string
}

/** A cost centre of the finance system. */
export interface FinanceCostCenter {
  id?: Id
  costCenterName?: string
  costCenterCode?: Id
}

export interface BusinessSort {
  id?: Id
  busiSortName?: string
  busiSortNum?: Id
}

export interface ExpenditureOrganisation {
  id?: Id
  orgCode?: Id
  orgName?: string
}

/** Projects have tasks, and tasks types of expenditure; one call lists them all. */
export interface FamQuery extends FinanceQuery {
  /** 0 projects, 1 tasks, 2 types of expenditure. */
  famType: 0 | 1 | 2
  projectName?: string
  taskName?: string
  expName?: string
  /** The project of a task, the task of a type. */
  parentCode?: Id
  projectCode?: Id
}

export interface FamEntry {
  id?: Id
  projectCode?: Id
  projectName?: string
  taskCode?: Id
  taskName?: string
  expCode?: Id
  expName?: string
}

export interface Wbs {
  id?: Id
  wbsNum?: Id
  wbsName?: string
}

export interface ProjectDefinition {
  projectCode?: Id
  projectName?: string
  wbsList?: Wbs[]
}

export interface ManagedProject {
  projectManageCode?: Id
  projectManageName?: string
  /** The same two, as forms know them. */
  id?: Id
  name?: string
}

export interface InnerOrder {
  innerOrderNum?: Id
  innerOrderName?: string
}

export interface ProfitCenter {
  id?: Id
  profitCenterCode?: Id
  profitCenterName?: string
}

export interface EquipmentUnit {
  equipmentUnitCode?: Id
  equipmentUnitName?: string
}

export interface SubItem {
  subItemCode?: Id
  subItemName?: string
}
