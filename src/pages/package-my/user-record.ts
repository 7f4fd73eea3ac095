import type { SessionUser } from '@/api/records/login'
import { isEmail } from '@/components/form/checks'
import { passwordKeys, readAccount, saveAccount, smsKeys } from '@/components/login-form/remembered-account'
import { writeStorage } from '@/platform/storage'
import { getLoginContextSync, loginContext, storeLoginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { isSameAccount } from '@/utils/phone-numbers'

export type UserRecord = SessionUser

/** A missing field may arrive as the word "null" too. */
export const given = (text: string | undefined): string => (isNullOrUndefined(text) ? '' : text)

/** How requests name the person who is logged in, and the company that he or she is in. */
export function owner() {
  const { userId, loginOrgId: cid } = loginContext()
  return { userId, cid }
}

/** Before a change is sent: whatever comes of it, the profile asks again, and shows what the platform has. */
export const renewProfile = (): void => writeStorage('modifyPersonalInfoResult', 'true')

/**
 * Whoever logged in with a number or address that has just changed has to use the new one from now on. An account that reads
 * like the address stays what it is.
 */
export function renameAccount(old: string, changed: string): void {
  if (isEmail(old) && isSameAccount(loginContext().userName, old)) return
  for (const keys of [passwordKeys, smsKeys]) {
    if (isSameAccount(old, readAccount(keys))) saveAccount(keys, changed, true)
  }
  const stored = getLoginContextSync()
  if (!stored || !isSameAccount(old, stored.LoginContext.loginKey ?? '')) return
  storeLoginContext({ ...stored, LoginContext: { ...stored.LoginContext, loginKey: changed } })
}
