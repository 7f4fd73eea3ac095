import httpService from '@/api'
import type { Id } from '@/api/records/common'
import { passwordKeys, readAccount, saveAccount, smsKeys } from '@/components/login-form/remembered-account'
import { loginContextAdpate } from '@/mixins/login-context'
import { setLoginContext } from '@/mixins/travelMixin'
import { getLoginContextSync, loginContext, storeLoginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'

/** The logged-in person as the platform keeps them. */
export interface UserRecord {
  userId: Id
  cid: Id
  company?: string
  userCnName?: string
  /** 0: female, 1: male. */
  sex?: Id
  email?: string
  mobilePhone?: string
  idNumber?: string
  userDept?: string
  costCenterId?: Id
  costCenterName?: string
  headPortrait?: string
  /** "LOCAL": by a password of this platform. */
  userAuthWay?: string
  /** Goes with every change of the profile. */
  accessToken?: string
}

/** A missing field may arrive as the word "null" too. */
export const given = (text: string | undefined): string => (isNullOrUndefined(text) ? '' : text)

const whoIsIn = (): string => {
  const { userId, loginOrgId } = loginContext()
  return `${userId}/${loginOrgId}`
}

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
  return userVO as unknown as UserRecord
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
