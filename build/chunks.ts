import type { Rolldown } from 'vite'
import { packageOf, PAGES } from './pages.ts'

type Context = { getModuleInfo(id: string): Rolldown.ModuleInfo | null }
type NameOfChunk = (id: string, context: Context) => string | null

const LOGIN = '/pages/package-login/login.page.vue'
const HOME = '/pages/package-main/index/index-travel.page.vue'
/** What every page but the login stands on, and every request. */
const CORE = [
  '/services.ts',
  '/api/all-calls.ts',
  '/request/travelOldServices.ts',
  '/components/page/page-frame/page-frame.vue',
]
/** People come here who haven't logged in: they do without all that lies behind the home page. */
const OUTSIDE = ['login-more', 'login-rtq', 'register', 'integrate', 'update', 'error'].map(
  (name) => `package-${name}`,
)
/** Code that would make so small a file lies in a larger one. In signs, before it is minified and zipped. */
const LITTLE = 20_000
/** More sub-packages than these are too many for a file's name. */
const NAMED = 4

/**
 * Few files, and none of them for a page that does not need it. Left alone, the bundler makes hundreds of small ones,
 * and every one of them costs a weak line a round trip.
 *
 * - `app`: what the first paint needs; `core`: what stands behind every page after it
 * - one file for each sub-package, with all that it alone uses: components, rules, texts. The login page and the first
 *   frame of the home page have their own
 * - `package-main-tabs`: what the home page and its tabs show after that frame. Whoever is logged in has it
 * - `for-FLIGHT-TRAVEL`: what exactly these sub-packages share
 * - `shared`: what is left, too little for files of its own; `shared-inside` where only people need it who are logged in
 *
 * What is fetched on demand (popups, ciphers) or brings a heavy library (calendars) stays by itself.
 */
export function chunkGroups(src: string): { name: NameOfChunk }[] {
  let graph: ReturnType<typeof readGraph> | undefined
  const name: NameOfChunk = (id, context) => {
    graph ??= readGraph(src, context)
    if (id.startsWith(PAGES) && id !== PAGES) return id.slice(PAGES.length + 1)
    if (graph.start.has(id)) return 'app'
    if (graph.login.has(id)) return graph.home.has(id) ? 'app' : 'package-login'
    if (graph.home.has(id)) return 'package-main'
    if (graph.core.has(id)) return 'core'
    const users = graph.usersOf(id)
    if (graph.tabs.has(id) && isInside(users)) return 'package-main-tabs'
    if (id.includes('/src/pages/') || id.includes('.page.vue')) return nameOfPackage(id)
    if (!users.length || isHeavy(id, context)) return null
    return users.length === 1 ? users[0]! : graph.sharedBy(users)
  }
  return [{ name }]
}

const isInside = (users: string[]): boolean => !users.some((user) => OUTSIDE.includes(user))

/** The pages with which the app begins must be there before anything else of their sub-packages. */
const nameOfPackage = (id: string): string => {
  const name = packageOf(id)
  return ['package-login', 'package-main'].includes(name) ? `${name}-more` : name
}

function readGraph(src: string, context: Context) {
  const atOnce = (...files: string[]) =>
    reachable(
      files.map((file) => src + file),
      context,
    )
  const login = atOnce(LOGIN)
  const home = atOnce(HOME)
  const users = new Map<string, Set<string>>()
  const packages = context.getModuleInfo(PAGES)?.dynamicallyImportedIds ?? []
  for (const page of packages.flatMap(
    (table) => context.getModuleInfo(table)?.dynamicallyImportedIds ?? [],
  )) {
    const name = nameOfPackage(page)
    for (const id of reachable([page], context, true)) {
      const user = page === src + LOGIN && login.has(id) ? 'package-login' : name
      users.set(id, (users.get(id) ?? new Set()).add(user))
    }
  }
  const start = atOnce('/main.ts')
  const core = atOnce(...CORE)
  const onDemand = [...home].flatMap((id) => context.getModuleInfo(id)?.dynamicallyImportedIds ?? [])
  const tabs = reachable(onDemand.filter(isPartOfPage), context)
  const usersOf = (id: string): string[] => [...(users.get(id) ?? [])].toSorted()
  const isShared = (id: string): boolean =>
    users.get(id)!.size > 1 &&
    ![start, login, home, core].some((known) => known.has(id)) &&
    !(tabs.has(id) && isInside(usersOf(id))) &&
    !isHeavy(id, context)
  return {
    start,
    login,
    home,
    core,
    tabs,
    usersOf,
    sharedBy: fileOf([...users.keys()].filter(isShared), usersOf, context),
  }
}

/**
 * Tells the file for what exactly these sub-packages share. Too little for one goes to the fewest others that include
 * them all: so no file asks for another that only some of its users need.
 */
function fileOf(ids: string[], usersOf: (id: string) => string[], context: Context) {
  const sizes = new Map<string, number>()
  for (const id of ids) {
    const key = usersOf(id).join()
    sizes.set(key, (sizes.get(key) ?? 0) + (context.getModuleInfo(id)?.code?.length ?? 0))
  }
  const files = [...sizes]
    .filter(([, size]) => size >= LITTLE)
    .map(([key]) => key.split(','))
    .toSorted((a, b) => a.length - b.length)
  return (users: string[]): string => {
    const at = files.findIndex(
      (file) => isInside(file) === isInside(users) && users.every((user) => file.includes(user)),
    )
    const names = files[at]?.map((name) => name.replace('package-', ''))
    if (!names) return isInside(users) ? 'shared-inside' : 'shared'
    return names.length > NAMED ? `for-${names.length}-packages-${at}` : `for-${names.join('-')}`
  }
}
/** A page's popups open on demand, but lie in the file of its sub-package. */
const isPartOfPage = (id: string): boolean => id.includes('/src/pages/') && !id.endsWith('.page.vue')

/** Modules, and all that they import at once. */
function reachable(files: string[], context: Context, withPopups = false): Set<string> {
  const found = new Set<string>()
  const visit = (id: string): void => {
    if (found.has(id)) return
    found.add(id)
    const { importedIds = [], dynamicallyImportedIds = [] } = context.getModuleInfo(id) ?? {}
    importedIds.forEach(visit)
    if (withPopups) dynamicallyImportedIds.filter(isPartOfPage).forEach(visit)
  }
  files.forEach(visit)
  return found
}

const isHeavy = (id: string, context: Context): boolean =>
  [...reachable([id], context)].some((used) => /node_modules\/(?!vant|@vant|@?vue)/.test(used))
