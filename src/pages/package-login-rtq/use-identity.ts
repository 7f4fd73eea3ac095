import { computed, onScopeDispose, reactive } from 'vue'
import httpService from '@/api'
import type { CentreToken, Unit } from '@/api/records/login'
import { codeIs, type ServiceResult } from '@/api/result'
import { findUnits } from '@/components/login-form/units'
import { keepCentreToken } from '@/utils/login/centre-token'
import { modal } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { failureText } from '@/utils/tell-failure'

export type CentreAnswer = ServiceResult<CentreToken>

interface Question {
  /** All that was typed: the same is not asked twice. */
  input: string
  ask(): Promise<CentreAnswer>
  known?(): void
  refused(answer: CentreAnswer): void
}

/** How far a question has led. */
interface Attempt {
  question?: Question
  /** The centre knows the person by it. */
  token: string
  isRefused: boolean
  /** Gone after a failure: whoever asks again goes on from there. */
  isKnown?: Promise<boolean>
}

const nothing = () => ({ list: [] as Unit[], index: -1, isLoading: false, problem: '', isLost: false })

/**
 * The first of the two steps into the user centre: who is behind what was typed, and for which units may this person
 * work? It runs while the person goes on with the form, and answers to what has been changed since count for nothing.
 */
export function useIdentity() {
  const state = reactive(nothing())
  let latest = begin()

  function begin(question?: Question): Attempt {
    return { question, token: '', isRefused: false }
  }
  function forget(): void {
    latest = begin()
    Object.assign(state, nothing())
  }
  // The other form may be at work already when a late answer to this one arrives. A form that goes leaves its fields too.
  let hasEnded = false
  onScopeDispose(() => (hasEnded = true))
  const isCurrent = (attempt: Attempt): boolean => !hasEnded && attempt === latest

  async function identify(attempt: Attempt): Promise<boolean> {
    Object.assign(state, { isLoading: true, problem: '', isLost: false })
    try {
      if (!attempt.token) await prove(attempt)
      if (!isCurrent(attempt) || attempt.isRefused) return false
      const [units, home] = await Promise.all([retryOnce(() => findUnits()), findHomeUnit(attempt.token)])
      if (!isCurrent(attempt)) return false
      list(units, home)
      return true
    } catch (failure) {
      if (!isCurrent(attempt)) return false
      attempt.isKnown = undefined
      Object.assign(state, { problem: failureText(failure), isLost: true })
      throw failure
    } finally {
      if (isCurrent(attempt)) state.isLoading = false
    }
  }

  async function prove(attempt: Attempt): Promise<void> {
    const { ask, known, refused } = attempt.question!
    const answer = await ask()
    if (!isCurrent(attempt)) return
    attempt.token = (codeIs(answer, 200) && answer.data?.newToken) || ''
    attempt.isRefused = !attempt.token
    if (attempt.isRefused) {
      Object.assign(state, nothing())
      return refused(answer)
    }
    keepCentreToken(attempt.token)
    known?.()
  }

  /** One entry for each name. What the person has chosen before stays chosen. */
  function list(units: Unit[], home: Record<string, unknown>): void {
    const chosen = state.list[state.index]?.compid
    const isWanted = ({ compid }: Unit): boolean => (chosen ? compid === chosen : !!home[compid])
    const namesakesOf = ({ compname }: Unit): Unit[] => units.filter((unit) => unit.compname === compname)
    state.list = units.filter((unit) => unit === (namesakesOf(unit).find(isWanted) ?? namesakesOf(unit)[0]))
    state.index = state.list.length === 1 ? 0 : state.list.findLastIndex(isWanted)
    if (!state.list.length) state.problem = '没有可以登录的单位'
  }

  /** Whether the centre knows the person. Whoever insists, by a tap on the button, may have a refusal repeated. */
  function find(question: Question, { insists = false } = {}): Promise<boolean> {
    if (hasEnded) return Promise.resolve(false)
    if (question.input !== latest.question?.input) {
      forget()
      latest = begin(question)
    } else if (insists && latest.isRefused) {
      latest = begin(question)
    }
    return (latest.isKnown ??= identify(latest))
  }

  return reactive({
    state,
    names: computed(() => state.list.map(({ compname }) => compname)),
    selected: computed(() => state.list[state.index]),
    choose: (index: number) => void (state.index = index),
    forget,
    find,
    repeat: () => void find(latest.question!),
    /** The centre forgets people after a while, and lists no units then. The next try begins with what was typed. */
    async check(): Promise<void> {
      const { question } = latest
      if (!(await retryOnce(() => findUnits())).length) latest = begin(question)
    },
  })
}
export type Identity = ReturnType<typeof useIdentity>

/** The unit for which the person worked last, as a record of its ids. Without it, the person chooses. */
async function findHomeUnit(token: string): Promise<Record<string, unknown>> {
  try {
    const context = await retryOnce(() => httpService.getContextRtq(token))
    if (!codeIs(context, 0)) {
      if (context.message) modal.showToast(context.message)
      return {}
    }
    const compid = [context.data?.loginOrgId]
    const units = await retryOnce(() => httpService.getMultiTrans({ compid }))
    return (codeIs(units, 200) && units.data) || {}
  } catch {
    return {}
  }
}
