import type { TravelApplyBill } from '@/api/records/application'
import { applyType, billTypeTravel } from '@/utils/common'
import type { FormRow } from '@/components/form/rows'
import type { Step } from '@/components/form/checks'
import type { ApplyForm } from './apply-form'
import { tripRows } from './rows'
import { tripSteps, type Submission } from './steps'

/** In what the kinds of application differ. Another kind is another record of this shape. */
export interface ApplyKind {
  applyType: number
  billType: string
  /** Its rows, a list for each card. */
  rows: { trip: FormRow<ApplyForm>[]; more: FormRow<ApplyForm>[] }
  /** What it must pass before it is sent. */
  steps: readonly Step<Submission>[]
  /** What its record has besides. */
  extra?: (form: ApplyForm) => Partial<TravelApplyBill>
}

export const domesticTrip: ApplyKind = {
  applyType: applyType.business,
  billType: billTypeTravel.apply,
  rows: tripRows,
  steps: tripSteps,
}
