import type { Id } from '@/api/records/common'
import { isEmpty } from '@/utils/commonUtil'
import { textsOf, type KeyIn } from '@/locales'

/** What its organiser can do with an application: on its card, and on its page. */
export type TeamAction = 'review' | 'close' | 'confirm' | 'cancel' | 'edit'

interface TeamState {
  text: string
  look: string
  actions: readonly TeamAction[]
}

const states: [name: KeyIn<'teambuilding.applyStatus'>, look: string, ...actions: TeamAction[]][] = [
  ['draft', 'badge-c4', 'edit'],
  ['confirming', 'badge-c2', 'cancel'],
  ['confirmed', 'badge-c1', 'review', 'close', 'cancel'],
  ['reject', 'badge-c3', 'edit'],
  // Who takes part stands behind the review.
  ['signUpFinish', 'badge-c4', 'review', 'confirm'],
  ['finish', 'badge-c5', 'review'],
  ['cancel', 'badge-c4', 'edit'],
]

/** Nothing for a code that nobody knows. */
export function teamState(code: Id | undefined): TeamState {
  const [name, look = '', ...actions] = states[isEmpty(code) ? -1 : Number(code)] ?? []
  return { text: name ? textsOf('teambuilding.applyStatus')(name) : '', look, actions }
}
