import type { Rolldown } from 'vite'
import { packageOf } from './pages.ts'

type Context = { getModuleInfo(id: string): Rolldown.ModuleInfo | null }

/** The table of a sub-package's pages. */
const TABLE = '\0virtual:pages/'
const LOGIN = '/pages/package-login/login.page.vue'
const LOGIN_PARTS = /\/components\/(login-)?form\/|\/package-login\//
/** What the login shows stands on these; what every other page needs as well, and every request, on those. */
const APP = ['/main.ts', LOGIN]
const CORE = [
  '/services.ts',
  '/api/all-calls.ts',
  '/request/travelOldServices.ts',
  '/components/page/page-frame/page-frame.vue',
]

/**
 * Few files, each of which a page needs as a whole. Left alone, the bundler makes hundreds of small ones, and every one
 * of them costs a weak line a round trip.
 *
 * - `app`: what the first paint needs
 * - `core`: what stands behind every page after it
 * - one file for each sub-package; the login page has one of its own
 * - `widgets`: Vant in the look of the app
 * - `components`: our own ones that several packages show
 *
 * What is fetched on demand (popups, ciphers) or brings a heavy library (calendars) stays by itself.
 */
export function nameOfChunk(src: string): (id: string, context: Context) => string | null {
  const known = new Map<string, Set<string>>()

  return (id, context) => {
    const belongsTo = (entry: string): boolean => {
      if (!known.has(entry)) known.set(entry, reachable(entry, context))
      return known.get(entry)!.has(id)
    }
    if (id.startsWith(TABLE)) return id.slice(TABLE.length)
    if (LOGIN_PARTS.test(id)) {
      return belongsTo(src + LOGIN) ? 'package-login' : 'package-login-more'
    }
    if (id.includes('/src/pages/')) return packageOf(id)
    if (APP.some((entry) => belongsTo(src + entry))) return 'app'
    if (CORE.some((entry) => belongsTo(src + entry))) return 'core'
    if (/node_modules\/vant\/|\/styles\/vant\.css/.test(id)) return 'widgets'
    if (id.includes('/src/components/') && !isHeavy(id, context)) return 'components'
    return null
  }
}

/** A module and all that it imports at once. */
function reachable(file: string, context: Context): Set<string> {
  const found = new Set<string>()
  const visit = (id: string): void => {
    if (found.has(id)) return
    found.add(id)
    context.getModuleInfo(id)?.importedIds.forEach(visit)
  }
  visit(file)
  return found
}

const isHeavy = (id: string, context: Context): boolean =>
  [...reachable(id, context)].some((used) => /node_modules\/(?!vant|@vant|@?vue)/.test(used))
