import { approvalStatus, orderKind, type Order } from './orders.ts'

/** `corpPersonStatus`: how far it is with what the company doesn't bear of an order. */
export const feeStatus = { open: 0, inReview: 2, agreed: 4, paid: 5 } as const

export const isFeeInReview = ({ corpPersonStatus }: Order): boolean => corpPersonStatus === feeStatus.inReview

export function concludeFee(order: Order, isAgreed: boolean): void {
  order.aprvStatus = isAgreed ? approvalStatus.agreed : approvalStatus.rejected
  order.corpPersonStatus = isAgreed ? feeStatus.agreed : feeStatus.open
}

/** The same as approvers' lists have it: to be paid 0, paid 1, agreed to 2, in review 3, rejected 4. */
export function feeState({ corpPersonStatus, aprvStatus }: Order): number {
  const state = { [feeStatus.paid]: 1, [feeStatus.agreed]: 2, [feeStatus.inReview]: 3 }[
    Number(corpPersonStatus)
  ]
  return state ?? (aprvStatus === approvalStatus.rejected ? 4 : 0)
}

// ---- what it comes to ----

/** `corpPersonType` of what the company has left to its traveller: its approval is that of the fee, not of the ticket. */
export const CONVERTED = 1
/** The same of what its traveller has taken over. */
export const TAKEN_OVER = 2

/**
 * Of a refund. What was settled, or asked, about the ticket's own fee says nothing about that of giving it back; but who has
 * taken a booking over has its refund, too.
 */
export const statusOfRefund = ({ corpPersonType, corpPersonStatus }: Order): Partial<Order> =>
  corpPersonType === TAKEN_OVER
    ? { corpPersonType, corpPersonStatus }
    : { corpPersonType: 0, corpPersonStatus: undefined, aprvStatus: approvalStatus.agreed }

/** Of a change: whoever has taken a booking over pays for that, too. */
export const statusOfChange = ({ corpPersonType }: Order): Partial<Order> =>
  corpPersonType === TAKEN_OVER ? { corpPersonType, corpPersonStatus: feeStatus.open } : {}

export function feeOf({ typeId, orderType, checkChangeFee, checkRefundFee, refundAmount }: Order): number {
  const refundFee = typeId === orderKind.recuperation ? refundAmount : checkRefundFee
  return Number((orderType === 'G' && checkChangeFee) || (orderType === 'T' && refundFee) || 0)
}

/** The traveller pays for the booking, and not only for its change or refund. */
export const isWhole = ({ corpPersonType, orderType }: Order): boolean =>
  corpPersonType === TAKEN_OVER || orderType === 'O'

/** Unless approvers agree that the company bears it, all of it is its traveller's, paid or not. */
export const isPrivate = (order: Order): boolean =>
  isWhole(order) && ![undefined, feeStatus.agreed].includes(order.corpPersonStatus as never)
const isPaid = ({ corpPersonStatus }: Order): boolean => corpPersonStatus === feeStatus.paid
/** What a change or refund has cost its traveller in the company's place. */
export const privateFeeOf = (order: Order): number => (isPaid(order) && !isWhole(order) ? feeOf(order) : 0)
