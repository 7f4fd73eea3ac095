import type { TravelType } from '@/api/records/parameters'
import { fetchDefaults } from '@/components/application/travel-type'
import { setDefaultReimMode, travelItemRows } from '@/components/application/travel-items'
import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { looseEqual } from '@/utils/commonUtil'
import { isAsked, isEmergency, type FlightOrderForm, type ReasonField } from './order-form'

type Row = FormRow<FlightOrderForm>

const noExpense = ({ tripSelectItem }: FlightOrderForm): string =>
  (tripSelectItem?.showName || getLan('travel_apply.expenseLabel')) + tip('noEmpty')()

const of = lazyTextsOf('flight_order')
const tip = lazyTextsOf('flight_order.tipsMessage')
const ask = lazyTextsOf('flight_order.message')

/** Why somebody flies without an application, and to what it is charged. */
export const tripRows: Row[] = [
  {
    name: 'travelReason',
    label: of('travelReasonLabel'),
    isRequired: (form) => !isEmergency(form),
    missing: tip('travelReasonNoEmpty'),
    placeholder: of('travelReasonPlaceholder'),
    text: ({ travelReason }) => travelReason,
    write: (form, text) => (form.travelReason = text),
    keyboard: 'lines',
    maxlength: 200,
  },
  {
    name: 'tripSelectItem',
    label: of('tripSelectItemLabel'),
    isRequired: true,
    missing: tip('travelTypeNoEmpty'),
    text: ({ tripSelectItem }) => tripSelectItem?.name ?? '',
    choose: chooseTravelType,
  },
  ...travelItemRows.map((row) => (row.name === 'expenseSelectItem' ? { ...row, missing: noExpense } : row)),
]

async function chooseTravelType(form: FlightOrderForm): Promise<void> {
  const { tripSelectItem } = form
  const type = await pick<TravelType>('/src/components/trip-type-select/trip-type-select', { tripSelectItem })
  if (!type || looseEqual(type.id, tripSelectItem?.id)) return
  form.tripSelectItem = { ...type, name: type.paramValue }
  // What was chosen under another type doesn't outlive it.
  form.currFormData = {}
  setDefaultReimMode(form)
  void fetchDefaults(form)
}

const titleOf = lazyTextsOf('flight_reason')
/** Titles of the sheets in which reasons are chosen. */
export const reasonTitles: Record<ReasonField, () => string> = {
  tiqian: titleOf('advanceTitle'),
  zuidi: titleOf('lowestTitle'),
  chaobiao: titleOf('standardTitle'),
  emergencyResaon: () => getLan('emergencyReason'),
}

const reasonRow = (name: ReasonField, missing: () => string): Row => ({
  name,
  label: reasonTitles[name],
  missing,
  isShown: isAsked[name],
  isRequired: true,
  text: ({ reasons }) => reasons[name],
})

export const reasonRows: Row[] = [
  reasonRow('zuidi', ask('selectCheapFlightReasonTips')),
  reasonRow('tiqian', ask('selectAdvanceBookReasonTips')),
  reasonRow('chaobiao', ask('selectOverStandardReasonTips')),
  reasonRow('emergencyResaon', ask('selectEmergencyReasonTips')),
]

export const remarkRows: Row[] = [
  {
    name: 'remark',
    label: of('remarkLabel'),
    placeholder: of('remarkPlaceholder'),
    text: ({ remark }) => remark,
    write: (form, text) => (form.remark = text),
    keyboard: 'lines',
    maxlength: 200,
  },
]
