import { getLan } from '@/locales'
import { forgetHost, gotoLogin, isExistLoginContext } from '@/mixins/travelMixin'
import { modal } from '@/utils/ModalsManager'
import { mayBeDone } from '@/utils/tell-failure'

/**
 * Changes a password. When the answer gets lost nobody knows which one counts, and another try would fail: its code has
 * been used up, and the old password may be over. So the person learns what to do, and goes to the login; `leave` is the
 * way there for whoever is not in.
 */
export async function retryWithNewLogin<Result>(
  change: () => Promise<Result>,
  leave: () => unknown,
): Promise<Result | undefined> {
  try {
    return await change()
  } catch (failure) {
    if (!mayBeDone(failure)) throw failure
    await modal.showAlert(
      getLan('tips'),
      '没有收到修改结果，新密码可能已经生效。请先用新密码登录；如不能登录，则密码没有改变，请用原密码登录或重新设置。',
      { confirmText: '去登录' },
    )
    forgetHost()
    await (isExistLoginContext() ? gotoLogin() : leave())
    return undefined
  }
}
