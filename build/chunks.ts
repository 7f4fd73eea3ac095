import type { Rolldown } from 'vite'
import { packageOf, PAGES } from './pages.ts'
import { TEXTS } from './texts.ts'

type Context = { getModuleInfo(id: string): Rolldown.ModuleInfo | null }
type NameOfChunk = (id: string, context: Context) => string | null

const LOGIN = '/pages/package-login/login.page.vue'
/** What every page but the login stands on, and every request. */
const CORE = [
  '/services.ts',
  '/api/all-calls.ts',
  '/request/travelOldServices.ts',
  '/components/page/page-frame/page-frame.vue',
]
/** What so many sub-packages use is fetched once for all of them, and so is what is too little for a file. */
const MANY = 4
const LITTLE = 12_000
const TOPIC = 'with-'

/**
 * Few files, and none of them for a page that does not need it. Left alone, the bundler makes hundreds of small ones,
 * and every one of them costs a weak line a round trip.
 *
 * - `app`: what the first paint needs; `core`: what stands behind every page after it
 * - one file for each sub-package, with all that it alone uses: components, rules, texts. The login page has its own
 * - `shared`: what many sub-packages use
 * - `with-TOPIC`: what a few of them use, by the folder it is in (`components/approval`, `utils/flow`)
 *
 * What is fetched on demand (popups, ciphers) or brings a heavy library (calendars) stays by itself.
 */
export function chunkGroups(src: string): { name: NameOfChunk; minSize?: number; debugName: string }[] {
  let graph: ReturnType<typeof readGraph> | undefined

  const nameOf: NameOfChunk = (id, context) => {
    graph ??= readGraph(src, context)
    if (id.startsWith(PAGES) && id !== PAGES) return id.slice(PAGES.length + 1)
    if (graph.start.has(id)) return 'app'
    if (graph.login.has(id)) return graph.usersOf(id).size > 1 ? 'app' : 'package-login'
    if (graph.core.has(id)) return 'core'
    if (id.includes('/src/pages/')) return nameOfPackage(id)

    const users = [...graph.usersOf(id)]
    if (!users.length || isHeavy(id, context)) return null
    if (users.length === 1) return users[0]!
    if (users.length >= MANY || id.includes('node_modules')) return 'shared'
    return `${TOPIC}${topicOf(id, context)}`
  }
  return [
    {
      debugName: 'topics',
      minSize: LITTLE,
      name(id, context) {
        const name = nameOf(id, context)
        return name?.startsWith(TOPIC) ? name : null
      },
    },
    {
      debugName: 'packages',
      name(id, context) {
        const name = nameOf(id, context)
        return name?.startsWith(TOPIC) ? 'shared' : name
      },
    },
  ]
}

/** The login page must be there before anything else of its sub-package. */
const nameOfPackage = (id: string): string => {
  const name = packageOf(id)
  return name === 'package-login' ? 'package-login-more' : name
}

function readGraph(src: string, context: Context) {
  const atOnce = (...files: string[]) =>
    reachable(
      files.map((file) => src + file),
      context,
    )
  const login = atOnce(LOGIN)
  const users = new Map<string, Set<string>>()
  const packages = context.getModuleInfo(PAGES)?.dynamicallyImportedIds ?? []
  for (const page of packages.flatMap(
    (table) => context.getModuleInfo(table)?.dynamicallyImportedIds ?? [],
  )) {
    // Pages among the components have little in common: each stands for itself.
    const name = page.includes('/src/pages/') ? nameOfPackage(page) : page.replace(/^.*\/|\.page\.vue$/g, '')
    for (const id of reachable([page], context, true)) {
      const user = page === src + LOGIN && login.has(id) ? 'package-login' : name
      users.set(id, (users.get(id) ?? new Set()).add(user))
    }
  }
  return {
    start: atOnce('/main.ts'),
    login,
    core: atOnce(...CORE),
    usersOf: (id: string): Set<string> => users.get(id) ?? new Set(),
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

/** Texts go with the first module that reads them. */
function topicOf(id: string, context: Context): string {
  const reader = id.startsWith(`\0${TEXTS}`) ? context.getModuleInfo(id)?.importers[0] : id
  return /\/src\/\w+\/([\w-]+)\//.exec(reader ?? '')?.[1] ?? 'rules'
}

const isHeavy = (id: string, context: Context): boolean =>
  [...reachable([id], context)].some((used) => /node_modules\/(?!vant|@vant|@?vue)/.test(used))
