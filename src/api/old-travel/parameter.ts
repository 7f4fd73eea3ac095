import { eachRow } from '../answers'
import { body, calls, envelope } from '../calls'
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
  getSystemParam: body<{ cid?: Id; paramName: string }, { paramValue?: string }>({}),
  getTravelTypeByApply: body<TravelTypeQuery, { data?: Page<TravelType> }>({}),
  getTravelTypeList: body<TravelTypeQuery, TravelType[]>([], { gives: eachRow(named) }),
  getCreditStandard: body<OfUser, number>(null),
  getApplyUsersByRank: body<{ source: string; orderType: string; travelApplyId: Id }, RankGroup[]>([]),
  getCostItem: body<{ cid?: Id; costItemID: Id }, CostItem>({}),
  getCostCenterPage: body<CostCenterQuery, Page<CostCenter>>({}),
  getBusiSortSettingList: body<FinanceQuery & { busiSortName?: string }, Page<BusinessSort>>({}),
  getExpSortSettingListForApp: body<FamQuery, Page<FamEntry>>({}),
  getExpOrgSettingList: body<
    FinanceQuery & { orgName?: string; paramName?: 'TRAVEL_TYPE' },
    Page<ExpenditureOrganisation>
  >({}),
  getWBSSettingList: envelope<FinanceQuery & { wbsName?: string; projectCode?: Id }, Page<Wbs>>(),
  getProfitCenterList: body<InCompany, ProfitCenter[]>({}),
  getEquipmentUnitList: body<FinanceQuery, EquipmentUnit[]>({}),
  getSubItemList: body<FinanceQuery, SubItem[]>({}),
  getSubjectItemList: body<{ cid?: Id; subjectId: Id }, { result?: EstimateItem[]; rows?: EstimateItem[] }>(
    {},
  ),
  getCityInfo: body<{ name: string }, { code?: Id; city?: string }[]>([]),
})
