import type { TravelApply } from '@/api/records/application'
import { getLan } from '@/locales'
import { applicationKind } from '@/utils/application-kinds'
import { applyType } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { AccMinusTime3, compDate } from '@/utils/DateUtil'
import { periodText } from '@/utils/day-text'

/** What the card of an application says. */

/** Nothing for a business trip, as most are. */
export const kindOf = ({ applyType: kind }: TravelApply): string =>
  looseEqual(kind, applyType.business) ? '' : getLan(applicationKind(kind).name)

/** How long it takes stands where a card doesn't name its kind. */
export function daysOf(application: TravelApply, isOfOneKind = false): string {
  const { applyType: kind, startDate, endDate, travelTypeSpot } = application
  // Some lists leave it out.
  const days = application.totalDate ?? (startDate && endDate ? compDate(startDate, endDate) + 1 : 0)
  const length = isOn(travelTypeSpot)
    ? AccMinusTime3(startDate ?? '', endDate ?? '')
    : `${days}${getLan('dayText')}`
  const hasLength = (isOfOneKind || looseEqual(kind, applyType.business)) && !!Number(days)
  return [periodText(startDate, endDate), hasLength && getLan('totalText') + length]
    .filter(Boolean)
    .join(' · ')
}

/** Lists of visits to the family may name them in one text. */
export const travellersOf = ({ travelUserCnName, travelApplyUsers = [] }: TravelApply): string =>
  travelUserCnName || travelApplyUsers.map(({ userCnName }) => userCnName).join('、')

/** By the platform's numbers, from 0. */
export const reimbursements = [
  'unreimbursed',
  'Reimbursed',
  'partialReimbursement',
  'noReimbursementRequired',
] as const
export function reimbursementOf({ orderReimburseStatus }: TravelApply): string {
  const key = isNullOrUndefined(orderReimburseStatus)
    ? undefined
    : reimbursements[Number(orderReimburseStatus)]
  return key ? getLan(`apply_order_list.${key}`) : ''
}
