import { computed, reactive } from 'vue'
import httpService from '@/api'
import type { CompanyChoice } from '@/api/records/login'
import { codeIs } from '@/api/result'
import { passes } from '@/components/login-form/checks'
import { markStopped, STOPPED } from '@/components/login-form/use-companies'
import { getLan } from '@/locales'
import { loginContextAdpate, setLoginContext } from '@/mixins/travelMixin'
import { rsaEncryptLong } from '@/request'
import { endSession, type LoginContext } from '@/session'
import { modal } from '@/utils/ModalsManager'

/** By which a host vouches for the person in one of the companies. */
interface Proof {
  token: string
  loginKey: string
  authWay: 'jc' | 'LOCAL'
}

/** The login of a person who types nothing: the host's code has told the platform who it is. */
export function useHostLogin() {
  const state = reactive({ list: [] as CompanyChoice[], index: 0, isLoading: false })
  let prove: (company: CompanyChoice) => Proof
  let goOn: () => Promise<void>

  /** The platform writes the session into the browser's cookies. `token` names the person once we know the id. */
  async function wirteCookies(token?: string): Promise<boolean> {
    const company = state.list[state.index]!
    const { code, message } = await httpService.wirteCookies({
      ...prove(company),
      ...(token && { token }),
      cid: company.cid,
    })
    if (codeIs(code, 200)) return true
    void modal.showAlert(getLan('tips'), message || getLan('services.servicesError'))
    return false
  }

  async function login(): Promise<void> {
    const company = state.list[state.index]!
    const isWritten = await wirteCookies()
    endSession()
    const userVO = (await httpService.getLoginContext())?.userVO
    const context = userVO && loginContextAdpate({ userVO })
    // A refusal has been shown; the browser may still hold the session of whoever was in before.
    if (!isWritten && !isOf(context?.LoginContext, prove(company).loginKey, company.cid)) return
    if (!context) return modal.showToast(getLan('login.loginConextError'))
    await wirteCookies(context.LoginContext.userId)
    await setLoginContext(context)
    await goOn()
  }

  return reactive({
    state,
    names: computed(() => state.list.map(({ cname }) => cname)),
    /** One company opens by itself; among several the person chooses. */
    async offer(companies: CompanyChoice[], how: { prove: typeof prove; goOn: typeof goOn }): Promise<void> {
      ;({ prove, goOn } = how)
      Object.assign(state, { list: companies.map(markStopped), index: 0 })
      if (companies.length === 1) await login()
    },
    choose(index: number): void {
      state.index = index
      void wirteCookies()
    },
    async multiCompanyLoginEvent(): Promise<void> {
      const cid = state.list[state.index]?.cid
      const isReady = passes([[!cid || cid === STOPPED, getLan('login.selectStopCompanyMsg')]])
      if (isReady) await login()
    },
  })
}
export type HostLogin = ReturnType<typeof useHostLogin>

const isOf = (context: LoginContext | undefined, account: string, cid: string): boolean =>
  context?.loginOrgId === cid && [context.loginKey, context.userName, context.mobilePhone].includes(account)

/** The companies in which an account is employed. */
export async function getCompanyList(account: string): Promise<CompanyChoice[]> {
  const answer = await httpService.getCompanyList({ userName: await rsaEncryptLong(account) })
  return Array.isArray(answer) ? answer : []
}
