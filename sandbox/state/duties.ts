import { memory, type Platform } from './platform.ts'

/** What people have left undone after earlier trips. It keeps them from new ones. */
export const dutiesOf = memory(() => ({
  /** Whose trip, and in which company. */
  tripsToReimburse: [] as { userId: string; cid: string }[],
  /** Who has used bookings without confirming them. */
  ordersToConfirm: [] as string[],
}))

const FULL_CREDIT = 10
/** Whoever broke a rule has fewer points than the others. */
const creditsOf = memory(() => new Map([['2005', 3]]))
export const creditOf = (platform: Platform, userId: string): number =>
  creditsOf(platform).get(userId) ?? FULL_CREDIT
