import { inject, onScopeDispose, provide, type InjectionKey } from 'vue'
import type { HomeContent } from '@/api/records/home'
import { completeSession } from '@/mixins/session-user'
import { on, type EventName } from '@/platform/events'
import { getLoginContextSync, loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'
import { getMenus } from '@/utils/common-buession/menu-access'
import { getGreyInterval } from '@/utils/login/grey-release'
import type { KeptHome } from '@/utils/login/kept-home'
import { initServiceConfig } from '@/utils/login/service-config'
import { askForHomeInfo, askForNews, type HomeInfo } from './home-info'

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
  keepFresh<Data>(question: () => Promise<Data>, ...events: EventName[]): Asked<Data>
  /** The platform has begun to answer: however slow the line is, the other answers should be here soon. */
  firstAnswer: Promise<void>
  /** Everything that the page shows is asked for once more. */
  reload(): Promise<void>
}

const HOME: InjectionKey<Home> = Symbol('home')
/** For the cards, and all that lies in them. */
export const useHome = (): Home => inject(HOME)!

export function createHome(kept: KeptHome): Home {
  const questions = new Set<() => Promise<void>>()
  let noteAnswer = () => {}
  const firstAnswer = new Promise<void>((resolve) => (noteAnswer = resolve))
  // They decide by which road, and in which ciphers, the platform is asked.
  const roadIsKnown = Promise.all([getGreyInterval(), initServiceConfig()]).then(completeSession)

  function keepFresh<Data>(question: () => Promise<Data>, ...events: EventName[]): Asked<Data> {
    const isLoggedIn = () => !!getLoginContextSync()
    const asked = ask(async () => {
      await roadIsKnown
      // Somebody has logged out meanwhile; a question without a session would lead the next person to the login.
      return isLoggedIn() ? question().finally(noteAnswer) : (undefined as Data)
    }, isLoggedIn)
    questions.add(asked.again)
    onScopeDispose(() => questions.delete(asked.again))
    for (const event of events) on(event, () => void asked.again())
    return asked
  }

  const menus = keepFresh(() => getMenus(loginContext()), 'refreshApplicationList')
  const home: Home = {
    keepFresh,
    firstAnswer,
    menus,
    news: keepFresh(askForNews, 'refreshTipList'),
    // What showed last time holds as long as the platform doesn't say otherwise.
    grants: (code) =>
      menus.data
        ? menus.data.home.includes(code)
        : kept.tiles.some(({ type, isShow }) => isShow && type === code),
    info: keepFresh(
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
