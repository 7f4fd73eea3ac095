/*
 * Serves the lists of what a trip can be charged to, such as cost items, projects and WBS
 * elements. Most paths are built by `listed`: `asks` checks that the company and the paging fields
 * are there, `matching` keeps the rows that fit the keyword and the parents, and a cut makes a
 * page of them. `inEnvelope` wraps such a handler where a path answers in an envelope, and `whole`
 * hands out a list as it is. The rows are constants shared by all requests, so handlers filter or
 * copy them and never write to them.
 */
import { asks, envelope, page, type Area, type Member } from '../area.ts'
import {
  businessSorts,
  contracts,
  costItems,
  elementsOf,
  equipmentUnits,
  expenditureTypes,
  financeCostCenters,
  internalOrders,
  managedProjects,
  organisations,
  profitCenters,
  projectDefinitions,
  projects,
  subItems,
  tasks,
  wbsElements,
} from '../state/accounting.ts'

type Row = Record<string, string>
type Query = Record<string, unknown>

/** Some lists count their pages from 0, others from 1 and take 0 for the same; `page` itself counts rows. */
const byPage = (first: 0 | 1) => (rows: Row[], query: Query) => {
  // With a size of 10 and pages counted from 1, page 3 starts at row 20, while 1 and 0 both start
  // at row 0. Counted from 0, page 3 starts at row 30. What isn't a number stays NaN through
  // `Math.max`, and `page` refuses it.
  const size = Number(query.pageSize)
  return page(rows, { pageNum: Math.max(Number(query.pageNum) - first, 0) * size, pageSize: size })
}

/** A keyword fits a part of the field by whose name it was sent; a parent fits exactly, where one is named. */
const matching = (rows: Row[], query: Query, keyword: string, parents: string[] = []): Row[] =>
  rows.filter(
    (row) =>
      row[keyword]!.includes(String(query[keyword] ?? '')) &&
      parents.every((name) => !query[name] || row[name] === String(query[name])),
  )

/**
 * The cut gets all rows that match, so the total it reports counts matches and not the rows of one
 * page. Cost items pass `page` itself as the cut: there `pageNum` is a row, not a page.
 */
const listed = (
  rows: Row[],
  keyword: string,
  cut: (rows: Row[], query: Query) => unknown = byPage(1),
  parents?: string[],
) => asks(['cid', 'pageNum', 'pageSize'], (query) => cut(matching(rows, query, keyword, parents), query))

/**
 * A refusal thrown by the inner list passes through unwrapped. The code of success is the text
 * "200" here, not the number.
 */
const inEnvelope = (list: ReturnType<typeof listed>) => (query: Record<string, unknown>, member: Member) =>
  envelope(list(query, member), '200')

const whole = (rows: Row[]) => asks(['cid'], () => rows)

/** Projects, their tasks, and the kinds of expenditure of a task share one call. */
const byFamily = [
  listed(projects, 'projectName'),
  listed(tasks, 'taskName', byPage(1), ['parentCode']),
  listed(expenditureTypes, 'expName', byPage(1), ['parentCode', 'projectCode']),
]

/** What a trip can be charged to. */
export const accounting: Area = {
  members: {
    '/travel/base/getCostItemList': listed(costItems, 'costItemName', page),
    '/travel/parameter/getCostItem': asks(
      ['cid', 'costItemID'],
      ({ costItemID }) => costItems.find((item) => item.costItemID === costItemID) ?? {},
    ),

    '/travel/parameter/getExpSortSettingListForApp': (query: Query, member: Member) =>
      byFamily[Number(query.famType)]?.(query, member),
    '/travel/parameter/getExpOrgSettingList': listed(organisations, 'orgName'),
    '/travel/parameter/getBusiSortSettingList': listed(businessSorts, 'busiSortName'),
    '/travel/parameter/getWBSSettingList': inEnvelope(
      listed(wbsElements, 'wbsName', byPage(1), ['projectCode']),
    ),
    '/travel/parameter/getProfitCenterList': whole(profitCenters),
    '/travel/parameter/getEquipmentUnitList': whole(equipmentUnits),
    '/travel/parameter/getSubItemList': whole(subItems),

    '/travel/travelApply/getFinanceCostCenterSettingList': listed(
      financeCostCenters,
      'costCenterName',
      byPage(1),
      ['expenseDepartId'],
    ),
    '/travel/travelApply/getInnerOrderList': listed(internalOrders, 'innerOrderName', byPage(0)),
    '/travel/travelApply/getProjectCodeWithWBSList': inEnvelope(
      listed(projectDefinitions, 'projectCode', (rows, query) => {
        const part = byPage(0)(rows, query)
        // The row is copied before its elements are added, since the definitions are shared.
        // Cutting comes first, so elements are looked up just for the rows of this page.
        const withElements = (row: Row) => ({ ...row, wbsList: elementsOf(row.projectCode!) })
        return { ...part, rows: part.rows.map(withElements) }
      }),
    ),
    '/travel/travelApply/getContractInfoList': asks(['cid', 'userId'], () => envelope(contracts)),
    '/travel/travelApply/getRecentWbsList': asks(['cid', 'userId'], (query) =>
      matching(wbsElements, query, 'wbsName', ['projectCode']).slice(0, 2),
    ),
    '/travel/travelApply/getRecentBusinessSubcateCodeList': whole(businessSorts.slice(1, 3)),
    '/travel/base/getProjectManageList': inEnvelope(listed(managedProjects, 'projectManageName')),
  },
}
