import type { Id } from '@/api/records/common'
import { subsidyCostTypeId } from '@/utils/common'

/** What only companies ask that hand costs straight on to the reimbursement system. */
type Extra = 'payee' | 'expense' | 'tool' | 'seat' | 'stay'

/** What is asked of a cost, by its type. Form, details and checks all go by this table. */
export interface CostKind {
  /** Paid by the day, and without a receipt. */
  isAllowance?: true
  /** It lasts for several days. */
  isRange?: true
  /** The company may have standards for it. */
  hasStandard?: true
  /** It leads from one place to another. */
  isWay?: true
  hasCarDays?: true
  extras?: readonly Extra[]
  /** With those companies an invoice isn't enough for every kind: some need its rate. */
  needs?: 'invoice' | 'invoice and rate'
}

const usual: CostKind = { isWay: true }
const driven: CostKind = { isWay: true, needs: 'invoice', extras: ['payee'] }
const type = subsidyCostTypeId

const kinds: Record<string, CostKind> = {
  [type.foodSubsidy]: { isAllowance: true, isRange: true, hasStandard: true },
  [type.transportationSubsidy]: {
    isAllowance: true,
    isRange: true,
    hasStandard: true,
    hasCarDays: true,
    extras: ['payee'],
  },
  [type.accommodationFee]: {
    isRange: true,
    hasStandard: true,
    needs: 'invoice and rate',
    extras: ['payee', 'stay'],
  },
  [type.shuttleSubsidy]: { isWay: true, hasStandard: true, needs: 'invoice and rate', extras: ['payee'] },
  [type.trainNotCommonSeat]: {
    isWay: true,
    needs: 'invoice and rate',
    extras: ['tool', 'seat', 'payee'],
  },
  [type.shipCommonSeat]: { isWay: true, needs: 'invoice and rate', extras: ['seat', 'payee'] },
  [type.car]: driven,
  [type.selfDriveCar]: driven,
  [type.otherFee]: { needs: 'invoice', extras: ['payee', 'expense'] },
  [type.natFee]: {},
}

export const kindOf = (costTypeId: Id): CostKind => kinds[String(costTypeId)] ?? usual
