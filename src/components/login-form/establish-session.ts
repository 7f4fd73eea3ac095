import { Refused } from '@/api/refusal'
import { getLan } from '@/locales'
import { askWhoIsIn, loginContextAdpate } from '@/utils/login/login-context'
import { forgetHost, goIn, setLoginContext, settleLogout } from '@/mixins/travelMixin'
import { removeStorage } from '@/platform/storage'
import { setJgAlias } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { isSameAccount } from '@/utils/phone-numbers'
import { retryOnce } from '@/utils/retry-once'

interface Entrant {
  /** The account as typed. */
  userName: string
  companies: { cid: string }
  /** What has opened a session on the server. */
  admitted: string
  /** What may have opened one: no answer has come. */
  unanswered: string
}

/** Whether the platform has let in whom the form names, for the company that was chosen there. */
async function isIn({ userName, companies }: Entrant): Promise<boolean> {
  // A session that has outlived its logout would let in whoever knows its name, with any password.
  await settleLogout()
  const user = await retryOnce(askWhoIsIn)
  const names = [user?.loginKey, user?.userName, user?.mobilePhone, user?.email]
  return looseEqual(user?.cid, companies.cid) && names.some((name) => isSameAccount(name, userName))
}

/**
 * Has the platform admit the person, then opens the home page. Answers why nobody was admitted. A login uses up its
 * code: where the session could not be read after it, that is all there is left to do with the same `credentials`, and where
 * its answer was lost, another try would be refused.
 */
export async function enter<Reason>(
  person: Entrant,
  credentials: string[],
  admit: () => Promise<Reason | undefined>,
  beforeHome?: () => void,
): Promise<Reason | undefined> {
  const typed = credentials.join('/')
  const isAdmitted = person.admitted === typed || (person.unanswered === typed && (await isIn(person)))
  if (!isAdmitted) {
    person.unanswered = typed
    const reason = await admit().catch(async (failure) => {
      // Over a connection that breaks a browser sends twice, and the copy is refused.
      if (failure instanceof Refused && (await isIn(person))) return undefined
      throw failure
    })
    person.unanswered = ''
    if (reason) return reason
  }
  person.admitted = typed
  if (!(await establishSession(person.userName, beforeHome))) person.admitted = ''
  return undefined
}

/** False: there is no session after all, which the person has been told. */
async function establishSession(loginKey: string, beforeHome?: () => void): Promise<boolean> {
  const userVO = await retryOnce(askWhoIsIn)
  if (!userVO) {
    modal.showToast(getLan('login.loginConextError'))
    return false
  }
  removeStorage('wechatAppletUserInfo')
  forgetHost()
  const context = loginContextAdpate({ userVO })
  context.LoginContext.loginKey = loginKey
  await setLoginContext(context)
  // Not before: whoever only types an account gets nothing of what it is told.
  void setJgAlias(loginKey)
  beforeHome?.()
  await goIn()
  return true
}
