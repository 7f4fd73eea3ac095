import { computed, reactive } from 'vue'
import httpService from '@/api'
import type { CompanyChoice } from '@/api/records/login'
import { unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { passes } from '@/components/form/checks'
import { markStopped, STOPPED } from '@/components/login-form/use-companies'
import { getLan } from '@/locales'
import { findSession, setLoginContext } from '@/mixins/travelMixin'
import { rsaEncryptLong } from '@/request'
import { endSession, type LoginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { isSameAccount } from '@/utils/phone-numbers'
import { retryOnce } from '@/utils/retry-once'
import type { HandOver } from '../hand-over'
import { land } from '../landing'
import { refuse } from '../refuse'
import { endEarlierSession } from '../take-over'

/** Whom the host's code names. Only this differs from host to host. */
export interface Arrival {
  companies: CompanyChoice[]
  /** Why this person may not come in. */
  refusal?: string
  /** By which the host vouches for the person in one of the companies. */
  prove(company: CompanyChoice): { token: string; loginKey: string; authWay: 'jc' | 'LOCAL' }
  /** Where the person goes then, if the host's wish alone doesn't decide it. */
  goOn?(): Promise<void>
}
/** A text says why the code names nobody. Nothing at all: the person has something to do first. */
export type InitData = (handOver: HandOver) => Promise<Arrival | string | undefined>

/** The login of a person who types nothing. */
export function useHostLogin(initData: InitData) {
  const state = reactive({ list: [] as CompanyChoice[], index: 0, isLoading: false })
  let arrival: (Arrival & Required<Pick<Arrival, 'goOn'>>) | undefined
  /** The session is that of the last cookies, so they are written one after the other. */
  let writing: Promise<unknown> = Promise.resolve()

  async function start(handOver: HandOver): Promise<void> {
    // A host's code may be good for one question: whoever tries again after a lost line has it answered already.
    const answer = arrival ?? (await initData(handOver))
    // An expired or forged link logs out nobody.
    if (typeof answer === 'string') return refuse(answer)
    if (answer) arrival = { goOn: () => land(handOver), ...answer }
    await endEarlierSession()
    if (!arrival) return
    const objection = arrival.refusal ?? (!arrival.companies.length && getLan('home.userStopOrNoExistUser'))
    if (objection) return refuse(objection)
    Object.assign(state, { list: arrival.companies.map(markStopped), index: 0 })
    // One company opens by itself, and so does the one of the bill that the host wants; among others the person chooses.
    const wanted = state.list.findIndex(({ cid }) => looseEqual(cid, handOver.cid))
    if (wanted >= 0) state.index = wanted
    if (wanted >= 0 || state.list.length === 1) await login()
  }

  /** The platform writes the session into the browser's cookies. `token` names the person once we know the id. */
  async function wirteCookies(token?: string): Promise<boolean> {
    const company = state.list[state.index]!
    const request = { ...arrival!.prove(company), ...(token && { token }), cid: company.cid }
    const { code, message } = await retryOnce(() => httpService.wirteCookies(request))
    if (codeIs(code, 200)) return true
    void modal.showAlert(getLan('tips'), message || getLan('services.servicesError'))
    return false
  }

  async function login(): Promise<void> {
    await writing
    const company = state.list[state.index]!
    const isWritten = await wirteCookies()
    endSession()
    const context = await findSession()
    // A refusal has been shown; the browser may still hold the session of whoever was in before.
    if (!isWritten && !isOf(context?.LoginContext, arrival!.prove(company).loginKey, company.cid)) return
    if (!context) return modal.showToast(getLan('login.loginConextError'))
    await wirteCookies(context.LoginContext.userId)
    await setLoginContext(context)
    await arrival!.goOn()
  }

  return reactive({
    state,
    names: computed(() => state.list.map(({ cname }) => cname)),
    start,
    choose(index: number): void {
      state.index = index
      writing = writing.then(() => wirteCookies()).catch(() => {})
    },
    async multiCompanyLoginEvent(): Promise<void> {
      const cid = state.list[state.index]?.cid
      const isReady = passes([[!cid || cid === STOPPED, getLan('login.selectStopCompanyMsg')]])
      if (isReady) await login()
    },
  })
}

const isOf = (context: LoginContext | undefined, account: string, cid: string): boolean =>
  context?.loginOrgId === String(cid) &&
  [context.loginKey, context.userName, context.mobilePhone].some((name) => isSameAccount(name, account))

/** The companies in which an account is employed. */
export async function getCompanyList(account: string): Promise<CompanyChoice[]> {
  const userName = await rsaEncryptLong(account)
  const answer = await retryOnce(async () => unlessBusy(await httpService.getCompanyList({ userName })))
  return Array.isArray(answer) ? answer : []
}
