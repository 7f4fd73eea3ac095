import {
  businessSorts,
  costItems,
  equipmentUnits,
  expenditureTypes,
  financeCostCenters,
  internalOrders,
  organisations,
  profitCenters,
  projectDefinitions,
  projects,
  subItems,
  tasks,
  wbsElements,
} from '../state/accounting.ts'
import { estimates } from '../state/estimates.ts'
import type { CostRow } from '../state/orders.ts'
import type { TravelType } from '../state/travel-types.ts'
import { RECUPERATION } from './recuperation.ts'

type Sent = Record<string, unknown>

/** Of each account that a travel type asks for: the switch, its fields in an application, and where its value stands. */
const accounts: [
  account: string,
  field: string,
  rows: Record<string, string>[],
  key: string,
  name: string,
][] = [
  ['CostCenter', 'costBelongCode', financeCostCenters, 'costCenterCode', 'costBelongName'],
  ['FamProject', 'famProjectNumber', projects, 'projectCode', 'famProjectName'],
  ['FamTask', 'taskNumber', tasks, 'taskCode', 'taskName'],
  ['FamExpOrganization', 'costOrgCode', organisations, 'orgCode', 'costOrgName'],
  ['FamExpSort', 'expTypeCode', expenditureTypes, 'id', 'expTypeName'],
  ['Wbs', 'wbsId', wbsElements, 'wbsNum', 'wbsName'],
  ['ProjectDefine', 'projectCode', projectDefinitions, 'projectCode', 'projectName'],
  ['InnerOrder', 'innerOrderNum', internalOrders, 'innerOrderNum', 'innerOrderName'],
  ['BusiSort', 'businessSubcateCode', businessSorts, 'busiSortNum', 'businessSubcateName'],
  ['ProfitCenter', 'profitCenterId', profitCenters, 'profitCenterCode', 'profitCenterName'],
  ['EquipmentUnit', 'equipmentUnitId', equipmentUnits, 'equipmentUnitCode', 'equipmentUnitName'],
  ['SubItem', 'subItemId', subItems, 'subItemCode', 'subItemName'],
]

/** What an application names must be in the books, and what its type insists on must be named. */
export const findMischarge = (type: TravelType, sent: Sent): string =>
  findUnknownAccount(type, sent) ||
  // Its form has no rows for accounts, and neither a budget nor an estimate pays for it.
  (Number(sent.applyType) === RECUPERATION ? '' : findMissingAccount(type, sent))

const textIn = (sent: Sent, field: string): string => String(sent[field] ?? '')

function findUnknownAccount(type: TravelType, sent: Sent): string {
  for (const [account, field, rows, key, name] of accounts) {
    const value = textIn(sent, field)
    if (!type[`isShow${account}`] || !value) continue
    if (!rows.some((row) => row[key] === value)) return `记账信息有误：${field}`
    // The platform shows names as they were sent.
    if (!textIn(sent, name)) return `记账信息有误：${name}`
  }
  const task = tasks.find(({ taskCode }) => taskCode === textIn(sent, 'taskNumber'))
  if (type.isShowFamTask && task && task.parentCode !== textIn(sent, 'famProjectNumber'))
    return '任务不属于该项目'
  const element = wbsElements.find(({ wbsNum }) => wbsNum === textIn(sent, 'wbsId'))
  const isOfOther = element && element.projectCode !== textIn(sent, 'projectCode')
  return type.isShowWbs && type.isShowProjectDefine && isOfOther ? 'WBS不属于该项目' : ''
}

function findMissingAccount(type: TravelType, sent: Sent): string {
  const missing = accounts.find(([account, field]) => type[`isShow${account}`] === 1 && !textIn(sent, field))
  if (missing) return `记账信息有误：${missing[1]}`
  if (type.isShowReimburseMode === 1 && !['整单报销', '拆单报销'].includes(textIn(sent, 'expenditureType')))
    return '报销模式有误'
  if (type.nameControl === '1' && type.hasRequired === '1') {
    const item = textIn(sent, 'costItemID')
    const isKnown = type.tabType === 'input' || costItems.some(({ costItemID }) => costItemID === item)
    if (!item || !isKnown) return `${type.showName}有误`
  }
  if (
    type.isShowFinancialAttributes === 1 &&
    !['资本性', '费用性'].includes(textIn(sent, 'financialAttributes'))
  )
    return '资金属性有误'
  if (type.isShowRevenueContract === 1 && !textIn(sent, 'contractId')) return '收入合同有误'
  return type.isEstimateControl === undefined ? '' : findEstimateMistake(type, sent)
}

function findEstimateMistake({ isEstimateControl }: TravelType, { fail, flgid, fszNum }: Sent): string {
  const item = estimates
    .find(({ id }) => id === String(fail))
    ?.items.find(({ itemId }) => itemId === String(flgid))
  if (!item || !(Number(fszNum) > 0)) return '概预算有误'
  return isEstimateControl === '0' && Number(fszNum) > item.paymentAmountAccount ? '超出概算余额' : ''
}

/** What an order keeps of its accounts: the item of costs has another name there than where it was sent, and its words. */
export function accountsOfOrder(details: unknown): Record<string, unknown> {
  const sent = (details ?? {}) as Record<string, unknown>
  const item = costItems.find(({ costItemID }) => costItemID === sent.costItemID)
  return { ...sent, costItemId: item?.costItemID, costItemName: item?.costItemName }
}

/**
 * What bears the order of these people: where costs are shared, every row its part, whomever it names. Otherwise a row may
 * name several people, joined by commas, and one without anybody is for all.
 */
export const rowsOf = (rows: CostRow[], people: string[], isShared: unknown): CostRow[] =>
  ['1', 'true'].includes(String(isShared))
    ? rows
    : rows.filter(({ userId }) => !userId || people.some((id) => String(userId).split(',').includes(id)))
