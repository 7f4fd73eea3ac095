import type { InjectionKey } from 'vue'
import { readStorage } from '@/platform/storage'
import { isEasyMode, pushKinds, type PushKind } from './kinds'

export interface Tabs {
  /** By the places of `pushKinds`; -1 where the company has none of them. */
  current: number
  /** 1 for those that the company doesn't have. */
  hidden: number[]
  isShown: boolean
}
export const tabsKey: InjectionKey<Tabs> = Symbol('tabs')

type Options = Partial<Record<PushKind['option'], boolean>>

/** What the home page has found out about the company decides. */
export function readTabs(): Tabs {
  const options = readStorage<Options>('pushShowOptions') ?? { isShowTravel: true }
  const offered = pushKinds.map(({ option }) => !!options[option])
  return {
    current: offered.indexOf(true),
    hidden: offered.map((isOffered) => Number(!isOffered)),
    isShown: offered.filter(Boolean).length > 1 && !isEasyMode(),
  }
}
