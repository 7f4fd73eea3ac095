import { loginContext, ownerOfSession } from '@/session'
import { findTripsAhead, type TripDays } from './use-trip-days'

/**
 * The trips ahead of the person at the phone. The home counts what the tab beside it lists, and the answer is long: it
 * comes once for both.
 */
interface Asked {
  owner: string
  answer: Promise<TripDays>
  isHere: boolean
}
let last: Asked | undefined

export function askForOwnTrips(): Promise<TripDays> {
  const answer = findTripsAhead(loginContext().userId)
  const asked: Asked = { owner: ownerOfSession(), answer, isHere: false }
  last = asked
  answer.then(
    () => (asked.isHere = true),
    () => last === asked && (last = undefined),
  )
  return answer
}

/** An order has changed: an answer that is still on its way doesn't know of it. */
export const forgetOwnTrips = (): void => void (last = undefined)

/** What has last been asked for, which may still be on its way. */
export const lastOwnTrips = (): Asked | undefined => (last?.owner === ownerOfSession() ? last : undefined)
