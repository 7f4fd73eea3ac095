import type { Id, InCompany } from './common'

export interface DispatchQuery extends InCompany {
  userId: Id
  /** From 1. */
  pageNum: number
  pageSize: number
}

/** Whose days at a site. */
export interface OfDispatch extends InCompany {
  userId: Id
  applyId: Id
}

export interface ClockInQuery extends OfDispatch {
  pageNum: number
  pageSize: number
}

/** That somebody was there: now, or at a time that was forgotten and is told later. */
export interface ClockInRecord extends OfDispatch {
  location?: string
  /** "yyyy-MM-dd HH:mm:ss" */
  replenishTime?: string
  replenishLocation?: string
}

export interface ClockIn {
  replenishTime?: string
  location?: string
  replenishLocation?: string
  /** What it has earned, and the most that it can be set to. */
  subsidyAmount?: Id
  defaultAmount?: Id
}

/** By day, "yyyy-MM-dd". */
export type ClockInDays = Record<string, ClockIn[]>
