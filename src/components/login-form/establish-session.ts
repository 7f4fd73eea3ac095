import httpService from '@/api'
import { getLan } from '@/locales'
import { loginContextAdpate, type UserVO } from '@/mixins/login-context'
import { setLoginContext } from '@/mixins/travelMixin'
import { pageNav } from '@/platform/navigation'
import { removeStorage } from '@/platform/storage'
import { store } from '@/store'
import { modal } from '@/utils/ModalsManager'
import { onceMore } from './once-more'

/**
 * The last steps of every travel login, once the server has opened a session. `loginKey` is the account as typed.
 * False: there is no session after all, which the person has been told.
 */
export async function establishSession(loginKey: string, beforeHome?: () => void): Promise<boolean> {
  const answer = (await onceMore(() => httpService.getLoginContext())) as { userVO?: UserVO } | null
  if (!answer?.userVO) {
    modal.showToast(getLan('login.loginConextError'))
    return false
  }
  removeStorage('wechatAppletUserInfo')
  const context = loginContextAdpate({ userVO: answer.userVO })
  context.LoginContext.loginKey = loginKey
  await onceMore(() => setLoginContext(context))
  beforeHome?.()
  await pageNav.redirectTo({ url: store.homeRoutePath })
  return true
}
