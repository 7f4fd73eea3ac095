import {
  computed,
  hasInjectionContext,
  inject,
  markRaw,
  nextTick,
  onMounted,
  onScopeDispose,
  provide,
  shallowReactive,
  type Component,
  type ComputedRef,
  type InjectionKey,
} from 'vue'
import { packages } from 'virtual:pages'
import { askLater, dismissDialog, endQuestionsOf } from './dialogs'
import { dropListenersOf, setEventOwners } from './events'
import * as history from './history'
import { nextTask } from './idle'
import { currentPage, runAs, setPageFinder } from './page-at-work'
import { resolve, type Address, type Query, type Target } from './routes'

export type { Address, Query }

/**
 * The page stack. Pages below the top one stay alive, hidden, and keep listening; `page-stack.vue` renders them. After a
 * reload they are only known by their addresses, and open again when the person comes back to them.
 */
export type Params = Record<string, any>

export interface Page extends Target {
  id: number
  /** What was handed to the page, and what pages above it handed back: live objects, functions included. */
  params: Params
  /** The page that opened this one. */
  opener: number | undefined
  /** Who was in when it opened. */
  owner: string
  /** Others have taken the place of the whole stack, until this one's owner is in again. */
  isWaiting: boolean
  component: Component | undefined
  /** To what was asked when the page was opened, until the page takes it. */
  answer: Promise<unknown> | undefined
  hooks: PageHooks
  /** Settles when the load handlers have. */
  loaded: Promise<unknown>
  isLoaded: boolean
  isClosed: boolean
  /** It was to close while another page lay on top, and does so when the person returns. */
  leave: (() => unknown) | undefined
  scrollTo(top: number): void
}

export interface PageHooks {
  load: ((query: Query) => unknown)[]
  show: ((loaded: Promise<unknown>) => unknown)[]
  hide: (() => unknown)[]
  unload: (() => unknown)[]
  pullDownRefresh: (() => unknown)[]
  scroll: ((top: number) => unknown)[]
  backPress: (() => boolean)[]
  unsaved: (() => boolean)[]
}

export interface NavigateOptions {
  url: Address
  params?: Params
  /**
   * Asks for what the page shows. The question leaves before the phone begins to build the page, which then takes the
   * answer by `takeAnswer`.
   */
  ask?: () => Promise<unknown>
  /**
   * The page works on what it is handed, or for whoever opened it. After a reload that is gone: then the person is back
   * on the page below.
   */
  needsOpener?: boolean
  /** Runs once the stack has changed. */
  success?: () => void
}

export interface OpenOptions extends NavigateOptions {
  /** Runs when the opened page has gone, however it was left. */
  closed?: () => void
}

export interface RelaunchOptions extends NavigateOptions {
  /** The person hasn't chosen to go there: what he or she was writing waits, and `resume` leads back to it. */
  keepsUnsaved?: boolean
}

export interface RedirectOptions extends NavigateOptions {
  /** With this page and all above it the new one takes the place of a whole road, so that nobody returns to its forms. */
  from?: Address
}

export interface BackOptions {
  delta?: number
  params?: Params
  success?: () => void
  animationDuration?: number
  animation?: number
}

export const stack = shallowReactive<Page[]>([])
/** Stacks that wait with something unsaved, while others have taken their place. */
export const waiting = shallowReactive<Page[][]>([])

/** Whose pages wait. */
export const ownersWaiting = (): string[] => waiting.map((pages) => pages.at(-1)!.owner)

/** What the app has to say to the opening of a page; the start-up installs it. */
interface Openings {
  /** There is no such page. */
  missing(route: string): void
  /** The page could not be fetched. Where nothing is on the screen yet, it is tried again after the promise. */
  failed(route: string): unknown
  /** An error left nothing of the page on top, not even its way back. */
  broken(): unknown
  /** Who is in, and for whom; empty where nobody is. */
  owner(): string
  /** Somebody has come back to a page whose owner is out, and nobody is in. */
  ownerless(): unknown
}
let app: Openings = { missing() {}, failed() {}, broken() {}, owner: () => '', ownerless() {} }
export const setOpenings = (given: Partial<Openings>): void => void (app = { ...app, ...given })

const PAGE: InjectionKey<Page> = Symbol('page')
export const providePage = (page: Page): void => provide(PAGE, page)

let lastId = 0
let openings = 0
let home = ''

export const topPage = (): Page | undefined => stack.at(-1)
setPageFinder(() => (hasInjectionContext() && inject(PAGE, undefined)) || topPage())

setEventOwners({
  current: () => currentPage()?.id,
  runAs: (owner, work) =>
    runAs(
      [...waiting.flat(), ...stack].find(({ id }) => id === owner),
      work,
    ),
})

// ---- pages on their way ----

function newPage(target: Target, params: Params = {}, opener?: number): Page {
  return {
    ...target,
    id: ++lastId,
    params,
    opener,
    owner: app.owner(),
    isWaiting: false,
    component: undefined,
    answer: undefined,
    hooks: {
      load: [],
      show: [],
      hide: [],
      unload: [],
      pullDownRefresh: [],
      scroll: [],
      backPress: [],
      unsaved: [],
    },
    loaded: Promise.resolve(),
    isLoaded: false,
    isClosed: false,
    leave: undefined,
    scrollTo() {},
  }
}

/** Stands in the address of a page that needs its opener. The opened page itself never reads it. */
const NEEDS_OPENER = 'needsOpener'
const isOrphan = ({ query }: Page): boolean => NEEDS_OPENER in query

async function fetchComponent(page: Page): Promise<Component | undefined> {
  const { route } = page
  if (isOrphan(page)) return markRaw({ render: () => null })
  // A question needs several steps until it leaves, and a page is built in one.
  if (page.answer) await nextTask()
  const pages = await packages[packageOf(route)]?.()
  const component = pages && Object.hasOwn(pages, route) && (await pages[route]!())
  return component ? markRaw(component) : undefined
}

/** Fetches the sub-package of a page that is likely to open next. */
export const preload = (url: string): Promise<unknown> | undefined => packages[packageOf(url)]?.()

const packageOf = (route: string): string => /package-[^/]+/.exec(route)?.[0] ?? 'components'

/** Whether the page can be shown, and no later tap has won while it was on its way. */
async function isReady(page: Page): Promise<boolean> {
  const opening = ++openings
  if (page.component) return true
  try {
    page.component = await fetchComponent(page)
    if (!page.component) app.missing(page.route)
  } catch {
    app.failed(page.route)
  }
  return !!page.component && opening === openings
}

/** What is asked for pages on their way: the second of two quick taps doesn't ask again. */
const asked = new Map<string, Promise<unknown>>()

async function build({ url, params, ask, needsOpener }: NavigateOptions): Promise<Page | undefined> {
  const opener = currentPage()
  const page = newPage(resolve(url, opener?.route), { ...params }, opener?.id)
  if (needsOpener) page.address += `${page.address.includes('?') ? '&' : '?'}${NEEDS_OPENER}=1`
  if (ask) {
    page.answer = asked.get(url) ?? ask()
    asked.set(url, page.answer)
    // The page tells of a failure, once there is one.
    page.answer.catch(() => {})
  }
  const ready = await isReady(page)
  asked.delete(url)
  return ready ? page : undefined
}

// ---- moves ----

const isCovered = (page: Page | undefined): boolean =>
  !!page && page !== topPage() && (stack.includes(page) || page.isWaiting)

export const pageNav = {
  /** A page that another one covers opens nothing more: the person has gone on while it was still asking. */
  async navigateTo({ closed, success, ...options }: OpenOptions): Promise<void> {
    if (isCovered(currentPage())) return
    const page = await build(options)
    if (!page) return
    if (closed) page.hooks.unload.push(closed)
    hide(topPage())
    stack.push(page)
    history.push(page.address)
    succeed(success)
  },

  /** A page that another one covers gives way when the person returns to it; one that has been left, never. */
  async redirectTo({ success, from, ...options }: RedirectOptions): Promise<void> {
    const asker = currentPage()
    if (asker && isCovered(asker)) {
      asker.leave = () => pageNav.redirectTo({ success, from, ...options })
      return
    }
    if (asker && !stack.includes(asker)) return
    const page = await build(options)
    if (!page) return
    const first = from === undefined ? -1 : stack.findLastIndex(({ route }) => route === resolve(from).route)
    const count = first < 0 ? 1 : stack.length - first
    page.opener = stack.at(-count)?.opener
    close(count)
    await afterDestruction()
    stack.push(page)
    history.back(count - 1)
    history.replace(page.address)
    succeed(success)
  },

  async reLaunch({ success, keepsUnsaved, ...options }: RelaunchOptions): Promise<void> {
    const page = await build(options)
    if (!page) return
    page.opener = undefined
    const kept = keepsUnsaved ? [...waiting.splice(0), takeUnsaved()].filter(({ length }) => length) : []
    close(stack.length)
    waiting.push(...kept)
    await afterDestruction()
    stack.push(page)
    history.restart(page.address)
    succeed(success)
  },

  /**
   * Back to what whoever is in was writing, when `keepsUnsaved` or a link led away from it. What anybody else was writing
   * goes then. False: there is nothing.
   */
  resume(): boolean {
    const owner = app.owner()
    const unsaved = stack.slice(0, lastUnsaved() + 1)
    const road = [...waiting, unsaved].findLast((pages) => pages.at(-1)?.owner === owner)
    if (!road) return false
    // A page that is still on its way comes too late.
    openings++
    const others = owner ? [] : waiting.filter((pages) => pages !== road)
    const gone = [...waiting.filter((pages) => !others.includes(pages)).flat(), ...stack]
    waiting.splice(0, waiting.length, ...others)
    stack.splice(0, stack.length, ...road)
    for (const page of road) page.isWaiting = false
    end(gone.filter((page) => !road.includes(page)))
    history.restart(road[0]!.address)
    for (const { address } of road.slice(1)) history.push(address)
    askLater(road.map(({ id }) => id))
    show(topPage()!)
    return true
  },

  /** Closes the page that asks for it. Where another has come on top, it goes when the person returns to it. */
  async navigateBack(options: BackOptions = {}): Promise<void> {
    const { delta = 1, params, success } = options
    const page = currentPage()
    if (page && page !== topPage()) {
      // Below the first page there is nothing.
      if (![stack, ...waiting].some(([first]) => first === page))
        page.leave = () => pageNav.navigateBack(options)
      return
    }
    const steps = Math.min(delta, stack.length - 1)
    const below = stack[stack.length - 1 - steps]
    if (steps < 1 || !below) return
    if (!below.component && !(await isReady(below))) return
    openings++
    Object.assign(below.params, params)
    close(steps)
    history.back(steps)
    show(below)
    succeed(success)
  },

  /** Without a name: the live record itself; deleting its keys clears the parameters. */
  getParams: ((name?: string) => {
    const params = currentPage()?.params ?? {}
    return name === undefined ? params : params[name]
  }) as { (): Params; <T = any>(name: string): T | undefined },

  /** To what was asked by `ask` when the page was opened. Once: what the page asks later wants a newer one. */
  takeAnswer<T>(): Promise<T> | undefined {
    const page = currentPage()
    const answer = page?.answer as Promise<T> | undefined
    if (page) page.answer = undefined
    return answer
  },
}

/** Forgets what the page was handed. */
export function clearNavParams(): void {
  const params = pageNav.getParams()
  for (const name of Object.keys(params)) delete params[name]
}

/**
 * From a page that told how something ended: in place of that page and, where the other was on the way here, of all since
 * then. So the way back never leads through old results.
 */
export const returnTo = (url: Address): Promise<void> => pageNav.redirectTo({ url, from: url })

export const pageStack = (): { route: string; query: Query }[] =>
  stack.map(({ route, query }) => ({ route, query }))

/** The page that opened the one at work: whoever was asked to choose something answers it, and no other form. */
export const openerOfPage = (): number | undefined => currentPage()?.opener

/** The person has moved on within the page: after a reload it opens with this address. */
export function setPageAddress(url: Address): void {
  const page = currentPage()!
  Object.assign(page, resolve(url, page.route))
  if (page === topPage()) history.replace(page.address)
}

export const pageScrollTo = (top: number): void => currentPage()?.scrollTo(top)

/** Whoever waited for the move goes on as the page that shows now. */
const succeed = (success?: () => void): void => void (success && runAs(topPage(), success))

const lastUnsaved = (): number =>
  stack.findLastIndex(({ hooks }) => hooks.unsaved.some((isUnsaved) => isUnsaved()))

/** The pages up to the last one with something unsaved. What lay on top of that was opened for it, and closes. */
function takeUnsaved(): Page[] {
  const last = lastUnsaved()
  if (last < 0) return []
  if (last < stack.length - 1) close(stack.length - 1 - last)
  else hide(topPage())
  endQuestionsOf(topPage()!.id)
  for (const page of stack) page.isWaiting = true
  return stack.splice(0)
}

function close(count: number): void {
  const closed = stack.splice(stack.length - count, count)
  // Whoever has gone on to another beginning doesn't come back to them.
  if (!stack.length) closed.unshift(...waiting.splice(0).flat())
  end(closed)
}

function end(pages: Page[]): void {
  for (const page of pages.reverse()) {
    page.isClosed = true
    runAs(page, () => page.hooks.unload.forEach((hook) => hook()))
    dropListenersOf(page.id)
    endQuestionsOf(page.id)
  }
}

/** Old pages must be gone, with all they shared, before the new one loads. */
const afterDestruction = (): Promise<void> => nextTick()

export function load(page: Page, scrollTo: Page['scrollTo']): void {
  if (isOrphan(page)) return void runAs(page, leaveOrphan)
  page.scrollTo = scrollTo
  // Nobody catches a failing load here: so the app's error hook learns of it.
  page.loaded = runAs(page, () => Promise.all(page.hooks.load.map(async (hook) => hook(page.query))))
  page.isLoaded = true
  if (topPage() === page) show(page)
}

const leaveOrphan = (): Promise<void> =>
  stack.length > 1 ? pageNav.navigateBack() : pageNav.redirectTo({ url: home as Address })

export function tellOfBrokenPage(page: Page): void {
  if (topPage() === page) app.broken()
}

function show(page: Page): void {
  const { leave } = page
  page.leave = undefined
  if (page.owner && !app.owner()) return void app.ownerless()
  if (leave) return void runAs(page, leave)
  if (page.isLoaded) runAs(page, () => page.hooks.show.forEach((hook) => hook(page.loaded)))
}

function hide(page: Page | undefined): void {
  if (page) runAs(page, () => page.hooks.hide.forEach((hook) => hook()))
}

// ---- the browser's own buttons ----

/**
 * Opens the address with which the app was called, and `home` where there is none, or no page for it. What the page at
 * `passing` tells may be over by now, so a new start never returns there.
 */
export async function start(homeRoute: string, passing = ''): Promise<void> {
  home = homeRoute
  const below = history.remembered().slice(0, -1)
  const address = history.currentAddress()
  const isWanted = address && resolve(address).route !== resolve(passing).route
  const first = await firstPage([isWanted ? address : home, home])
  // The person has gone elsewhere while it was on its way.
  if (history.currentAddress() !== address) return start(homeRoute, passing)
  stack.push(...below.map((address) => newPage(resolve(address))), first)
  history.begin(stack.map(({ address }) => address))
  history.listen({ refusesBack, follow })
}

async function firstPage(addresses: string[]): Promise<Page> {
  const pages = addresses.map((address) => newPage(resolve(address)))
  for (const page of pages) {
    try {
      page.component = await fetchComponent(page)
    } catch {
      await app.failed(page.route)
      return firstPage(addresses)
    }
    if (page.component) return page
  }
  throw new Error(`no page at ${pages.at(-1)!.route}`)
}

/** A dialog goes first, then whatever opened last on the page. */
function refusesBack(): boolean {
  const page = topPage()
  return dismissDialog() || !!page?.hooks.backPress.findLast((hook) => runAs(page, hook))
}

async function follow(steps: number, above: string[]): Promise<(() => void) | undefined> {
  const opened = above.map((address) => newPage(resolve(address)))
  const page = opened.at(-1) ?? stack.at(steps - 1)
  if (!page || !(await isReady(page))) return undefined
  return () => {
    if (opened.length) {
      const covered = topPage()
      hide(covered)
      // A link leads elsewhere at any time, also while the page below asks something.
      if (covered) endQuestionsOf(covered.id)
      stack.push(...opened)
    } else {
      close(-steps)
      show(page)
    }
  }
}

// ---- page life, for pages and their components ----

/** While a developer edits the running app: components are set up anew then, on pages that have long been loaded. */
let isEdited = false
import.meta.hot?.on('vite:beforeUpdate', () => void (isEdited = true))
import.meta.hot?.on('vite:afterUpdate', () => void setTimeout(() => (isEdited = false)))

function hook<K extends keyof PageHooks>(name: K): (handler: PageHooks[K][number]) => void {
  return (handler) => {
    const page = inject(PAGE, undefined)
    const handlers = page?.hooks[name] as unknown[] | undefined
    if (!page || !handlers) return
    handlers.push(handler)
    // A component that goes before its page takes its handlers along.
    onScopeDispose(() => handlers.splice(handlers.indexOf(handler), 1))
    if (isEdited && page.isLoaded && name === 'load')
      onMounted(() => runAs(page, () => (handler as PageHooks['load'][number])(page.query)))
  }
}

/** What the page at work goes by. While others cover it, it stays as it was, so that it asks for nothing that nobody sees. */
export function whileInFront<T>(read: () => T): ComputedRef<T> {
  const page = currentPage()
  return computed<T>((before) => (before !== undefined && isCovered(page) ? before : read()))
}

/** Runs once, when the page is in place. What it returns is what the show handlers may wait for. */
export const onLoad = hook('load')
/** Runs after the synchronous part of load, and on every return to the page. */
export const onShow = hook('show')
export const onHide = hook('hide')
export const onUnload = hook('unload')
/** The spinner stays until the returned promise settles. */
export const onPullDownRefresh = hook('pullDownRefresh')
export const onPageScroll = hook('scroll')
/** Return true to stay on the page. */
export const onBackPress = hook('backPress')
/** True while the person would lose something with the page. Where the session or the service breaks off, it waits. */
export const onUnsaved = hook('unsaved')
