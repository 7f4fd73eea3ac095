import type { TravelApply } from '@/api/records/application'
import { getLan, type TextKey } from '@/locales'
import { applyType } from '@/utils/common'
import { isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { AccMinusTime3 } from '@/utils/DateUtil'
import { periodText } from '@/utils/day-text'

/** What the card of an application says. */

const kinds: Record<number, TextKey> = {
  [applyType.car]: 'apply_order_list.filtersTypeOptions.vehicleApplication',
  [applyType.international]: 'apply_order_list.filtersTypeOptions.internationalApplication',
  [applyType.fieldAssignment]: 'home.application.onSiteDispatch',
  [applyType.recuperation]: 'recuperation.recuperation',
  [applyType.visitFamily]: 'apply_order_list.filtersTypeOptions.visitFamilyApplication',
}

/** Nothing for a business trip, as most are. */
export const kindOf = ({ applyType: kind }: TravelApply): string =>
  kinds[Number(kind)] ? getLan(kinds[Number(kind)]!) : ''

export function daysOf({
  applyType: kind,
  startDate,
  endDate,
  totalDate,
  travelTypeSpot,
}: TravelApply): string {
  const length = isOn(travelTypeSpot)
    ? AccMinusTime3(startDate ?? '', endDate ?? '')
    : `${totalDate}${getLan('dayText')}`
  const hasLength = looseEqual(kind, applyType.business) && !!totalDate
  return [periodText(startDate, endDate), hasLength && getLan('totalText') + length]
    .filter(Boolean)
    .join(' · ')
}

const reimbursements = [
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
