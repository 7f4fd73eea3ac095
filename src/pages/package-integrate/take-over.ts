import httpService from '@/api'
import { loginContextAdpate, setLoginContext } from '@/mixins/travelMixin'

/** Makes the session that the browser already has at the platform the app's own. False when there is none. */
export async function takeOverSession(): Promise<boolean> {
  const userVO = (await httpService.getLoginContext())?.userVO
  if (!userVO?.userId) return false
  await setLoginContext(loginContextAdpate({ userVO }))
  return true
}
