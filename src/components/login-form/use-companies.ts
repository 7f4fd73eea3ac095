import { computed, reactive } from 'vue'
import httpService from '@/api'
import type { CompanyChoice } from '@/api/records/login'
import { unlessBusy } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { ownersWaiting } from '@/platform/navigation'
import { encryptAccount } from '@/utils/login/credentials'
import { initServiceConfig } from '@/utils/login/service-config'
import { retryOnce } from '@/utils/retry-once'
import { failureText } from '@/utils/tell-failure'

/** What must be right before the companies of an account show. */
interface Gate {
  typed: string
  /** Answers what is wrong, or ''. */
  check(): Promise<string>
}

export const STOPPED = '000'
const STOPPED_MARK = '(已停用)'
const RETRY_DELAY = 3000

const nothing = () => ({
  list: [] as CompanyChoice[],
  index: 0,
  isLoading: false,
  /** Why there is nothing to choose. */
  problem: '',
  /** The platform could not be asked. */
  isLost: false,
})

/** The companies of the account in the login form: looked up while the person types on, one of them chosen. */
export function useCompanies() {
  const state = reactive(nothing())
  let newest = 0
  let lookup = { of: '', name: '', done: Promise.resolve(), repeat: () => {} }

  function clear() {
    newest++
    lookup = { of: '', name: '', done: Promise.resolve(), repeat: () => {} }
    Object.assign(state, nothing())
  }

  async function load(name: string, gate?: Gate) {
    const mine = newest
    state.isLoading = true
    const found = await look(name, gate).catch(lost)
    // The person has typed on: these companies belong to somebody else.
    if (mine !== newest) return
    Object.assign(state, found, { isLoading: false })
    // What somebody was writing waits for its company: in another one nobody gets back to it.
    const awaited = state.list.findIndex(({ cid }) =>
      ownersWaiting().some((owner) => owner.endsWith(`/${cid}`)),
    )
    if (awaited > 0) state.index = awaited
  }

  /** Whoever logs in waits for the lookup that typing began. One that brought nothing is made again. */
  function find(name: string, gate?: Gate): Promise<void> {
    const of = `${name}/${gate?.typed ?? ''}`
    const isVain = state.isLost || (!gate && !!state.problem)
    if (of !== lookup.of || isVain) {
      clear()
      lookup = { of, name, done: load(name, gate), repeat: () => void find(name, gate) }
    }
    return lookup.done
  }

  /** Whether it is only the tap on the button that has brought several: nobody has seen which one would open. */
  async function bringsChoice(lookUp: () => Promise<void>): Promise<boolean> {
    const shown = state.list
    await lookUp()
    return state.list !== shown && state.list.length > 1
  }

  /** A stopped company may have been opened again since the lookup. What is chosen stays chosen. */
  async function recheckStopped(): Promise<void> {
    const chosen = state.list[state.index]
    if (chosen?.cid !== STOPPED) return
    const mine = newest
    const found = await look(lookup.name)
    if (mine !== newest) return
    const index = found.list.findIndex(({ cname }) => unmarked(cname) === unmarked(chosen.cname))
    Object.assign(state, found, { index: Math.max(index, 0) })
  }

  return reactive({
    state,
    names: computed(() => state.list.map(({ cname }) => cname)),
    selected: computed(() => state.list[state.index]),
    cid: computed(() => state.list[state.index]?.cid ?? ''),
    clear,
    find,
    recheckStopped,
    bringsChoice,
    repeat: () => lookup.repeat(),
    settled: () => lookup.done,
    choose: (index: number) => void (state.index = index),
  })
}
export type Companies = ReturnType<typeof useCompanies>

async function look(name: string, gate?: Gate): Promise<{ list: CompanyChoice[]; problem: string }> {
  const refusal = await gate?.check()
  if (refusal) return { list: [], problem: refusal }
  const answer = await retryOnce(async () =>
    unlessBusy(await httpService.getCompanyList({ userName: await encryptAccount(name) })),
  )
  const list = listCompanies(answer)
  const reason = Array.isArray(answer) ? '' : answer?.message
  return { list, problem: list.length ? '' : reason || '没有查到单位，请核对账号' }
}

function lost(reason: unknown) {
  // The platform may have changed its cipher.
  setTimeout(() => initServiceConfig({ anew: true }), RETRY_DELAY)
  return { problem: failureText(reason), isLost: true }
}

/** One entry for each name; a stopped company stays visible, so that people see why they can't get in. */
function listCompanies(answer: unknown): CompanyChoice[] {
  const listed: CompanyChoice[] = []
  for (const company of (Array.isArray(answer) ? answer : []) as CompanyChoice[]) {
    const marked = markStopped(company)
    const isListed = listed.some(({ cname }) => cname === company.cname || cname === marked.cname)
    if (!isListed) listed.push(marked)
  }
  return listed
}

const unmarked = (name: string): string => name.replace(STOPPED_MARK, '')

export const markStopped = <Company extends CompanyChoice>(company: Company): Company =>
  codeIs(company.isStoped, 1) ? { ...company, cid: STOPPED, cname: company.cname + STOPPED_MARK } : company
