import type { Id } from './common'

/** `state` 1: the finance system has done what was asked. `msg` is its reason, or its answer as JSON text. */
export interface FinanceReply {
  state?: Id
  msg?: string
}

/** How much of a budget is executed, in per cent. */
export interface BudgetExecution {
  ctrlDetailList?: { executionPercentage: string }[]
}

/** A position of a project's estimate, with what is left of it. */
export interface EstimateItem {
  itemId?: Id
  name: string
  allMoney?: Id
  paymentAmountAccount?: Id
}
