import { inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'
import type { HomeContent } from '@/api/records/home'
import { on, type EventName } from '@/platform/events'
import { TransportError } from '@/platform/transport-error'
import { getLoginContextSync, loginContext } from '@/session'
import { getMenus } from '@/utils/common-buession/menu-access'
import { getGreyInterval } from '@/utils/login/grey-release'
import type { KeptHome } from '@/utils/login/kept-home'
import { initHomeServiceConfig } from '@/utils/login/service-config'
import { askForHomeInfo, askForNews, type HomeInfo } from './home-info'

/** What a card has asked the platform for. */
export interface Asked<Data> {
  /** Undefined until the first answer; then it stays until the next one is there. */
  data: Data | undefined
  state: 'loading' | 'done' | 'error'
  again(): Promise<void>
  /** The answer, for whoever can't go on without it. Rejects when it can't be had. */
  known(): Promise<Data>
}

export interface Home {
  /** Whether the person's menu has a function. */
  grants(code: string): boolean
  /** What the role opens on the tabs of the home page. */
  menus: Asked<Record<'home' | 'my', string[]>>
  /** Who is at home, what their company has set, and how much waits for them. */
  info: Asked<HomeInfo>
  /** The company's pictures, and articles for its travellers. */
  news: Asked<HomeContent>
  /**
   * Asks at once, and again whenever the page loads anew or one of the events is heard. A lost answer concerns nobody
   * but the card that has asked.
   */
  ask<Data>(question: () => Promise<Data>, ...events: EventName[]): Asked<Data>
  /** Everything that the page shows is asked for once more. */
  reload(): Promise<void>
}

const HOME: InjectionKey<Home> = Symbol('home')
/** For the cards, and all that lies in them. */
export const useHome = (): Home => inject(HOME)!

export function createHome(kept: KeptHome): Home {
  const questions = new Set<() => Promise<void>>()
  // They decide by which road, and in which ciphers, the platform is asked.
  const roadIsKnown = Promise.all([getGreyInterval(), initHomeServiceConfig()])

  function ask<Data>(question: () => Promise<Data>, ...events: EventName[]): Asked<Data> {
    let failure: unknown
    const work = inTurn(async () => {
      await roadIsKnown
      // Somebody has logged out meanwhile; a question without a session would lead the next person to the login.
      if (!getLoginContextSync()) return
      try {
        Object.assign(asked, { data: await question(), state: 'done' })
      } catch (reason) {
        failure = reason
        asked.state = 'error'
        // A fault of our own is the error hook's.
        if (reason instanceof Error && !(reason instanceof TransportError)) throw reason
      }
    })
    const asked: Asked<Data> = shallowReactive({
      data: undefined,
      state: 'loading',
      again: work.next,
      async known() {
        if (asked.data === undefined) await work.current()
        if (asked.data === undefined || !getLoginContextSync()) throw failure
        return asked.data
      },
    })
    questions.add(work.next)
    onScopeDispose(() => questions.delete(work.next))
    for (const event of events) on(event, () => void work.next())
    void work.next()
    return asked
  }

  const menus = ask(() => getMenus(loginContext()), 'refreshApplicationList')
  const home: Home = {
    ask,
    menus,
    news: ask(askForNews, 'refreshTipList'),
    // What showed last time holds as long as the platform doesn't say otherwise.
    grants: (code) =>
      menus.data
        ? menus.data.home.includes(code)
        : kept.tiles.some(({ type, isShow }) => isShow && type === code),
    info: ask(
      askForHomeInfo,
      'refreshHotelOrderListHome',
      'refreshTrainOrderListHome',
      'refeshNoApplyOrderList',
    ),
    reload: async () => void (await Promise.all(Array.from(questions, (again) => again()))),
  }
  provide(HOME, home)
  return home
}

/** One after the other: whoever asks meanwhile wants to know how things stand afterwards, and all of them ask once. */
function inTurn(work: () => Promise<void>) {
  let running: Promise<void> | undefined
  let following: Promise<void> | undefined
  const start = (): Promise<void> => (running = work().finally(() => (running = undefined)))
  const startNext = (): Promise<void> => {
    following = undefined
    return start()
  }
  return {
    next: (): Promise<void> => (running ? (following ??= running.then(startNext, startNext)) : start()),
    current: (): Promise<void> => running ?? start(),
  }
}
