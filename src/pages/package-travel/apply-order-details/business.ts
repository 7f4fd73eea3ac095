/*
 * Reads a travel application and turns it into the texts that its details show. readApplication
 * fetches the record first, because the lookup of the budget needs the record's travel type and
 * company. The remaining exports ask no server: they take the record and return label and text
 * pairs or finished lines.
 */
import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import { format, getLan, type KeyIn } from '@/locales'
import { formatDate } from '@/utils/common'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import type { BillRecord } from '@/utils/flow/records'

/** The application, and whether its kind of trip is paid from a budget: then the budget is asked before it is agreed to. */
export type Application = TravelApply & BillRecord

export async function readApplication(id: Id): Promise<Application> {
  const { data: record } = await httpService.getTravelApplyById({ id })
  // An empty answer is no application.
  if (!record?.id) throw record
  const budget = await budgetOf(record)
  // Budgets 1 and 2 set budgetShow; anything else, the empty text included, leaves it false, while
  // budgetShowType keeps the value as it came.
  return { ...record, budgetShow: ['1', '2'].includes(budget), budgetShowType: budget } as Application
}

async function budgetOf({ travelTypeId, travelType, cid }: TravelApply): Promise<string> {
  // Without a travel type there is nothing to look up, and the request is spared.
  if (isNullOrUndefined(travelTypeId)) return ''
  const answer = await httpService.getTravelTypeByApply({
    id: travelTypeId,
    cid,
    paramValue: travelType,
    applyTypes: 0,
    pageNum: 0,
    pageSize: 1,
  })
  // An answer with another code, or without rows, ends as an empty list, so type is undefined and
  // the budget becomes an empty text.
  const [type] = (codeIs(answer, 0) && answer.data?.data?.rows) || []
  return String(type?.budget ?? '')
}

interface Fact {
  label: string
  text: string
}

/**
 * Facts without a text are dropped before the labels are looked up, which is what makes the
 * assertion on text hold.
 */
const withText = (facts: [key: KeyIn<'apply_order_details'>, text?: string][]): Fact[] =>
  facts
    .filter(([, text]) => !isNullOrUndefined(text))
    .map(([key, text]) => ({ label: getLan(`apply_order_details.${key}`), text: text! }))

export const factsOf = (application: TravelApply): Fact[] =>
  withText([
    ['changeReason', application.changeReason],
    ['reason', application.reason],
    ['travelType', application.travelType],
    ['routeCity', application.travelApplyRouteCities?.map(({ showName }) => showName).join('、')],
    ['bookResources', application.transportation],
    ['traToolsResources', application.traTools],
    ['travelRange', application.businessTripRange],
    ['sendCar', application.dispatchType],
    ['costItemName', application.costItemName],
    ['remark', application.remark],
  ])

export function datesOf({ startDate, endDate, totalDate, travelTypeSpot }: TravelApply): string {
  // Types with travelTypeSpot on are shown to the minute, others by the day.
  const pattern = isOn(travelTypeSpot) ? 'yyyy-MM-dd HH:mm' : 'yyyy-MM-dd'
  const length = `${getLan('apply_order_details.totalText')}${totalDate}${getLan('apply_order_details.dayText')}`
  return `${formatDate(startDate, pattern)} - ${formatDate(endDate, pattern)} ${totalDate ? length : ''}`
}

/**
 * The name inside user goes before the one on the record itself.
 */
export const headOf = ({ user, userCnName, createDate }: TravelApply): string =>
  format(getLan('apply_order_details.applyDateTips'), [
    user?.userCnName ?? userCnName ?? '',
    formatDate(createDate, 'yyyy-MM-dd HH:mm') ?? '',
  ])

/**
 * Cost centres are listed even when costs aren't shared; only the percentage is then left empty.
 */
export const sharesOf = ({ travelApplyDetail, isCostShare }: TravelApply): Fact[] =>
  (travelApplyDetail ?? []).map(({ costCenterName = '', percent }) => ({
    label: costCenterName,
    text: isOn(isCostShare) ? `${percent}%` : '',
  }))
