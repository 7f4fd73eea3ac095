/*
 * Describes the two reasons the form may ask for; `isShown` is the same test by which `reasonOf`
 * sends an answer, so a hidden row's text never reaches the order.
 */
import { reasonRow, type ReasonRow } from '@/components/booking/reasons/order-reasons'
import { getLan, lazyTextsOf } from '@/locales'
import { isAsked, type TrainOrderForm } from './order-form'

const tip = lazyTextsOf('train_order.tipsMessage')

export const reasonRows: ReasonRow<TrainOrderForm>[] = [
  {
    ...reasonRow('overReason', { isFree: true }),
    label: () => getLan('noStandardReason'),
    missing: tip('pleaseSelectOverReson'),
    isShown: isAsked.overReason,
  },
  {
    ...reasonRow('emergencyReason', { isFree: true }),
    label: () => getLan('emergencyReason'),
    missing: tip('pleaseSelectEmergencyReson'),
    isShown: isAsked.emergencyReason,
  },
]
