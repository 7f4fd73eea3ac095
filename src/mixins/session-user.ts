import httpService from '@/api'
import type { SessionUser } from '@/api/records/login'
import { getLoginContextSync, ownerOfSession } from '@/session'
import { loginContextAdpate } from '@/utils/login/login-context'
import { setLoginContext } from './travelMixin'

/** Reads the person anew and renews the stored session with what comes; nothing when the platform knows no session. */
export async function getLoginContext(): Promise<SessionUser | undefined> {
  const before = getLoginContextSync()
  const asking = ownerOfSession()
  const userVO = (await httpService.getLoginContext())?.userVO
  // Whoever has logged out or changed company meanwhile must not be brought back by an old answer.
  if (!userVO?.userId || ownerOfSession() !== asking) return undefined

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
