import type { Order, OrderKind } from '../state/orders.ts'
import type { Platform } from '../state/platform.ts'

/**
 * What the platform knows of one kind of order. Each kind has a file of its own beside this one; nothing else lists them.
 * What a kind leaves out it doesn't do: no approval, no cancelling.
 */
export interface Kind<Booked extends Order = Order> {
  typeId: OrderKind
  /** How a person calls it, by `orderType`: the booking, its change, its refund. */
  names: Record<Order['orderType'], string>
  /** The type of bill that its approvers know. */
  billType(order: Booked): string
  /** What an order says when a test or the demo has nothing special to tell. */
  ordinary: object
  /** What such an order says besides, as if it had been booked. It may correct what the test has said. */
  complete?(platform: Platform, order: Booked, special: Partial<Booked>): void

  /** Its own record, where that says less than the platform knows. */
  details?(order: Booked): object

  /** Its traveller has to pay, or to confirm, before it counts. */
  isUnpaid?(order: Booked): boolean
  /** Its traveller's own money: how much is due, what follows once somebody is about to pay, and once it is there. */
  payment?: {
    due(order: Booked): number
    begin?(order: Booked): void
    take(platform: Platform, order: Booked): void
  }
  /** Nobody travels on it any more: cancelled, refused, given back or changed into another. */
  hasEnded(order: Booked): boolean
  /** All of it is on its way back: its supplier still has to agree. */
  isGoingBack?(order: Booked): boolean
  /** It stands among its traveller's trips. */
  isTrip(order: Booked): boolean

  /** Its traveller is on the way, and can't book another way for the same hours. */
  takesPlace?(order: Booked): boolean

  /** Its approvers, and whoever waits with it, see these words. */
  title(order: Booked): string
  /** All who travel on it; without this, the one that it names. */
  travellerIds?(order: Booked): string[]
  /** What its approvers have decided. */
  conclude?(platform: Platform, order: Booked, isAgreed: boolean): void

  /** Its booker may still give it up, free of charge. */
  canBeCancelled?(order: Booked): boolean
  cancel?(platform: Platform, order: Booked): void
  /** "yyyy-MM-dd HH:mm": from then on nobody agrees to it, and what still waits is closed with these words. */
  startOf?(order: Booked): string
  closedBecause?: string
  /** Why it can't be changed or given back; '' when it can. */
  refusalOf?(platform: Platform, order: Booked, wish: 'change' | 'refund'): string
  /** What the check before it says of an order that can be given back: whole, or in which parts. */
  refundTerms?(order: Booked): object
}
