import { eachRow } from '../answers'
import { body, calls, either, noRows } from '../calls'
import type { RankGroup } from '../records/application'
import type { EstimateItem } from '../records/budget'
import type { Id, InCompany, OfUser, Page } from '../records/common'
import type {
  BusinessSort,
  CostItem,
  EquipmentUnit,
  ExpenditureOrganisation,
  FamEntry,
  FamQuery,
  FinanceQuery,
  ProfitCenter,
  SubItem,
  Wbs,
} from '../records/choices'
import type { CostCenter, CostCenterQuery, TravelType, TravelTypeQuery } from '../records/parameters'

/** This list may name its types as pickers do. */
const named = (type: TravelType): TravelType => ({ ...type, paramValue: type.paramValue ?? type.name })

/** Travel types, cost centres, projects, and whatever else a company attributes its costs to. */
export const parameterService = calls('/travel/parameter/', {
  getSystemParam: either<{ cid?: Id; paramName: string }, { paramValue?: string }>(),
  getTravelTypeByApply: body<TravelTypeQuery, { data?: Page<TravelType> }>({}, { nothing: null }),
  getTravelTypeList: either<TravelTypeQuery, TravelType[]>({ gives: eachRow(named), nothing: [] }),
  getCreditStandard: either<OfUser, number>({ nothing: 0, isDispensable: true }),
  getApplyUsersByRank: either<{ source: string; orderType: string; travelApplyId: Id }, RankGroup[]>({
    nothing: [],
  }),
  getCostItem: either<{ cid?: Id; costItemID: Id }, CostItem>({ nothing: null }),
  getCostCenterPage: either<CostCenterQuery, Page<CostCenter>>({ nothing: noRows }),
  getBusiSortSettingList: either<FinanceQuery & { busiSortName?: string }, Page<BusinessSort>>({
    nothing: noRows,
  }),
  getExpSortSettingListForApp: either<FamQuery, Page<FamEntry>>({ nothing: noRows }),
  getExpOrgSettingList: either<
    FinanceQuery & { orgName?: string; paramName?: 'TRAVEL_TYPE' },
    Page<ExpenditureOrganisation>
  >({ nothing: noRows }),
  getWBSSettingList: either<FinanceQuery & { wbsName?: string; projectCode?: Id }, Page<Wbs>>({
    nothing: noRows,
  }),
  getProfitCenterList: either<InCompany, ProfitCenter[]>({ nothing: [] }),
  getEquipmentUnitList: either<FinanceQuery, EquipmentUnit[]>({ nothing: [] }),
  getSubItemList: either<FinanceQuery, SubItem[]>({ nothing: [] }),
  getSubjectItemList: either<{ cid?: Id; subjectId: Id }, EstimateItem[]>({ nothing: [], gives: itemsIn }),
  getCityInfo: either<{ name: string }, { code?: Id; city?: string }[]>({ nothing: [] }),
})

/** The items come as a list, or within a record. */
function itemsIn(found: EstimateItem[] | { result?: EstimateItem[]; rows?: EstimateItem[] } | null) {
  return Array.isArray(found) ? found : (found?.result ?? found?.rows)
}
