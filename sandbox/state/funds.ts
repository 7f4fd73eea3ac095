import { memory } from './platform.ts'

/** What companies may still spend on bookings: their money with us, and the budgets of their cost centres. */
export const fundsOf = memory(() => ({
  deposit: 1_000_000,
  /** Cost centres whose budget is used up: 1 nothing can be booked, 2 after a question. */
  usedUp: {} as Record<string, 1 | 2>,
}))
