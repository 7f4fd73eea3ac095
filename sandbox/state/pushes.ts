import { catchUp } from './later.ts'
import { memory, type Platform } from './platform.ts'

/** What one person has handed over to the reimbursement system at once. */
export interface Push {
  cid: string
  userId: string
  /** Applications share a bill where the company merges them. */
  applications: { applyId: string; userIds: string[]; ywId: string }[]
  orderIds: string[]
  pushTime: string
  state: 'running' | 'done' | 'failed' | 'withdrawn'
  /** The platform has done it by itself. */
  isAutomatic?: boolean
  /** Why it has failed. */
  rejectReason?: string
  /** The accountants have paid: nobody takes it back. */
  isPaid?: boolean
}

const store = memory<Push[]>(() => [])

/** Newest first. */
export function pushesOf(platform: Platform): Push[] {
  catchUp(platform)
  return store(platform)
}

/** What the reimbursement system does from now on, on demand. */
export const reimbursementSystemOf = memory(() => ({
  /** Its answer to each push; empty: it takes them. */
  refusal: '',
  /** How long it works on one. */
  ms: 8000,
  /** Its pictures never get done. */
  isStuck: false,
}))

interface ScreenshotJob {
  startedAt: number
  ms: number
  isCancelled?: boolean
}

/** The pictures that are being taken, by application. */
export const screenshotJobsOf = memory(() => new Map<string, ScreenshotJob>())
