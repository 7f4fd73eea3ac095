import httpService from '@/api'
import type { SessionUser } from '@/api/records/login'
import { passwordKeys, readAccount, saveAccount, smsKeys } from '@/components/login-form/remembered-account'
import { loginContextAdpate } from '@/utils/login/login-context'
import { setLoginContext } from '@/mixins/travelMixin'
import { getLoginContextSync, loginContext, storeLoginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'

export type UserRecord = SessionUser

/** A missing field may arrive as the word "null" too. */
export const given = (text: string | undefined): string => (isNullOrUndefined(text) ? '' : text)

/** How requests name the person who is logged in, and the company that he or she is in. */
export function owner() {
  const { userId, loginOrgId: cid } = loginContext()
  return { userId, cid }
}
const whoIsIn = (): string => Object.values(owner()).join('/')

/** Reads the person anew and renews the stored session with what comes; nothing when the platform knows no session. */
export async function getLoginContext(): Promise<UserRecord | undefined> {
  const before = getLoginContextSync()
  const asking = whoIsIn()
  const userVO = (await httpService.getLoginContext())?.userVO
  // Whoever has logged out or changed company meanwhile must not be brought back by an old answer.
  if (!userVO?.userId || whoIsIn() !== asking) return undefined

  const renewed = loginContextAdpate({ userVO })
  const { LoginContext } = renewed
  LoginContext.loginKey = before?.LoginContext.loginKey
  // Only the user centre tells these, when somebody logs in.
  for (const name of ['rtqUserId', 'rtqLoginOrgId', 'retTokenId'] as const) {
    LoginContext[name] ??= before?.LoginContext[name]
  }
  // The session is stored at once; who gets new versions first may come later.
  setLoginContext({ ...renewed, newToken: before?.newToken }).catch(() => {})
  return userVO
}

/** Whoever logged in with a number or address that has just changed has to use the new one from now on. */
export function renameAccount(old: string, changed: string): void {
  if (!old) return
  for (const keys of [passwordKeys, smsKeys]) {
    if (readAccount(keys) === old) saveAccount(keys, changed, true)
  }
  const stored = getLoginContextSync()
  if (stored?.LoginContext.loginKey?.trim() !== old) return
  storeLoginContext({ ...stored, LoginContext: { ...stored.LoginContext, loginKey: changed } })
}
