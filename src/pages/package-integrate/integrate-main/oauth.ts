import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { write } from '@/api/read'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { gotoLogin, isExistLoginContext, SENT_TO_SIGN_IN } from '@/mixins/travelMixin'
import { timestamp } from '@/platform/clock'
import { leaveFor } from '@/platform/device'
import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { askWhoIsIn } from '@/utils/login/login-context'
import { modal } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { tellFailure } from '@/utils/tell-failure'
import type { HandOver } from '../hand-over'
import { refuse } from '../refuse'
import { endEarlierSession, takeOverSession } from '../take-over'

const isMoraHub = (): boolean => sysConfigTravel.integrationMode === 'moraHub'

/** Whether somebody is in. Without a session the person goes to sign in at the site of the host, and comes back. */
export async function hasSession({ code }: HandOver): Promise<boolean> {
  if (code && isMoraHub()) return moraHubSingLogin(code)
  if (isExistLoginContext()) {
    if (code) await offerBinding(code)
    return true
  }
  if (await takeOverSession()) return true
  await signInElsewhere()
  return false
}

/** The code that was sent while nobody was in, until somebody has heard what came of it. */
let unheardCode = ''

async function moraHubSingLogin(code: string): Promise<boolean> {
  // A code is good for one question, and its answer may have got lost: whoever is in since then came in by it.
  const isIn = code === unheardCode && (await takeOverSession())
  const objection = isIn ? undefined : await askForEntry(code)
  unheardCode = ''
  if (objection !== undefined) await refuse(objection)
  return objection === undefined
}

/** Answers why the person may not come in. */
async function askForEntry(code: string): Promise<string | undefined> {
  await endEarlierSession()
  // A platform may let the person in without a word. A session tells so, unless it was there before.
  const wasNobodyIn = await retryOnce(askWhoIsIn).then(
    (user) => !user?.userId,
    () => false,
  )
  if (wasNobodyIn) unheardCode = code
  const answer = await httpService.moraHubSingLogin({ code })
  const isSilent = isNullOrUndefined(answer?.code) && !answer?.message
  const isAdmitted = codeIs(answer, 200) || (isSilent && wasNobodyIn)
  if (isAdmitted && (await takeOverSession())) return undefined
  return answer?.message || getLan('login.loginConextError')
}

const BOUND = 'weChatBoundUser'

/**
 * Whoever owns the WeChat account behind the code gets in as this person from then on. A link can bring anybody's code,
 * so nothing is bound unasked.
 */
async function offerBinding(code: string): Promise<void> {
  const { userId, userCnName = '' } = loginContext()
  if (readStorage(BOUND) === userId) return
  const question = `是否将您的微信与${userCnName}的商旅账号绑定？绑定后，可用该微信直接登录。如非您本人从微信进入，请取消。`
  const { confirm } = await modal.showConfirm(getLan('tips'), question, {
    confirmText: getLan('login.loginBind'),
  })
  if (!confirm) return
  // Nobody needs this to get in: where it fails, it is offered again the next time.
  await bindWeChat(code).catch(tellFailure)
}

async function bindWeChat(oauthCode: string): Promise<void> {
  const { loginOrgId, userId } = loginContext()
  const outcome = await write.weChatOauth2({ cid: loginOrgId, oauthCode, userId })
  const isImpossible = codeIs(outcome, 2)
  if (!isImpossible) writeStorage(BOUND, userId)
  const message = isImpossible ? 'bindOauthFail' : codeIs(outcome, 1) ? 'bindOauthSucess' : 'bindedOauth'
  modal.showToast(getLan(`home.${message}`))
}

const PAUSE = 60_000

/** A person who comes back without a session must not be sent round in circles. */
async function signInElsewhere(): Promise<void> {
  const isBack = timestamp() - (readStorage<number>(SENT_TO_SIGN_IN) ?? 0) < PAUSE
  const address = isBack ? '' : await oauthAddress()
  if (address && leaveFor(address)) {
    writeStorage(SENT_TO_SIGN_IN, timestamp())
    // The browser takes the app away in a moment.
    return new Promise(() => {})
  }
  // Whom a host has named once gets no login of ours.
  if (isMoraHub() || readStorage('tel')) return refuse(getLan('login.loginConextError'))
  await gotoLogin()
  if (isBack) void modal.showAlert(getLan('tips'), getLan('home.userStopOrNoExistUser'))
}

async function oauthAddress(): Promise<string> {
  const { data } = await (isMoraHub()
    ? httpService.getMoraHubOauthorAddress()
    : httpService.getOnlineOauthorAddress())
  // One of the two comes with its quotes.
  return typeof data === 'string' ? data.replaceAll('"', '') : ''
}
