/*
 * Sets up applications of the international kind as one object handed to applyKind. The trip,
 * company, cost and remark rows come from shared lists and are adapted here: both cities are
 * chosen through the same question for a city of any kind, and the dates take an objection to long
 * trips. Rules that depend on the form are functions of it, so they follow what is filled in at
 * the moment. On submission staysAtHome looks at the cities together and puts its message at
 * endCity when none of them leads abroad.
 */
import { applyKind, type Submission } from '@/components/application/apply-kind'
import { isChange, type ApplyForm } from '@/components/application/apply-form'
import { budgetEstimateShow } from '@/components/application/budget'
import { chooseDates, objectionToLongTrips } from '@/components/application/dates'
import { choosePlace } from '@/components/application/places'
import {
  adaptRows,
  areResourcesAsked,
  areResourcesAskedAnyway,
  companyRows,
  costRows,
  remarkRows,
  tripRows,
} from '@/components/application/rows'
import { processing } from '@/components/application/steps'
import { wbsToRecord } from '@/components/application/travel-items'
import { chooseCityAnywhere, cityKind, leadAbroad } from '@/components/city/city'
import type { Step } from '@/components/form/checks'
import { valueOf, type FormRow } from '@/components/form/rows'
import { getLan } from '@/locales'
import { applyType } from '@/utils/common'

const askForCity = () => chooseCityAnywhere({ typeId: cityKind.any })

/** As the form stands, whoever has filled it in: a stored trip may have had its only city abroad replaced. */
const staysAtHome: Step<Submission> = async ({ form: { startCity, endCity, selectedRouteCity } }) => {
  // Start, end and stops go into one lookup; a stop without a name counts as an empty string.
  const cities = [startCity, endCity, ...selectedRouteCity.map(({ name = '' }) => name)]
  return (
    !(await processing(leadAbroad(cities))) && {
      text: getLan('travel_apply.tipsMessage.isNationalCityTips'),
      field: 'endCity',
    }
  )
}

/** Only a trip that is in effect may get a range, or keeps the one that it has. */
const hasRange = (form: ApplyForm): boolean =>
  form.settings.isShowBusinessTripRange && (isChange(form) || !!form.businessTripRange)

/** Abroad, what belongs to an estimate is insisted on only where one is asked for. */
const onlyWithEstimate = (name: string): Partial<FormRow<ApplyForm>> => {
  // The name has to be in costRows. A wrong one throws not here but later, when isRequired runs on
  // a form that shows an estimate, because row is first read there.
  const row = costRows.find((one) => one.name === name)!
  return { isRequired: (form) => budgetEstimateShow(form) && !!valueOf(row.isRequired, form) }
}

export const journeyAbroad = applyKind<object>({
  applyType: applyType.international,
  title: 'apply_order_list.nationalNavBarTitle',
  rows: [
    adaptRows(tripRows(applyType.international), {
      dates: { choose: (form) => chooseDates(form, objectionToLongTrips) },
      startCity: { choose: (form) => choosePlace(form, 'start', askForCity) },
      endCity: { choose: (form) => choosePlace(form, 'end', askForCity) },
    }),
    adaptRows(companyRows, {
      selectedResources: {
        // isChange picks the rule and the form then goes to the one picked, so a change may be
        // asked for resources where another application is not.
        isShown: (form) => (isChange(form) ? areResourcesAskedAnyway : areResourcesAsked)(form),
      },
      businessTripRange: { isShown: hasRange, isRequired: false },
      isEmergencyTravel: false,
    }),
    adaptRows(costRows, {
      projectSelectItem: false,
      budgetEstimateProjectId: onlyWithEstimate('budgetEstimateProjectId'),
      financialAttributes: onlyWithEstimate('financialAttributes'),
      contractId: onlyWithEstimate('contractId'),
    }),
    remarkRows,
  ],
  isChangedAtOnce: true,
  asksForSnapshot: true,
  begin: () => ({ leadsAbroad: true, isBudgetWhole: true, takesAnyFile: true }),
  checks: [staysAtHome],
  extra: wbsToRecord,
})
