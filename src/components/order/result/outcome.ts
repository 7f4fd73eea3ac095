import type { Id } from '@/api/records/common'
import { pageNav } from '@/platform/navigation'
import type { Address, Route } from '@/platform/routes'
import type { BookedTrip } from '@/utils/common-buession'
import type { ShownOrder } from './kinds'

/**
 * What became of an order, handed to the page of results. It lives in memory only, and names nobody's papers: a reload
 * leaves what the address says.
 */
export type Outcome<Type extends keyof ShownOrder = keyof ShownOrder> = {
  [One in Type]: {
    type: One
    /** Where it is known, a reload finds the order again. */
    id?: Id
    /** `paying`: the bank has it, and the platform doesn't know yet. */
    done: 'booked' | 'changed' | 'refunded' | 'paying' | 'paid'
    /** What was booked; without it only the words show. */
    order?: ShownOrder[One]
    /** Whether it goes its way at once or waits for somebody. Asked when the page is there. */
    tip?: () => Promise<string>
    /** What the traveller has to pay soon, or the order is lost. */
    toPay?: string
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
): Promise<void> => {
  const { type, id, done } = outcome
  const address = id ? `${url as string}?type=${type}&id=${encodeURIComponent(id)}&done=${done}` : url
  return pageNav.redirectTo({ url: address as Address, from, params: { outcome } })
}
