import type { ReasonRow } from '@/components/booking/reasons/order-reasons'
import { getLan, lazyTextsOf } from '@/locales'
import { isAsked, type TrainOrderForm } from './order-form'

const tip = lazyTextsOf('train_order.tipsMessage')

export const reasonRows: ReasonRow<TrainOrderForm>[] = [
  {
    name: 'overReason',
    label: () => getLan('noStandardReason'),
    missing: tip('pleaseSelectOverReson'),
    isShown: isAsked.overReason,
    isRequired: true,
    text: ({ overReason }) => overReason,
    reason: {
      offered: ({ reasonLists }) => reasonLists.over?.known(),
      give: (form, reason) => (form.overReason = reason),
      isFree: true,
    },
  },
  {
    name: 'emergencyReason',
    label: () => getLan('emergencyReason'),
    missing: tip('pleaseSelectEmergencyReson'),
    isShown: isAsked.emergencyReason,
    isRequired: true,
    text: ({ emergencyReason }) => emergencyReason,
    reason: {
      offered: ({ reasonLists }) => reasonLists.emergency?.known(),
      give: (form, reason) => (form.emergencyReason = reason),
      isFree: true,
    },
  },
]
