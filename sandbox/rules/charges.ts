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
export function findMischarge(type: TravelType, sent: Sent): string {
  const textOf = (field: string): string => String(sent[field] ?? '')
  for (const [account, field, rows, key, name] of accounts) {
    const wanted = type[`isShow${account}`]
    if (!wanted) continue
    const value = textOf(field)
    if (value ? !rows.some((row) => row[key] === value) : wanted === 1) return `记账信息有误：${field}`
    // The platform shows names as they were sent.
    if (value && !textOf(name)) return `记账信息有误：${name}`
  }
  const task = tasks.find(({ taskCode }) => taskCode === textOf('taskNumber'))
  if (type.isShowFamTask && task && task.parentCode !== textOf('famProjectNumber')) return '任务不属于该项目'
  const element = wbsElements.find(({ wbsNum }) => wbsNum === textOf('wbsId'))
  if (type.isShowWbs && type.isShowProjectDefine && element && element.projectCode !== textOf('projectCode'))
    return 'WBS不属于该项目'
  if (type.isShowReimburseMode === 1 && !['整单报销', '拆单报销'].includes(textOf('expenditureType')))
    return '报销模式有误'
  if (type.nameControl === '1' && type.hasRequired === '1') {
    const item = textOf('costItemID')
    const isKnown = type.tabType === 'input' || costItems.some(({ costItemID }) => costItemID === item)
    if (!item || !isKnown) return `${type.showName}有误`
  }
  if (type.accessory === '1' && !(sent.pictureData as unknown[])?.length) return '缺少附件'
  if (type.isShowFinancialAttributes === 1 && !['资本性', '费用性'].includes(textOf('financialAttributes')))
    return '资金属性有误'
  if (type.isShowRevenueContract === 1 && !textOf('contractId')) return '收入合同有误'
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
