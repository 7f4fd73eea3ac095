import { body, calls, envelope } from '../calls'
import type { Id, Page } from '../records/common'
import type { CostCenter, CostCenterQuery, TravelType, TravelTypeQuery } from '../records/parameters'

/** Travel types, cost centres, projects, and whatever else a company attributes its costs to. */
export const parameterService = calls('/travel/parameter/', {
  getSystemParam: body<{ cid?: Id; paramName: string }, { paramValue?: string }>({}),
  getTravelTypeByApply: body<TravelTypeQuery, { data?: Page<TravelType> }>({}),
  getTravelTypeList: body([]),
  getCreditStandard: body(null),
  getApplyUsersByRank: body([]),
  getCostItem: body({}),
  getCostCenterPage: body<CostCenterQuery, Page<CostCenter>>({}),
  getBusiSortSettingList: body({}),
  getExpSortSettingListForApp: body({}),
  getExpOrgSettingList: body({}),
  getWBSSettingList: envelope(),
  getProfitCenterList: body({}),
  getEquipmentUnitList: body({}),
  getSubItemList: body({}),
  getSubjectItemList: body({}),
  getCityInfo: body([]),
})
