import { stamp } from './clock.ts'
import { memory, newId, type Platform } from './platform.ts'

/** How far a bill has come with one of the cost centres that pay for it. */
export interface Turn {
  taskId: string
  costCenterId: string
  /** Counts the cost centre's approvers, from 0. */
  step: number
  /** Whose turn it is; nobody's when the last one has agreed. */
  approver?: string
  since: string
}

/** One way of a bill through approval. A bill that is submitted again begins another. */
export interface Flow {
  id: string
  turns: Turn[]
  /** Sent back to whoever made the bill. */
  isReturned?: boolean
}

/** The states of the log. */
export const verdict = {
  waiting: 0,
  agreed: 1,
  rejected: 2,
  returned: 3,
  submitted: 5,
  cancelled: 6,
  withdrawn: 7,
} as const

export interface Entry {
  id: string
  flowId: string
  billId: string
  costCenterId: string
  userId: string
  /** As the app has named them with their decision. */
  userName?: string
  state: (typeof verdict)[keyof typeof verdict]
  reason: string
  amount?: unknown
  date: string
  /** The step that was decided. */
  taskId?: string
  /** Who would have been the next to decide, when its maker took the bill back. */
  waitedFor?: string
}

/** By the bill's record, which every submission makes anew. */
export const flowsOf = memory(() => new WeakMap<object, Flow>())

/** Oldest first. */
export const logOf = memory<Entry[]>(() => [])

export const log = (platform: Platform, entry: Omit<Entry, 'id'>): void =>
  void logOf(platform).push({ ...entry, id: newId(platform) })

/** A bill that its maker has taken back: whoever approves it sees what has become of it. */
export function logEnd(
  platform: Platform,
  bill: { id: string; userId: string },
  state: typeof verdict.cancelled | typeof verdict.withdrawn,
): void {
  const flow = flowsOf(platform).get(bill)
  const { id: billId, userId } = bill
  for (const { costCenterId, approver: waitedFor } of flow?.turns ?? []) {
    const entry = { flowId: flow!.id, billId, costCenterId, userId, state, date: stamp(), waitedFor }
    log(platform, { ...entry, reason: '' })
  }
}
