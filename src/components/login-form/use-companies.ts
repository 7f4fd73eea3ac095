import { computed, reactive } from 'vue'
import httpService from '@/api'
import { codeIs } from '@/api/result'
import { initServiceConfig } from '@/mixins/service-config'
import { encryptAccount } from './credentials'

/** A company that an account may log into. */
export interface LoginCompany {
  /** "000" marks a stopped company. */
  cid: string
  cname: string
  isStoped?: number | string
  userAuthWay?: string
}

export const STOPPED = '000'
const STOPPED_MARK = '(已停用)'
const RETRY_DELAY = 3000

/** The companies of the account in the login form: looked up while the person types on, one of them chosen. */
export function useCompanies() {
  const state = reactive({ list: [] as LoginCompany[], index: 0, isLoading: false })
  let newest = 0
  let lookup: Promise<void> = Promise.resolve()
  let account = ''

  function clear() {
    newest++
    account = ''
    Object.assign(state, { list: [], index: 0, isLoading: false })
  }

  async function load(name: string) {
    clear()
    const mine = newest
    account = name
    state.isLoading = true
    try {
      const answer = await httpService.getCompanyList({ userName: await encryptAccount(name) })
      // The person has typed on: these companies belong to somebody else.
      if (mine === newest) state.list = listCompanies(answer)
    } catch {
      if (mine === newest) account = ''
      // The platform may have changed its cipher.
      setTimeout(() => initServiceConfig({ anew: true }), RETRY_DELAY)
    } finally {
      if (mine === newest) state.isLoading = false
    }
  }

  return reactive({
    state,
    names: computed(() => state.list.map(({ cname }) => cname)),
    selected: computed(() => state.list[state.index]),
    cid: computed(() => state.list[state.index]?.cid ?? ''),
    clear,
    /** Whoever logs in waits for the lookup that leaving the field began. */
    find(name: string): Promise<void> {
      if (name !== account) lookup = load(name)
      return lookup
    },
    choose: (index: number) => void (state.index = index),
  })
}
export type Companies = ReturnType<typeof useCompanies>

/** One entry for each name; a stopped company stays visible, so that people see why they can't get in. */
export function listCompanies(answer: unknown): LoginCompany[] {
  const companies = (Array.isArray(answer) ? answer : []) as LoginCompany[]
  return companies
    .filter(({ cname }, index) => companies.findIndex((other) => other.cname === cname) === index)
    .map(markStopped)
}

export const markStopped = <Company extends LoginCompany>(company: Company): Company =>
  codeIs(company.isStoped, 1) ? { ...company, cid: STOPPED, cname: company.cname + STOPPED_MARK } : company
