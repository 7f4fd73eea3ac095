import { approvalStatus, type Order } from './orders.ts'

/** `corpPersonStatus`: how far it is with what the company doesn't bear of an order. */
export const feeStatus = { open: 0, inReview: 2, agreed: 4, paid: 5 } as const

export const isFeeInReview = ({ corpPersonStatus }: Order): boolean => corpPersonStatus === feeStatus.inReview

export function concludeFee(order: Order, isAgreed: boolean): void {
  order.aprvStatus = isAgreed ? approvalStatus.agreed : approvalStatus.rejected
  order.corpPersonStatus = isAgreed ? feeStatus.agreed : feeStatus.open
}
