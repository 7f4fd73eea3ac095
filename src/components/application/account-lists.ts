/*
 * Turns a search text, a page and the accounts already chosen into requests for lists of accounts,
 * within the company of the login. `accountLists` keeps one function per kind under a common
 * signature, so that callers can pick by key; expense items, projects and contracts need other
 * arguments and stand apart.
 */
import httpService from '@/api'
import { read } from '@/api/read'
import type { ManagedProject } from '@/api/records/choices'
import type { Id, Page } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import type { Part } from '@/components/page/paged-list/use-paged-list'
import { loginContext } from '@/session'
import type { ApplyForm } from './apply-form'
import type { CurrFormData, ItemKey } from './travel-items'

/** What trips can be charged to: the pages of choice list it, and a form asks the same lists for what it names. */

export type Rows<Row> = Promise<Page<Row> | null | undefined>

/**
 * Passes the page on as `Part` counts it, from 1: the first page goes out as 1 here and as 0 from
 * `fromZero`. Mixing them up skips or repeats a page.
 */
const inUse = ({ page: pageNum, size: pageSize }: Part) => ({
  cid: loginContext().loginOrgId,
  pageNum,
  pageSize,
  status: 0,
})
/** These lists count their pages from 0, and know nothing of a status. */
const fromZero = ({ page, size: pageSize }: Part) => ({
  cid: loginContext().loginOrgId,
  pageNum: page - 1,
  pageSize,
})
/**
 * Gives no total, which `has` takes for 0: a code missing from the rows then counts as gone, while
 * 100 rows of a total of 250 leave it open.
 */
export const whole = async <Row>(rows: Promise<Row[] | null | undefined>): Promise<Page<Row>> => ({
  rows: (await rows) ?? [],
})

/**
 * The check for closed accounts finds a row's list by its name here, so the keys must stay those
 * of `ItemKey`; `satisfies` holds them to it.
 */
export const accountLists = {
  // One call serves three levels, told apart by `famType`: 0 for projects, 1 for the tasks of a
  // project, 2 for the expenditure types of a task. With project P1 and task T1 chosen, the types
  // are asked for with `parentCode` T1 and `projectCode` P1.
  selectedFamProject: (projectName: string, part: Part) =>
    read.getExpSortSettingListForApp({ ...inUse(part), projectName, parentCode: '', famType: 0 }),
  selectTask: (taskName: string, part: Part, { selectedFamProject }: CurrFormData) =>
    read.getExpSortSettingListForApp({
      ...inUse(part),
      taskName,
      famType: 1,
      parentCode: selectedFamProject?.projectCode as Id | undefined,
    }),
  selectedExpenditureType: (expName: string, part: Part, { selectedFamProject, selectTask }: CurrFormData) =>
    read.getExpSortSettingListForApp({
      ...inUse(part),
      expName,
      famType: 2,
      parentCode: selectTask?.taskCode as Id | undefined,
      projectCode: selectedFamProject?.projectCode as Id | undefined,
    }),
  selectedExpenditureOrg: (orgName: string, part: Part) =>
    read.getExpOrgSettingList({ ...inUse(part), orgName, paramName: 'TRAVEL_TYPE' }),
  selectedCostBelong: (costCenterName: string, part: Part) =>
    read.getFinanceCostCenterSettingList({ ...inUse(part), costCenterName }),
  /** Searched by its number. */
  selectedProjectDefine: (projectCode: string, part: Part) =>
    read.getProjectCodeWithWBSList({ ...fromZero(part), projectCode }),
  /** The elements of the project definition that was chosen; without one, all of them. */
  selectedWbs: (wbsName: string, part: Part, { selectedProjectDefine }: CurrFormData) => {
    const projectCode = selectedProjectDefine?.projectCode as Id | undefined
    // Spreading undefined or an empty code adds nothing, so the field is left out rather than sent
    // empty.
    return read.getWBSSettingList({ ...inUse(part), wbsName, ...(projectCode && { projectCode }) })
  },
  selectedInnerOrder: (innerOrderName: string, part: Part) =>
    read.getInnerOrderList({ ...fromZero(part), innerOrderName, innerOrderStatus: 0 }),
  selectedBusinessSubcate: (busiSortName: string, part: Part) =>
    read.getBusiSortSettingList({ ...inUse(part), busiSortName }),
  // Neither text nor page is passed on, so a search doesn't narrow this list.
  selectedProfitCenter: () => whole(read.getProfitCenterList({ cid: loginContext().loginOrgId })),
  selectEquipmentUnit: () =>
    whole(read.getEquipmentUnitList({ cid: loginContext().loginOrgId, pageNum: 0, pageSize: 10000 })),
  selectSubItem: () =>
    whole(read.getSubItemList({ cid: loginContext().loginOrgId, pageNum: 0, pageSize: 10000, status: 0 })),
} satisfies Record<ItemKey, (text: string, part: Part, chosen: CurrFormData) => Rows<object>>

/** How an account reads where it is chosen. Some have no name, only a code. */
export const accountText = (parts: (Id | undefined)[], between = '--'): string =>
  parts.filter(Boolean).join(between)

/**
 * The default steps in for undefined only, as for a trip type without `reimburseType`.
 */
export const listExpenseItems = (costItemName: string, { offset, size }: Part, costType: Id = 0) =>
  read.getCostItemList({
    cid: loginContext().loginOrgId,
    costType,
    pageNum: offset,
    pageSize: size,
    ...(costItemName && { costItemName }),
  })

/** The projects that suit a trip of this type, paid by these cost centres. */
export async function listProjects(
  projectManageName: string,
  { page: pageNum, size: pageSize }: Part,
  { tripSelectItem: type, costShareList: shares }: Pick<ApplyForm, 'tripSelectItem' | 'costShareList'>,
): Promise<Page<ManagedProject>> {
  const answer = await httpService.getProjectManageList({
    cid: loginContext().loginOrgId,
    travelTypeId: type?.id ?? '',
    travelTypeName: type?.name ?? '',
    costCenterId: shares.map(({ costCenterId }) => costCenterId).join(','),
    costCenterName: shares.map(({ costCenterName }) => costCenterName).join(','),
    projectManageName,
    pageNum,
    pageSize,
  })
  // Thrown rather than answered with no rows: an empty list would tell the check for closed
  // accounts that the project is gone.
  if (!codeIs(answer, 0, 200)) throw new Refused(answer.message ?? '')
  const { rows = [], total = 0 } = answer.data ?? {}
  // `id` and `name` come after the spread and replace any of the row's own; the form's choice is
  // compared by this `id`.
  return {
    total,
    rows: rows.map((row) => ({ ...row, id: row.projectManageCode, name: row.projectManageName })),
  }
}

/** What an expense item earns. */
export async function listContracts(projectId: Id | undefined) {
  const { userId, loginOrgId: cid } = loginContext()
  return (await read.getContractInfoList({ userId, cid, projectId })) ?? []
}
