import { inject, type InjectionKey } from 'vue'
import type { PushChoice } from '@/api/records/push'
import type { PushKind } from './kinds'

/** What the steps of a push have in common. */
export interface Wizard {
  kind: PushKind
  /** The company does it in one step. */
  isEasy: boolean
  step: number
  /** Whose costs of which trips: the first step decides. */
  choice: PushChoice[]
  /** The company makes one bill of several trips, as the first page of the list tells. */
  isMerging: boolean
  isNoticeClosed: boolean
  go(step: number, choice?: PushChoice[]): void
}

export const wizardKey: InjectionKey<Wizard> = Symbol('wizard')
export const useWizard = (): Wizard => inject(wizardKey)!
