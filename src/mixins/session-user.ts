import type { SessionUser } from '@/api/records/login'
import { getLan } from '@/locales'
import { pageNav } from '@/platform/navigation'
import { loginContext, ownerOfSession, storeLoginContext } from '@/session'
import { store } from '@/store'
import { getGreyInfoByUser } from '@/utils/login/grey-release'
import { askWhoIsIn, findRank, loginContextAdpate, sessionOf } from '@/utils/login/login-context'
import { modal } from '@/utils/ModalsManager'
import { gotoLogin, isRtqLogin } from './travelMixin'

/**
 * Reads the person anew and renews the stored session with what comes; nothing when the platform knows no session. It rejects
 * where somebody has logged out or changed company meanwhile: an old answer neither brings back nor ends a session.
 */
export async function getLoginContext(): Promise<SessionUser | undefined> {
  const asking = ownerOfSession()
  const userVO = await askWhoIsIn()
  const renewed = userVO?.userId ? await sessionOf(userVO) : undefined
  if (ownerOfSession() !== asking) return Promise.reject()
  if (!renewed) return undefined

  storeLoginContext(renewed)
  // In another company the person may have another rank. Who gets new versions first may come later.
  await findRank().catch(() => {})
  getGreyInfoByUser().catch(() => {})
  return userVO
}

/**
 * Where accounts live in the user centre, nobody can apply without a unit. The session may lack it because its answer got
 * lost, or since an older version of the app stored it.
 */
export async function completeSession(): Promise<void> {
  const { userId, rtqLoginOrgId } = loginContext()
  if (userId && isRtqLogin() && !rtqLoginOrgId) await getLoginContext().catch(() => {})
}

/** The answer to a change of company may have got lost: the platform serves the person for the new one only, and the app follows. */
async function followCompany(): Promise<void> {
  if (!(await getLoginContext())) return
  await pageNav.reLaunch({ url: store.homeRoutePath, keepsUnsaved: true })
  modal.showToast(getLan('personal_info.changeSuccess'))
}

let isDoubted = false
/** Whoever is refused something hears whether it is because the session is over, or by now another person's. */
export async function checkPerson(): Promise<void> {
  const { userId } = loginContext()
  if (!userId || isDoubted) return
  isDoubted = true
  try {
    const userVO = (await askWhoIsIn()) ?? {}
    const { LoginContext: now } = loginContextAdpate({ userVO })
    const known = loginContext()
    if (known.userId !== userId) return
    if (now.userId === userId) {
      if (now.loginOrgId !== known.loginOrgId) await followCompany()
      return
    }
    void modal.showAlert(getLan('tips'), getLan('login.loginInfoInvalidMsg'))
    await gotoLogin({ tellServer: false })
  } catch {
    // Nobody knows: whatever was refused has been told.
  } finally {
    isDoubted = false
  }
}
