import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { refusal, Refused } from '@/api/refusal'
import { globalData } from '@/global-data'
import { launchQuery, referrer, userAgent } from '@/platform/device'
import { pause } from '@/platform/idle'
import { pageNav, pageStack, topPage } from '@/platform/navigation'
import { currentPage } from '@/platform/page-at-work'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import {
  endSession,
  forgetUnfinished,
  getLoginContextSync,
  isOwnerAway,
  loginContext,
  ownerOfSession,
  storeLoginContext,
  type StoredLogin,
} from '@/session'
import { store } from '@/store'
import { guideType } from '@/utils/common/codes'
import { isDetailPage } from '@/utils/common/open-page'
import { clearIntervalGrey, getGreyInfoByUser } from '@/utils/login/grey-release'
import { askWhoIsIn, findRank, sessionOf } from '@/utils/login/login-context'
import { forgetCentreToken } from '@/utils/login/centre-token'
import { retryOnce } from '@/utils/retry-once'
import { homeAddress, type HomeTab } from './home-address'

/** What every page shares: the session, the check that it may be shown, and the ways to login, home and back. */
const LOGOUT_PATIENCE = 3000
/** Routes that need no session. */
const LOGIN_ROUTES = [
  'src/pages/package-login',
  'src/pages/package-login-rtq',
  'src/pages/package-register',
  'cashier',
]

const isLoginWhiteUrl = (route: string): boolean => LOGIN_ROUTES.some((part) => route.includes(part))

// ---- access ----

export const isExistLoginContext = (): boolean => !!getLoginContextSync()

/** Every page's load handler asks this first and stops when the answer is false. */
export function checkAccessValid(): boolean {
  if (isExistLoginContext() || (isIntegrateMode() && !globalData.isIcCompate)) return true
  void gotoLogin()
  return false
}

export async function setLoginContext(context: StoredLogin): Promise<void> {
  for (const key of [OWED_LOGOUT, SENT_TO_SIGN_IN]) removeStorage(key)
  storeLoginContext(context)
  // Nobody is kept out because one of these doesn't come: whoever goes by the rank asks again, and so does the home page for
  // new versions.
  await Promise.allSettled([findRank(), getGreyInfoByUser()])
}

/** Leads whoever has just logged in back to what he or she was writing, or home. Nobody else's pages stay below. */
export async function goIn(): Promise<void> {
  if (!pageNav.resume()) await pageNav.reLaunch({ url: store.homeRoutePath })
}

/**
 * Ends the session and opens the login page; whom a host app has sent comes in by that app again. `tellServer` is false
 * where the server has already refused the session: the call to log out would be refused too, and lead here again.
 */
export async function gotoLogin({ tellServer = true } = {}): Promise<void> {
  // It would end the session that is just beginning in the other window.
  if (isOwnerAway()) return
  globalData.reqExceptionCount = 0
  const loginRoute = isSentByHost() ? HOST_ONLY : store.logOutRoutePath
  const wasIn = isExistLoginContext()
  await leaveSession(tellServer && wasIn)
  const top = pageStack().at(-1)?.route
  // Whoever changes a password from the profile does so on a page that needs no session. Nobody is led away from paying.
  const isThere =
    top === loginRoute.slice(1) || (top && isLoginWhiteUrl(top) && (!wasIn || top.includes('cashier')))
  // Whoever logs out on purpose has left what was being written, too.
  const keepsUnsaved = !wasIn || !tellServer
  if (!keepsUnsaved) forgetUnfinished()
  if (top && !isThere) await pageNav.reLaunch({ url: loginRoute, keepsUnsaved })
}

/**
 * The server knows by the session which one to end, so the goodbye comes first. On a lost network nobody should wait for
 * it.
 */
export async function leaveSession(tellServer: boolean): Promise<void> {
  const leaver = ownerOfSession()
  if (tellServer) {
    // The user centre's session goes with its cookie.
    if (!isRtqLogin()) writeStorage(OWED_LOGOUT, loginContext().userId)
    await Promise.race([
      logOut().then(
        (isDone) => isDone && removeStorage(OWED_LOGOUT),
        () => {},
      ),
      pause(LOGOUT_PATIENCE),
    ])
  }
  // Meanwhile another way may have led out, and somebody else in.
  if (ownerOfSession() !== leaver) return
  clearIntervalGrey()
  endSession()
  forgetCentreToken()
}

/** Ends the session on the server. False: that was too busy. */
export async function logOut(): Promise<boolean> {
  clearIntervalGrey()
  if (!isRtqLogin()) return refusal('logout', await httpService.logout({})) === undefined
  await httpService.logoutRTQ()
  return true
}

/** Who has logged out here, while the platform hasn't heard of it. */
const OWED_LOGOUT = 'owedLogout'

/** Whoever comes next must not be taken for the one who has logged out. Anybody else's session stays. */
export async function settleLogout(): Promise<void> {
  const leaver = readStorage<string>(OWED_LOGOUT)
  if (!leaver) return
  const user = await retryOnce(askWhoIsIn)
  if (String(user?.userId) === leaver && !(await retryOnce(logOut))) throw new Refused('')
  removeStorage(OWED_LOGOUT)
}

/** The session that the browser has at the platform, if any. */
export async function findSession(): Promise<StoredLogin | undefined> {
  const user = await retryOnce(askWhoIsIn)
  return user?.userId ? sessionOf(user) : undefined
}

/** Detail pages that a link from outside opens take over the session that the browser already has. */
export async function autoLogin(): Promise<void> {
  let found: StoredLogin | undefined
  try {
    await settleLogout()
    found = await findSession()
  } catch {
    // A lost line ends no session; the page's access check, which comes next, decides.
    return
  }
  if (!found) return gotoLogin({ tellServer: false })
  void setLoginContext(found)
}

/** Logins go through the user centre where the platform runs as micro-services. */
export const isRtqLogin = (): boolean => !!globalData.rtqMicroName

// ---- host apps ----

/** When somebody was last sent to sign in at the site of a host. */
export const SENT_TO_SIGN_IN = 'hostSignInAt'

/** Says to whoever has left that the way in is the host app. */
const HOST_ONLY = '/src/pages/package-integrate/host-only/host-only'

/** Whether another app opened this one and answers for the session. */
export function isIntegrateMode(): boolean {
  if (!sysConfigTravel.opensFromHostApps) return false
  const query = launchQuery()
  const kept = (key: string, given: unknown): boolean => {
    if (given) writeStorage(key, given)
    return !!readStorage(key)
  }
  const marks = [
    // The codes themselves open sessions: it is enough to know that there was one.
    kept('tel', !!query.get('encrptCode')),
    kept('token', !!query.get('token')),
    kept('source', query.get('source')),
    /micromessenger/i.test(userAgent()),
    referrer().includes('/nkvx/mapp/4a/servlet/thirdSSOServlet'),
  ]
  return marks.includes(true)
}

/** People who come from WeChat without a word about who they are log in here, as in any browser. */
const isSentByHost = (): boolean =>
  isIntegrateMode() && (sysConfigTravel.integrationMode !== 'weChatOA' || !!readStorage('tel'))

/** Whoever logs in here, or has a new password to do so, needs no host any more. A host says anew that it is one. */
export const forgetHost = (): void => ['tel', 'token', 'source'].forEach(removeStorage)

// ---- moving between pages ----

/** A page that was opened alone, from a notification or a link, has home below it: the tab that leads to such pages. */
export async function goBack(delta = 1, tab?: HomeTab): Promise<void> {
  const [page, ...others] = pageStack()
  // Whoever has left the page already while it was still at work stays where he or she is.
  const isOpen = currentPage() === topPage()
  if (page && !others.length && isOpen) return getHome(tab ?? (isDetailPage(page.route) ? 'my' : 'home'))
  await pageNav.navigateBack({ delta, animationDuration: 200 })
}

export async function getHome(tab: HomeTab = 'home'): Promise<void> {
  await pageNav.reLaunch({ url: homeAddress(tab) })
}

/**
 * The page there goes on asking; whoever reads the hotline must not lose it each time the answer is the same. The cashier
 * asks by itself, too, and whom a link has sent to pay would find no way back.
 */
export async function goToUpdate(route = store.updateTipsPath): Promise<void> {
  const top = pageStack().at(-1)?.route
  if (top === route.slice(1) || top?.includes('cashier')) return
  await pageNav.reLaunch({ url: route, keepsUnsaved: true })
}

// ---- usage guides ----

export interface Guide {
  isShowEntry: boolean
  [field: string]: unknown
}

/** The guide that the server configured for an area; pages show their help icon when there is one. */
export function getGuideInfo(key: string): Guide {
  const code = (guideType as Record<string, number>)[key]
  const entries = JSON.parse(readStorage<string>('configGuideData') || '[]') as { sType?: number | string }[]
  return entries
    .filter((entry) => code !== undefined && String(entry.sType) === String(code))
    .reduce<Guide>((guide, entry) => ({ ...guide, ...entry, isShowEntry: true }), { isShowEntry: false })
}
