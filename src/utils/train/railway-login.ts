/*
 * Stores the time of a railway login for each company and user, and takes it as good for ten
 * minutes.
 */
import { timestamp } from '@/platform/clock'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'

/** Since when the railway knows a person. Its password is never kept. */

const VALID = 10 * 60_000
const key = (): string => {
  const { loginOrgId, userId } = loginContext()
  return `isOpen12306VerifyPage${loginOrgId}${userId}`
}

export const rememberRailwayLogin = (): void => void writeStorage(key(), timestamp())
export const forgetRailwayLogin = (): void => void removeStorage(key())

/**
 * Not a mere question: an entry that is too old is removed on the way. At exactly ten minutes it
 * still counts.
 */
export function isRailwayKnown(): boolean {
  const since = readStorage<number>(key())
  if (!since) return false
  const isValid = timestamp() - since <= VALID
  if (!isValid) forgetRailwayLogin()
  return isValid
}
