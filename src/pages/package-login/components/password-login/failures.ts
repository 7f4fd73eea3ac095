/*
 * Stores two things for each account: how many tries have failed and when its last picture
 * arrived. The password form reads the count to decide on a picture code and the time to turn down
 * an old picture; a successful login removes both.
 */
import { sysConfigTravel } from '@env/index'
import { timestamp } from '@/platform/clock'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { base64Encode } from '@/request'

/** Wrong passwords and picture codes are counted for each account on its own, and outlive a restart. */
const PICTURE_LIFETIME = 180_000

const countKey = (account: string) => `${base64Encode(account)}ErrorCount`
const pictureKey = (account: string) => `${base64Encode(account)}errorTime`

const failureCount = (account: string): number => readStorage<number>(countKey(account)) ?? 0
export const hasManyFailures = (account: string): boolean =>
  failureCount(account) >= sysConfigTravel.passwordErrorCount

export function addFailures(account: string, failures: 'one' | 'enough'): void {
  // With a limit of 3, 'enough' lifts 0 to 3 at once, while 3 still grows to 4; 'one' makes 1 out
  // of 0.
  const more = failureCount(account) + 1
  writeStorage(
    countKey(account),
    failures === 'one' ? more : Math.max(more, sysConfigTravel.passwordErrorCount),
  )
}

export const notePicture = (account: string): void => writeStorage(pictureKey(account), timestamp())
export function isPictureStale(account: string): boolean {
  const loaded = readStorage<number>(pictureKey(account))
  // A picture with no noted time counts as stale; one that is exactly 180000 old still passes.
  return !loaded || timestamp() - loaded > PICTURE_LIFETIME
}

export function forgetFailures(account: string): void {
  removeStorage(countKey(account))
  removeStorage(pictureKey(account))
}
