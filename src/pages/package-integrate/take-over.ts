import {
  findSession,
  isExistLoginContext,
  leaveSession,
  setLoginContext,
  settleLogout,
} from '@/mixins/travelMixin'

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
  if (context) await setLoginContext(context)
  return !!context
}
