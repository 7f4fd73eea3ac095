import { checkCredit } from '.'
import { isAllowOrderFlightNoAprv } from '../flight/flightUtil'

export interface CreditedPassenger {
  creditFraction: number | string
  rankName?: string
}

/**
 * Keeps those who may book, at most `limit` of them. While flights need an application that asks for them, the ranks
 * that depend on it are left out of a flight booking.
 */
export function removeNoCreditPassengers<T extends CreditedPassenger>(
  passengers: T[],
  limit: number | undefined,
  kind: string,
  flightSwitch?: unknown,
  flightFlag?: unknown,
): T[] {
  const isFlightRestricted = kind === 'flight' && !!flightSwitch && (!flightFlag || flightFlag === '0')
  return passengers
    .filter(({ creditFraction }) => !checkCredit(creditFraction))
    .filter((passenger) => !isFlightRestricted || !isAllowOrderFlightNoAprv(passenger))
    .slice(0, limit)
}
