import httpService from '@/api'
import { unlessBusy } from '@/api/refusal'
import type { LoginAnswer, PasswordLogin, Unit } from '@/api/records/login'
import { codeIs } from '@/api/result'
import { openUnit } from '@/components/login-form/units'
import { getLan, textsOf } from '@/locales'
import { getLoginContext } from '@/mixins/session-user'
import { encryptFields } from '@/utils/login/credentials'
import { getGreyInterval } from '@/utils/login/grey-release'
import { askWhoIsIn } from '@/utils/login/login-context'
import { goBack, gotoLogin, isRtqLogin, logOut } from '@/mixins/travelMixin'
import { readSecret } from '@/platform/secure-store'
import { writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { setJgAlias } from '@/utils/common'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { renewProfile, type UserRecord } from '../user-record'
import { accountOf, type Company } from './companies'

export function getData(user: UserRecord) {
  /** Where the person works now. The user centre's units have numbers of their own. */
  const present = String(isRtqLogin() ? (loginContext().rtqLoginOrgId ?? '') : user.cid)
  return {
    user,
    compList: [] as Company[],
    present,
    currentCid: present,
    isPasswordAsked: false,
    companyChangePsd: '',
  }
}
type SwitchModel = ReturnType<typeof getData>

const text = textsOf('personal_info')
const alert = (content: string) => modal.showAlert(text('tips'), content)

const chosen = (page: SwitchModel): Company | undefined =>
  page.compList.find(({ cid }) => String(cid) === page.currentCid)

export async function changeCompany(page: SwitchModel): Promise<void> {
  if (!page.currentCid) return modal.showToast(text('selectComp'))
  const company = chosen(page)
  if (!company || page.currentCid === page.present) return
  renewProfile()
  if (company.unit) return changeRtqCompany(company.unit)

  const refusal = await withLoading(checkPassWord(page), text('changing'))
  if (!refusal) return resetLogin()
  if (refusal.alert) await alert(refusal.alert)
  page.isPasswordAsked = true
}

// ---- the travel platform: log in again, for the other company ----

/** An alert must be read before the person goes on; a toast answers the password that was typed. */
interface Obstacle {
  alert?: string
  toast?: string
}

/** Tries the password that the login has kept. After a restart there is none. */
async function checkPassWord(page: SwitchModel): Promise<Obstacle | undefined> {
  const password = readSecret<string>('mobileH5passWord')
  if (!password) return {}
  try {
    const request = await loginRequest(page, password)
    const verdict = await retryOnce(() => httpService.isCanChangeCompany(request))
    if (codeIs(verdict?.stauts, 0)) return await logIn(page, request)
    return codeIs(verdict?.stauts, 3) ? {} : { alert: verdict?.message || 'message is empty' }
  } catch {
    return {}
  }
}

async function loginRequest(page: SwitchModel, password: string): Promise<PasswordLogin> {
  const fields = { userName: accountOf(page.user), loginPssd: password, cid: page.currentCid }
  return { ...(await encryptFields(fields)), cardType: chosen(page)?.userAuthWay, verifCode: '' }
}

/** After a lost answer the platform may have the person in the other company already: so it is asked before the next try. */
async function logIn(page: SwitchModel, request: PasswordLogin): Promise<Obstacle | undefined> {
  const enter = async () => unlessBusy(await httpService.loginPassWord(request))
  const answer = await enter().catch(async (): Promise<LoginAnswer | null> =>
    (await isThere(page)) ? {} : enter(),
  )
  if (answer && !answer.stauts && !answer.message) return undefined
  return codeIs(answer?.stauts, 6)
    ? { alert: text('psdInputLimt') }
    : { toast: answer?.message || getLan('login.loginFailMsg') }
}

const isThere = async ({ currentCid }: SwitchModel): Promise<boolean> =>
  String((await retryOnce(getLoginContext))?.cid) === currentCid

export async function confirmInputPsdPopup(page: SwitchModel): Promise<void> {
  if (!page.companyChangePsd) return modal.showToast(text('psdIsEmpty'))
  const refusal = await withLoading(changeCompLogin(page), text('changing'))
  if (refusal?.alert) return void alert(refusal.alert)
  if (refusal) return modal.showToast(refusal.toast!)
  page.companyChangePsd = ''
  page.isPasswordAsked = false
  await resetLogin()
  // It ended with the old session.
  void getGreyInterval()
}

async function changeCompLogin(page: SwitchModel): Promise<Obstacle | undefined> {
  // Without a session some platforms refuse the goodbye: after a mistyped password, or a lost answer, nobody is in.
  await retryOnce(async () => (await askWhoIsIn())?.userId && logOut())
  return logIn(page, await loginRequest(page, page.companyChangePsd))
}

/** The platform may have ended the session before it refused a password, or have opened another and its answer got lost. */
export async function closeInputPsdPopup(page: SwitchModel): Promise<void> {
  page.companyChangePsd = ''
  page.isPasswordAsked = false
  const user = await withLoading(retryOnce(getLoginContext))
  if (!user) await gotoLogin({ tellServer: false })
  else if (String(user.cid) !== String(page.user.cid)) await finish()
}

/** The platform has opened a session for the other company: the app follows. */
async function resetLogin(): Promise<void> {
  const user = await withLoading(retryOnce(getLoginContext), text('changing')).catch(() => undefined)
  if (user) await finish()
  else modal.showToast(getLan('login.loginConextError'))
}

async function finish(): Promise<void> {
  void setJgAlias(loginContext().loginKey ?? '')
  writeStorage('changeCompanyResult', 'true')
  await goBack()
}

// ---- the user centre: renew its session for the other unit ----

async function changeRtqCompany(unit: Unit): Promise<void> {
  const { loginKey = '' } = loginContext()
  if (await withLoading(openUnit(unit, loginKey), text('changing'))) await finish()
}
