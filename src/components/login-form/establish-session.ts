import httpService from '@/api'
import { getLan } from '@/locales'
import { loginContextAdpate, type UserVO } from '@/mixins/login-context'
import { setLoginContext } from '@/mixins/travelMixin'
import { pageNav } from '@/platform/navigation'
import { removeStorage } from '@/platform/storage'
import { store } from '@/store'
import { modal } from '@/utils/ModalsManager'

/** The last steps of every travel login, once the server has opened a session. `loginKey` is the account as typed. */
export async function establishSession(loginKey: string, beforeHome?: () => void): Promise<void> {
  const answer = (await httpService.getLoginContext()) as { userVO?: UserVO } | null
  if (!answer?.userVO) return modal.showToast(getLan('login.loginConextError'))
  removeStorage('wechatAppletUserInfo')
  const context = loginContextAdpate({ userVO: answer.userVO })
  context.LoginContext.loginKey = loginKey
  await setLoginContext(context)
  beforeHome?.()
  await pageNav.redirectTo({ url: store.homeRoutePath })
}
