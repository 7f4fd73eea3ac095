import { applyKind } from '@/components/application/apply-kind'
import { isChange, type ApplyForm } from '@/components/application/apply-form'
import { budgetEstimateShow } from '@/components/application/budget'
import { chooseDates, objectionToLongTrips } from '@/components/application/dates'
import { chooseEnd, chooseRouteCities, chooseStart } from '@/components/application/places'
import {
  adaptRows,
  areResourcesAsked,
  areResourcesAskedAnyway,
  companyRows,
  costRows,
  remarkRows,
  tripRows,
} from '@/components/application/rows'
import { wbsToRecord } from '@/components/application/travel-items'
import { chooseCityAnywhere, cityKind } from '@/components/city/city'
import { valueOf, type FormRow } from '@/components/form/rows'
import { getLan } from '@/locales'
import { applyType } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'

type End = 'startCity' | 'endCity'
interface Abroad {
  /** Which end lies outside the mainland: without a city there, the trip belongs into another form. */
  isAbroad: Record<End, boolean>
}
type Form = ApplyForm & Abroad

const choosingWith =
  (choose: typeof chooseStart, end: End): FormRow<ApplyForm>['choose'] =>
  (form) =>
    choose(form, async () => {
      const city = await chooseCityAnywhere({ typeId: cityKind.any })
      if (city)
        Object.assign(form, { isAbroad: { ...(form as Form).isAbroad, [end]: isOn(city.isNationalCity) } })
      return city
    })

const leadsAbroad = ({ isAbroad, selectedRouteCity }: Form): boolean =>
  isAbroad.startCity || isAbroad.endCity || selectedRouteCity.some((city) => isOn(city.isNationalCity))

/** Only a trip that is in effect may get a range, or keeps the one that it has. */
const hasRange = (form: ApplyForm): boolean =>
  form.settings.isShowBusinessTripRange && (isChange(form) || !!form.businessTripRange)

/** Abroad, what belongs to an estimate is insisted on only where one is asked for. */
const onlyWithEstimate = (name: string): Partial<FormRow<ApplyForm>> => {
  const row = costRows.find((one) => one.name === name)!
  return { isRequired: (form) => budgetEstimateShow(form) && !!valueOf(row.isRequired, form) }
}

export const journeyAbroad = applyKind<Abroad>({
  applyType: applyType.international,
  title: 'apply_order_list.nationalNavBarTitle',
  rows: [
    adaptRows(tripRows(applyType.international), {
      dates: { choose: (form) => chooseDates(form, objectionToLongTrips) },
      startCity: { choose: choosingWith(chooseStart, 'startCity') },
      endCity: { choose: choosingWith(chooseEnd, 'endCity') },
      selectedRouteCity: { choose: (form) => chooseRouteCities(form, { isShowNational: true }) },
    }),
    adaptRows(companyRows, {
      selectedResources: {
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
  leadsAbroad: true,
  isChangedAtOnce: true,
  asksForSnapshot: true,
  begin: () => ({ isAbroad: { startCity: false, endCity: false }, isBudgetWhole: true }),
  // Whatever is kept has passed the check, and doesn't say by which of them.
  fields: { isAbroad: { write: () => ({}), read: () => ({ startCity: true, endCity: true }) } },
  checks: [
    ({ form }) =>
      !leadsAbroad(form) && { text: getLan('travel_apply.tipsMessage.isNationalCityTips'), field: 'endCity' },
  ],
  extra: wbsToRecord,
})
