import { body, calls, envelope } from '../calls'
import type { EstimateItem } from '../records/budget'
import type { Id, Page } from '../records/common'
import type {
  BusinessSort,
  CostCenter,
  CostCenterQuery,
  CostItem,
  TravelType,
  TravelTypeQuery,
} from '../records/parameters'

/** Travel types, cost centres, projects, and whatever else a company attributes its costs to. */
export const parameterService = calls('/travel/parameter/', {
  getSystemParam: body<{ cid?: Id; paramName: string }, { paramValue?: string }>({}),
  getTravelTypeByApply: body<TravelTypeQuery, { data?: Page<TravelType> }>({}),
  getTravelTypeList: body<TravelTypeQuery, TravelType[]>([]),
  getCreditStandard: body(null),
  getApplyUsersByRank: body([]),
  getCostItem: body<{ cid?: Id; costItemID: Id }, CostItem>({}),
  getCostCenterPage: body<CostCenterQuery, Page<CostCenter>>({}),
  getBusiSortSettingList: body<unknown, Page<BusinessSort>>({}),
  getExpSortSettingListForApp: body({}),
  getExpOrgSettingList: body({}),
  getWBSSettingList: envelope(),
  getProfitCenterList: body({}),
  getEquipmentUnitList: body({}),
  getSubItemList: body({}),
  getSubjectItemList: body<{ cid?: Id; subjectId: Id }, { result?: EstimateItem[]; rows?: EstimateItem[] }>(
    {},
  ),
  getCityInfo: body([]),
})
