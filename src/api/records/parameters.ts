import type { Id } from './common'

export interface ParameterQuery {
  cid?: Id
  paramNameList?: readonly string[]
}

export interface SystemParameter {
  paramName: string
  paramValue?: string
}

/** A parameter with parts of its own. */
export interface ParameterSetting {
  paramKey: string
  paramValue?: string
  parameterSubitems?: { paramName: string; paramValue?: string }[]
  parameterSettingSubs?: { paramKey: string; paramValue?: string }[]
}

export interface ManagementParameter {
  id?: Id
  paramName?: string
  paramValue?: string
  paramOrder?: number
  defaultValue?: string
  nameControl?: string
}

export interface TravelTypeQuery {
  cid?: Id
  /** One type; otherwise `paramName` asks for them all. */
  id?: Id
  paramValue?: string
  paramName?: 'TRAVEL_TYPE'
  isStop?: 0
  applyTypes?: Id
  pageNum: number
  pageSize: number
}

/** The kind of trip decides what an application asks for. Most switches are "1" or "0", `isShow...` 1 or 0. */
export interface TravelType {
  id: Id
  paramValue: string
  /** The same, as forms and their pickers hand it on. */
  name?: string
  value?: Id
  paramOrder?: number
  order?: number
  travelTypeSpot?: Id
  travelTypeCode?: string
  reimburseType?: Id
  nameControl?: Id
  showName?: string
  /** A notice that stands under the name. */
  remindContent?: string
  isStop?: Id
  hasRequired?: Id
  tabType?: 'input' | 'select'
  defaultValue?: string
  budget?: Id
  budgetTypeId?: Id
  isEstimateControl?: Id
  accessory?: Id
  isShowConstructionProject?: Id
  isShowFinancialAttributes?: Id
  isShowRevenueContract?: Id
  isShowReimburseMode?: Id
  isShowCostCenter?: Id
  isShowFamProject?: Id
  isShowWbs?: Id
  isShowProjectDefine?: Id
  isShowInnerOrder?: Id
  isShowBusiSort?: Id
  isShowFamTask?: Id
  isShowFamExpOrganization?: Id
  isShowFamExpSort?: Id
  isShowProfitCenter?: Id
  isShowEquipmentUnit?: Id
  isShowSubItem?: Id
}

export interface CostCenterQuery {
  cid: Id
  deptName?: string
  name?: string
  pageNum: number
  pageSize: number
}

export interface CostCenter {
  id: Id
  name: string
  pid?: Id
  pname?: string
  cid?: Id
  budgetAmount?: Id
  thirdCompid?: Id
}
