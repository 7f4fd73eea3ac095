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

/** An order's price, held against what the company has paid in advance. */
export interface DepositQuery {
  cid: Id
  price: number
  /** See `orderTypeId`. */
  typeId?: Id
  /** G: only what a change costs more. */
  orderType?: 'G'
  source?: string
  applyId: Id
}

/** 200: enough, 100: not, for the reason in `message`. */
export interface DepositAnswer {
  code?: Id
  message?: string
}

export interface BudgetStatusQuery {
  cid: Id
  cname?: string
  price: number
  billCostCenterList: { costCenterId: Id; costCenterDxmc?: string; percentage?: Id }[]
}

/** -1: unknown, 0: enough, 1: used up, above: used up, but it may be exceeded. `data`: whose. */
export interface BudgetStatus {
  code?: Id
  message?: string
  data?: { name?: string }[]
}
