/*
 * Describes the rows in which a person gives the reasons that the seat calls for. A row shows only
 * when `isAsked` says so, and is then required. It offers what `form.reasonLists` holds and writes
 * the choice to `form.reasons` under the same name.
 */
import type { ReasonRow } from '@/components/booking/reasons/order-reasons'
import { getLan, lazyTextsOf } from '@/locales'
import { isAsked, type FlightOrderForm, type ReasonField } from './order-form'

type Row = ReasonRow<FlightOrderForm>

const ask = lazyTextsOf('flight_order.message')

const titleOf = lazyTextsOf('flight_reason')
const titles: Record<ReasonField, () => string> = {
  tiqian: titleOf('advanceTitle'),
  zuidi: titleOf('lowestTitle'),
  chaobiao: titleOf('standardTitle'),
  emergencyResaon: () => getLan('emergencyReason'),
}

const reasonRow = (name: ReasonField, missing: () => string, more?: Partial<Row['reason']>): Row => ({
  name,
  label: titles[name],
  missing,
  isShown: isAsked[name],
  isRequired: true,
  text: ({ reasons }) => reasons[name],
  reason: {
    // Undefined as long as that list hasn't been asked for.
    offered: ({ reasonLists }) => reasonLists[name]?.known(),
    give: ({ reasons }, reason) => (reasons[name] = reason),
    ...more,
  },
})

export const reasonRows: Row[] = [
  reasonRow('zuidi', ask('selectCheapFlightReasonTips')),
  reasonRow('tiqian', ask('selectAdvanceBookReasonTips')),
  reasonRow('chaobiao', ask('selectOverStandardReasonTips'), {
    isFree: true,
    // The second list is offered only if the company's setting allows special reasons.
    special: ({ settings, reasonLists }) =>
      settings.isSpecialReasonOpen ? reasonLists.special?.known() : undefined,
  }),
  reasonRow('emergencyResaon', ask('selectEmergencyReasonTips')),
]
