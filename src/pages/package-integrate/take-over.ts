import {
  findSession,
  isExistLoginContext,
  leaveSession,
  setLoginContext,
  settleLogout,
} from '@/mixins/travelMixin'
import type { StoredLogin } from '@/session'
import { retryOnce } from '@/utils/retry-once'

export const storeSession = (context: StoredLogin): Promise<void> => retryOnce(() => setLoginContext(context))

/**
 * Whoever comes in is alone: the session before ends at once, here and at the platform, though the new person may leave
 * half-way.
 */
export async function endEarlierSession(): Promise<void> {
  if (isExistLoginContext()) await leaveSession(true)
  await settleLogout()
}

/** Makes that session the app's own. False when there is none. */
export async function takeOverSession(): Promise<boolean> {
  await settleLogout()
  const context = await findSession()
  if (context) await storeSession(context)
  return !!context
}
