import type { TravelApply } from '@/api/records/application'
import { shownRows, valueOf } from '@/components/form/rows'
import { format, getLan } from '@/locales'
import { applyType } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { AccMinusTime3 } from '@/utils/DateUtil'
import { dayText, periodText, periodWithTimes } from '@/utils/day-text'
import type { Fact } from '@/utils/fact'
import { distinctCostCenters } from '@/utils/flow/next-post'
import { wayText } from '@/utils/way-text'
import { carriesTimes, placeText, type ApplyForm } from '../apply-form'
import type { ApplyKind } from '../apply-kind'

/** What the page of an application says. */

/** The page's head has them already, or the end of the list. */
const toldElsewhere = ['reason', 'dates', 'startCity', 'endCity', 'selectedTraTools']

/** Where people can't choose it, it comes with the travel type: the form has no row for it. */
const expenseOf = ({ currFormData }: ApplyForm, { rows }: ApplyKind): Fact => ({
  label: getLan('apply_order_details.costItemName'),
  text: rows.flat().some(({ name }) => name === 'expenseSelectItem')
    ? ''
    : (currFormData.expenseSelectItem?.costItemName ?? ''),
})

/** All that its form holds, as far as it was filled in. */
export const factsOf = (form: ApplyForm, kind: ApplyKind): Fact[] =>
  [
    ...shownRows(kind.rows.flat(), form)
      .filter(({ name }) => !toldElsewhere.includes(name))
      .map((row) => ({
        label: valueOf(row.label, form) ?? '',
        text:
          row.text(form) || (row.name === 'selectedRouteCity' ? getLan('apply_order_details.notLabel') : ''),
      })),
    expenseOf(form, kind),
    { label: getLan('apply_order_details.traToolsResources'), text: form.selectedTraTools },
  ].filter(({ text }) => text)

/** With the towns of a city; a car is asked for from address to address, which its form names. */
export function wayOf(application: TravelApply, { applyType: kind }: ApplyKind): string {
  const { startCity, startVillage, endCity, endVillage } = application
  if (looseEqual(kind, applyType.car)) return wayText(startCity, endCity)
  return wayText(placeText(startCity, startVillage), placeText(endCity, endVillage))
}

const hasTimes = (application: TravelApply, { begin }: ApplyKind): boolean =>
  isOn(application.travelTypeSpot) && (!begin?.().isByDay || carriesTimes(application))

export function datesOf(application: TravelApply, kind: ApplyKind): string {
  const { startDate = '', endDate = '' } = application
  return hasTimes(application, kind) ? periodWithTimes(startDate, endDate) : periodText(startDate, endDate)
}

export function lengthOf(application: TravelApply, kind: ApplyKind): string {
  const { startDate = '', endDate = '', totalDate } = application
  if (hasTimes(application, kind)) return AccMinusTime3(startDate, endDate)
  return totalDate
    ? getLan('apply_order_details.totalText') + totalDate + getLan('apply_order_details.dayText')
    : ''
}

export const madeBy = ({ user, userCnName, createDate }: TravelApply): string =>
  format(getLan('apply_order_details.applyDateTips'), [
    user?.userCnName ?? userCnName ?? '',
    dayText(createDate),
  ])

/** What each department bears: a part of all costs, or those of its people, who are named where there are others. */
export function sharesOf({ travelApplyDetail, travelApplyUsers = [], isCostShare }: TravelApply): Fact[] {
  const rows = travelApplyDetail ?? []
  if (isOn(isCostShare))
    return rows.map(({ costCenterName = '', percent }) => ({ label: costCenterName, text: `${percent}%` }))
  const departments = distinctCostCenters(rows)
  return departments.map(({ costCenterId, costCenterName }) => {
    const ids = rows
      .filter((row) => looseEqual(row.costCenterId, costCenterId))
      .flatMap(({ userId }) => String(userId).split(','))
    const people = travelApplyUsers.filter(({ userId }) => ids.includes(String(userId)))
    const names = people.map(({ userCnName }) => userCnName).join('、')
    const label = costCenterName || getLan('apply_order_details.notLabel')
    return { label, text: departments.length > 1 ? names : '' }
  })
}
