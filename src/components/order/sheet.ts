import type { BillState } from '@/components/text/corner-state/corner-state'
import type { Asked } from '@/utils/asked'
import type { Fact } from '@/utils/fact'
import type { Costs } from '@/utils/money'
import type { OrderNumbers } from './order-head.vue'
import type { TripOfOrder } from './order-trip.vue'
import type { Person } from './people'

/** What the page of an order says, whatever was booked. Each kind of order makes it of its own record. */
export interface OrderSheet {
  /** Approvers read a summary instead. */
  head?: { order: OrderNumbers; state: BillState; tail?: string; hasOpinion?: boolean; ticketLabel?: string }
  /** What went wrong, and what must be known. */
  notices: string[]
  costs?: Costs
  /** What a refund is made up of is an answer of its own. Until it comes, and where it doesn't, its place is held. */
  sums?: Asked<unknown>
  trip?: TripOfOrder
  /** Reasons, cost attribution, remark. */
  facts: Fact[]
  people: { title: string; people: Person[] }[]
}
