import { memory, newId, type Platform } from './platform.ts'

/** What somebody pays at the partner's cashier: several orders at once. */
export interface Payment {
  code: string
  orders: string[]
  amount: number
  subjectTitle: string
  isPaid: boolean
}

export const paymentsOf = memory(() => new Map<string, Payment>())

export function newPayment(platform: Platform, given: Omit<Payment, 'code' | 'isPaid'>): Payment {
  const payment = { ...given, code: `PAY${newId(platform)}`, isPaid: false }
  paymentsOf(platform).set(payment.code, payment)
  return payment
}
