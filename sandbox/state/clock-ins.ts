import { memory } from './platform.ts'

/** That somebody was at a site. What came from a forgotten one has its place under another name. */
export interface ClockIn {
  applyId: string
  userId: string
  /** "yyyy-MM-dd HH:mm:ss" */
  replenishTime: string
  location?: string
  replenishLocation?: string
  subsidyAmount: number
  defaultAmount: number
}

export const clockInsOf = memory<ClockIn[]>(() => [])
