import httpService from '@/api'
import { sessionOf } from '@/utils/login/login-context'
import { isExistLoginContext, leaveSession, setLoginContext } from '@/mixins/travelMixin'
import type { StoredLogin } from '@/session'
import { retryOnce } from '@/utils/retry-once'

/** The session that the browser has at the platform, if any. */
export async function findSession(): Promise<StoredLogin | undefined> {
  const answer = await retryOnce(() => httpService.getLoginContext())
  return answer?.userVO?.userId ? sessionOf(answer.userVO) : undefined
}

export const storeSession = (context: StoredLogin): Promise<void> => retryOnce(() => setLoginContext(context))

/**
 * Whoever comes in is alone: the session before ends at once, here and at the platform, though the new person may leave
 * half-way.
 */
export async function endEarlierSession(): Promise<void> {
  if (isExistLoginContext()) await leaveSession(true)
}

/** Makes that session the app's own. False when there is none. */
export async function takeOverSession(): Promise<boolean> {
  const context = await findSession()
  if (context) await storeSession(context)
  return !!context
}
