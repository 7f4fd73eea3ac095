import type { TravelApplyBill } from '@/api/records/application'
import type { Step } from '@/components/form/checks'
import type { FormRow } from '@/components/form/rows'
import { applyType, billTypeTravel } from '@/utils/common'
import type { ApplyForm } from './apply-form'
import { companyRows, costRows, remarkRows, tripRows } from './rows'
import { tripSteps, type Submission } from './steps'

/** In what the kinds of application differ. Another kind is another record of this shape. */
export interface ApplyKind {
  applyType: number
  billType: string
  /** A list for each card. Travellers and costs stand between the first and the others. */
  rows: readonly FormRow<ApplyForm>[][]
  /** What it must pass before it is sent. */
  steps: readonly Step<Submission>[]
  /** What its record has besides. */
  extra?: (form: ApplyForm) => Partial<TravelApplyBill>
}

export const domesticTrip: ApplyKind = {
  applyType: applyType.business,
  billType: billTypeTravel.apply,
  rows: [tripRows(applyType.business), companyRows, costRows, remarkRows],
  steps: tripSteps,
}
