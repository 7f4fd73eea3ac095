/*
 * Counts wrong passwords by name and derives from the count when a picture is needed and when
 * logging in is blocked. Ask isLockedOut before counting: another miss during a lock writes
 * lockedUntil 0 and ends it.
 */
import { memory, type Platform } from './platform.ts'

const PICTURE_FROM = 1
const LOCK_FROM = 5
const LOCK = 10 * 60_000

interface Tries {
  wrong: number
  lockedUntil: number
}

/** Wrong passwords for each person, or for a name that nobody has, whichever browser they come from. */
const triesOf = memory(() => new Map<string, Tries>())

export const needsPicture = (platform: Platform, who: string): boolean =>
  (triesOf(platform).get(who)?.wrong ?? 0) >= PICTURE_FROM

export const isLockedOut = (platform: Platform, who: string): boolean =>
  (triesOf(platform).get(who)?.lockedUntil ?? 0) > Date.now()

export function countWrongPassword(platform: Platform, who: string): void {
  const wrong = (triesOf(platform).get(who)?.wrong ?? 0) + 1
  const isLocked = wrong >= LOCK_FROM
  // The fifth miss locks and resets the count to 1, so four more lock again.
  triesOf(platform).set(who, {
    wrong: isLocked ? PICTURE_FROM : wrong,
    lockedUntil: isLocked ? Date.now() + LOCK : 0,
  })
}

export const forgetWrongPasswords = (platform: Platform, who: string): void =>
  void triesOf(platform).delete(who)
