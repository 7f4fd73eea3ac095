import { memory } from './platform.ts'

/** Not yet agreed to, agreed to, refused. What was taken back is gone. */
export const confirmationState = { inReview: 0, agreed: 1, rejected: 2 } as const

/** One traveller's costs of one trip, as they were sent to their approvers. What was sent besides is kept as it came. */
export interface CostConfirmation extends Record<string, unknown> {
  id: string
  cid: string
  applyId: string
  /** Whose costs, and who has sent them. */
  userId: string
  makerId: string
  status: (typeof confirmationState)[keyof typeof confirmationState]
  rejectReason: string
  date: string
  totalAmount: number
  costCenterId: string
  orderIds: string[]
}

/** Newest first. */
export const confirmationsOf = memory<CostConfirmation[]>(() => [])
