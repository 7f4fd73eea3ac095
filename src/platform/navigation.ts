import { inject, markRaw, provide, shallowReactive, type Component, type InjectionKey } from 'vue'
import { packages } from 'virtual:pages'
import { dropListenersOf, setEventOwner } from './events'
import * as history from './history'

/**
 * The page stack. Pages below the top one stay alive, hidden, and keep listening; `page-stack.vue` draws them.
 *
 * A route is the path of a page file without its ending, absolute ("/src/pages/package-my/about/about"), relative to
 * the page on top ("../about/about") or without the leading slash, with a query if need be.
 */
export type Params = Record<string, any>
export type Query = Record<string, string>

export interface Page {
  id: number
  /** Without the leading slash and without the query. */
  route: string
  /** As it stands in the browser's address; the page opens again from it after a reload. */
  address: string
  query: Query
  /** What was handed to the page, and what pages above it handed back: live objects, functions included. */
  params: Params
  /** The page that opened this one. */
  opener: number | undefined
  component: Component
  hooks: PageHooks
  /** Settles when the load handlers have. */
  loaded: Promise<unknown>
  isLoaded: boolean
}

export interface PageHooks {
  load: ((query: Query) => unknown)[]
  show: ((loaded: Promise<unknown>) => unknown)[]
  hide: (() => unknown)[]
  unload: (() => unknown)[]
  reachBottom: (() => unknown)[]
  pullDownRefresh: (() => unknown)[]
  scroll: ((top: number) => unknown)[]
  backPress: (() => boolean)[]
}

export interface NavigateOptions {
  url: string
  params?: Params
  /** Runs once the stack has changed. */
  success?: () => void
}

export interface OpenOptions extends NavigateOptions {
  /** Runs when the opened page has gone, however it was left. */
  closed?: () => void
}

export interface BackOptions {
  delta?: number
  params?: Params
  success?: () => void
  animationDuration?: number
  animation?: number
}

export const stack = shallowReactive<Page[]>([])

/** What the app has to say to the opening of a page; the start-up installs it. */
interface Openings {
  /** What a page needs before it is built. */
  prepare(route: string): Promise<unknown> | undefined
  /** The page that opens in place of an address that names none. */
  homeRoute(): string
  /** A page of the app asked for a route that names none. */
  missing(route: string): void
  /** The network failed while the page was on its way. */
  failed(route: string): void
}
let app: Openings = { prepare: () => undefined, homeRoute: () => '', missing() {}, failed() {} }
export const setOpenings = (given: Openings): void => void (app = given)

let lastId = 0
let atWork: Page | undefined
let openings = 0

export const topPage = (): Page | undefined => stack.at(-1)
const currentPage = (): Page | undefined => atWork ?? topPage()
setEventOwner(() => currentPage()?.id)

/** Code that a page's life starts belongs to that page, even when another one is on top. */
export function runAs<T>(page: Page, work: () => T): T {
  const before = atWork
  atWork = page
  try {
    return work()
  } finally {
    atWork = before
  }
}

// ---- routes ----

function resolve(url: string): { route: string; query: Query; address: string } {
  const [path = '', ...rest] = url.split('?')
  const search = rest.join('?')
  const base = path.startsWith('.') ? (topPage()?.route.split('/').slice(0, -1) ?? []) : []
  const parts = [...base]
  for (const part of path.split('/')) {
    if (part === '..') parts.pop()
    else if (part && part !== '.') parts.push(part)
  }
  const route = parts.join('/')
  return { route, query: parseQuery(search), address: search ? `${route}?${search}` : route }
}

export function parseQuery(search: string): Query {
  const query: Query = {}
  for (const pair of search.split('&')) {
    if (!pair) continue
    const at = pair.indexOf('=')
    const name = at < 0 ? pair : pair.slice(0, at)
    const value = at < 0 ? '' : pair.slice(at + 1)
    query[name] = decode(value)
  }
  return query
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

async function findComponent(route: string): Promise<Component | undefined> {
  const [pages] = await Promise.all([packages[packageOf(route)]?.(), app.prepare(route)])
  return pages?.[route]?.()
}

/** Fetches the sub-package of a page that is likely to open next. */
export const preload = (url: string): Promise<unknown> | undefined => packages[packageOf(url)]?.()

const packageOf = (route: string): string => /package-[^/]+/.exec(route)?.[0] ?? 'components'

async function build(url: string, params: Params): Promise<Page | undefined> {
  const opener = topPage()?.id
  const target = resolve(url)
  let component: Component | undefined
  try {
    component = await findComponent(target.route)
    if (!component && stack.length === 0) {
      Object.assign(target, resolve(app.homeRoute()))
      component = await findComponent(target.route)
    }
  } catch {
    return void app.failed(target.route)
  }
  if (!component) return void app.missing(target.route)
  return {
    ...target,
    id: ++lastId,
    params,
    opener,
    component: markRaw(component),
    hooks: {
      load: [],
      show: [],
      hide: [],
      unload: [],
      reachBottom: [],
      pullDownRefresh: [],
      scroll: [],
      backPress: [],
    },
    loaded: Promise.resolve(),
    isLoaded: false,
  }
}

// ---- moves ----

export const pageNav = {
  async navigateTo({ url, params, success, closed }: OpenOptions): Promise<void> {
    const opening = ++openings
    const page = await build(url, { ...params })
    // A tap on another entry while this page was on its way wins.
    if (!page || opening !== openings) return
    if (closed) page.hooks.unload.push(closed)
    hide(topPage())
    stack.push(page)
    history.push(page.address)
    success?.()
  },

  async redirectTo({ url, params, success }: NavigateOptions): Promise<void> {
    const opening = ++openings
    const page = await build(url, { ...params })
    if (!page || opening !== openings) return
    page.opener = topPage()?.opener
    close(1)
    await afterDestruction()
    stack.push(page)
    history.replace(page.address)
    success?.()
  },

  async reLaunch({ url, params, success }: NavigateOptions): Promise<void> {
    const opening = ++openings
    const page = await build(url, { ...params })
    if (!page || opening !== openings) return
    page.opener = undefined
    close(stack.length)
    await afterDestruction()
    stack.push(page)
    history.restart(page.address)
    success?.()
  },

  async navigateBack({ delta = 1, params, success }: BackOptions = {}): Promise<void> {
    openings++
    const steps = Math.min(delta, stack.length - 1)
    if (steps < 1) {
      // After a reload the pages below are gone, but the browser still knows their addresses.
      if (history.depth() > 0) history.back(1, true)
      return
    }
    const below = stack[stack.length - 1 - steps]!
    Object.assign(below.params, params)
    close(steps)
    history.back(steps)
    show(below)
    success?.()
  },

  /** Without a name: the live record itself; deleting its keys clears the parameters. */
  getParams: ((name?: string) => {
    const params = currentPage()?.params ?? {}
    return name === undefined ? params : params[name]
  }) as { (): Params; <T = any>(name: string): T | undefined },
}

export const pageStack = (): { route: string; query: Query }[] =>
  stack.map(({ route, query }) => ({ route, query }))

/** The page that opened the one at work: whoever was asked to choose something answers it, and no other form. */
export const openerOfPage = (): number | undefined => currentPage()?.opener

function close(count: number): void {
  for (const page of stack.splice(stack.length - count, count).reverse()) {
    runAs(page, () => page.hooks.unload.forEach((hook) => hook()))
    dropListenersOf(page.id)
  }
}

/** Old pages must be gone, with all they shared, before the new one loads. */
const afterDestruction = () => new Promise<void>((resolve) => setTimeout(resolve))

export function load(page: Page): void {
  runAs(page, () => {
    page.loaded = Promise.all(page.hooks.load.map((hook) => hook(page.query)))
    page.isLoaded = true
    // A failing load is reported once, by the app's error hook; whoever waits for it in a show handler hears too.
    page.loaded.catch(() => {})
  })
  if (topPage() === page) show(page)
}

function show(page: Page): void {
  if (page.isLoaded) runAs(page, () => page.hooks.show.forEach((hook) => hook(page.loaded)))
}

function hide(page: Page | undefined): void {
  if (page) runAs(page, () => page.hooks.hide.forEach((hook) => hook()))
}

// ---- the browser's own buttons ----

export async function start(homeRoute: string): Promise<void> {
  history.listen({
    refusesBack: () => {
      const page = topPage()
      return !!page && page.hooks.backPress.some((hook) => runAs(page, hook))
    },
    async moved(steps, address) {
      if (steps < 0 && stack.length > -steps) {
        openings++
        close(-steps)
        show(topPage()!)
      } else {
        // The page there went with a reload or was closed: its address brings it back.
        const page = await build(address, {})
        if (!page) return false
        if (steps < 0) close(stack.length)
        else hide(topPage())
        stack.push(page)
      }
      return true
    },
  })
  const page = await build(history.currentAddress() || homeRoute, {})
  if (!page) return
  stack.push(page)
  history.begin(page.address)
}

// ---- page life, for pages and their components ----

const PAGE: InjectionKey<Page> = Symbol('page')
export const providePage = (page: Page): void => provide(PAGE, page)

function hook<K extends keyof PageHooks>(name: K): (handler: PageHooks[K][number]) => void {
  return (handler) => {
    const page = inject(PAGE, undefined)
    ;(page?.hooks[name] as unknown[] | undefined)?.push(handler)
  }
}

/** Runs once, when the page is in place. What it returns is what the show handlers may wait for. */
export const onLoad = hook('load')
/** Runs after the synchronous part of load, and on every return to the page. */
export const onShow = hook('show')
export const onHide = hook('hide')
export const onUnload = hook('unload')
export const onReachBottom = hook('reachBottom')
/** The spinner stays until the returned promise settles. */
export const onPullDownRefresh = hook('pullDownRefresh')
export const onPageScroll = hook('scroll')
/** Return true to stay on the page. */
export const onBackPress = hook('backPress')
