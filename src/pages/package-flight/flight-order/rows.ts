import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import { isAsked, type FlightOrderForm, type ReasonField } from './order-form'

type Row = FormRow<FlightOrderForm>

const of = lazyTextsOf('flight_order')
const ask = lazyTextsOf('flight_order.message')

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
