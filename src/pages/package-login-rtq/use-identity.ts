import { computed, onScopeDispose, reactive } from 'vue'
import httpService from '@/api'
import type { Unit } from '@/api/records/login'
import { codeIs, type ServiceResult } from '@/api/result'
import { findUnits, keepCentreToken } from '@/components/login-form/units'
import { modal } from '@/utils/ModalsManager'

interface CentreToken {
  newToken?: string
  /** Allows no more than to change an initial password. */
  rET_MODIFYTOEKN?: string
}
export type CentreAnswer = ServiceResult<CentreToken>

interface Question {
  /** All that was typed: the same is not asked twice. */
  input: string
  ask(): Promise<unknown>
  known(): void
  refused(answer: CentreAnswer): void
}

/**
 * The first of the two steps into the user centre: who is behind what was typed, and for which units may this person
 * work? It runs while the person goes on with the form, and answers to what has been changed since count for nothing.
 */
export function useIdentity() {
  const state = reactive({ list: [] as Unit[], index: -1, isLoading: false })
  let newest = 0
  let latest = { input: '', isRefused: false, isKnown: Promise.resolve(false) }

  function forget() {
    newest++
    latest = { input: '', isRefused: false, isKnown: Promise.resolve(false) }
    Object.assign(state, { list: [], index: -1, isLoading: false })
  }
  // The other form may be at work already when a late answer to this one arrives.
  onScopeDispose(() => void newest++)

  async function identify({ ask, known, refused }: Question): Promise<boolean> {
    const mine = newest
    state.isLoading = true
    try {
      const answer = (await ask()) as CentreAnswer
      if (mine !== newest) return false
      const token = codeIs(answer, 200) && answer.data?.newToken
      if (!token) {
        latest.isRefused = true
        refused(answer)
        return false
      }
      keepCentreToken(token)
      known()
      const [units, home] = await Promise.all([findUnits(), findHomeUnit(token)])
      if (mine !== newest) return false
      state.list = units.filter(
        ({ compname }, i) => units.findIndex((unit) => unit.compname === compname) === i,
      )
      const isOnly = state.list.length === 1
      state.index = isOnly ? 0 : state.list.findLastIndex(({ compid }) => home[compid])
      return true
    } catch (failure) {
      // The same input may go out again.
      if (mine === newest) latest.input = ''
      throw failure
    } finally {
      if (mine === newest) state.isLoading = false
    }
  }

  return reactive({
    state,
    names: computed(() => state.list.map(({ compname }) => compname)),
    selected: computed(() => state.list[state.index]),
    choose: (index: number) => void (state.index = index),
    forget,
    /** Whether the centre knows the person. Whoever insists, by a tap on the button, may have a refusal repeated. */
    find(question: Question, { insists = false } = {}): Promise<boolean> {
      if (question.input !== latest.input || (insists && latest.isRefused)) {
        forget()
        latest.input = question.input
        latest.isKnown = identify(question)
      }
      return latest.isKnown
    },
  })
}
export type Identity = ReturnType<typeof useIdentity>

/** The unit for which the person worked last, as a record of its ids. */
async function findHomeUnit(token: string): Promise<Record<string, unknown>> {
  const context = await httpService.getContextRtq(token)
  if (!codeIs(context, 0)) {
    if (context.message) modal.showToast(context.message)
    return {}
  }
  const units = await httpService.getMultiTrans<Record<string, unknown>>({
    compid: [context.data?.loginOrgId],
  })
  return (codeIs(units, 200) && units.data) || {}
}
