import type { FormRow } from '@/components/form/rows'
import { getLan, lazyTextsOf } from '@/locales'
import { asksForEmergency, isOverForAny, type TrainOrderForm } from './order-form'

type Row = FormRow<TrainOrderForm>

const of = lazyTextsOf('train_order')
const tip = lazyTextsOf('train_order.tipsMessage')

export const reasonRows: Row[] = [
  {
    name: 'overReason',
    label: () => getLan('noStandardReason'),
    missing: tip('pleaseSelectOverReson'),
    isShown: (form) => isOverForAny(form),
    isRequired: true,
    text: ({ overReason }) => overReason,
  },
  {
    name: 'emergencyReason',
    label: () => getLan('emergencyReason'),
    missing: tip('pleaseSelectEmergencyReson'),
    isShown: asksForEmergency,
    isRequired: true,
    text: ({ emergencyReason }) => emergencyReason,
  },
]

export const remarkRows: Row[] = [
  {
    name: 'remark',
    label: of('remarkLabel'),
    placeholder: of('remarkPlaceholder'),
    text: ({ remark }) => remark,
    write: (form, text) => (form.remark = text),
    keyboard: 'lines',
    maxlength: 50,
  },
]
