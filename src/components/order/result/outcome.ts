import { pageNav } from '@/platform/navigation'
import type { Route } from '@/platform/routes'
import type { BookedTrip } from '@/utils/common-buession'
import type { ShownOrder } from './kinds'

/**
 * What became of an order, handed to the page of results. It lives in memory only, and names nobody's papers: after a
 * reload there is nothing to tell.
 */
export type Outcome<Type extends keyof ShownOrder = keyof ShownOrder> = {
  [One in Type]: {
    type: One
    /** `paying`: the bank has it, and the platform doesn't know yet. */
    done: 'booked' | 'changed' | 'refunded' | 'paying' | 'paid'
    /** What was booked; without it only the words show. */
    order?: ShownOrder[One]
    /** Whether it goes its way at once or waits for somebody. Asked when the page is there. */
    tip?: () => Promise<string>
    notes?: string[]
    /** Of these, others on the same trip still have theirs. */
    stillBooked?: (keyof ShownOrder)[]
    /** The traveller pays. */
    isPrivate?: boolean
    /** From here the way back can be booked. */
    trip?: BookedTrip
  }
}[Type]

/** The result takes the place of the whole road, from `from` on: no sent form stays behind it. */
export const showResult = (
  outcome: Outcome,
  from?: Route,
  url: Route = '/src/pages/package-common/order-result/order-result',
): Promise<void> => pageNav.redirectTo({ url, from, params: { outcome } })
