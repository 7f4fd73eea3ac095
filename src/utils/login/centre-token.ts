import { globalData } from '@/global-data'
import { readCookie, setCookie } from '@/platform/cookies'

/**
 * Where accounts live in the user centre, it knows a person by a token in a cookie, which goes with every request: first that of
 * the person, then that of the opened unit.
 */

const DAY = 86_400_000

/** Empty where there is none. */
export const centreToken = (): string => readCookie(globalData.token ?? '')

export function keepCentreToken(token: string): void {
  if (globalData.token) setCookie(globalData.token, token, 30 * DAY)
}

export function forgetCentreToken(): void {
  if (globalData.token) setCookie(globalData.token, '', -DAY)
}
