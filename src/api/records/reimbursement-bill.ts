import type { Id } from './common'

/** What the company has paid: a way between two cities, or (1) a stay. */
export interface PaidOrder {
  type?: Id
  fromCity?: string
  toCity?: string
  hotelName?: string
  fromTime?: string
  toTime?: string
  change?: boolean | Id
  /** As flight orders have it. */
  status?: Id
  price?: Id
}

/** What the traveller gets by the day. */
export interface Allowance {
  city?: string
  fromTime?: string
  toTime?: string
  day?: Id
  info?: string
  price?: Id
}

/** A bill of the reimbursement system, as that one words it. */
export interface ReimbursementBill {
  title: string
  /** How far it is. */
  type: Id
  /** Its number, in lists and on its page. */
  no?: string
  id?: string
  from?: string
  to?: string
  info?: string
  total?: Id
  status?: string
  /** Why it couldn't be made. */
  reason?: string
  order?: { count?: Id; price?: Id; applies?: PaidOrder[] }
  allowance?: { day?: Id; applies?: Allowance[] }
}

/** A trip for which somebody can make a bill. */
export interface TripForBill {
  title: string
  change?: boolean | Id
  from?: string
  to?: string
  handler?: string
  /** The trip is over. */
  completed?: boolean | Id
}
