import { readdirSync } from 'node:fs'
import { relative, sep } from 'node:path'
import type { Plugin } from 'vite'

const ENTRY = 'virtual:pages'
/** The module that knows all sub-packages; the table of each follows after a slash. */
export const PAGES = `\0${ENTRY}`
const ENDING = '.page.vue'

/**
 * Registers every file `NAME.page.vue` under its path. The entry knows only the sub-packages; each of them brings the
 * table of its own pages, so that the start does not grow with their number.
 */
export function pagesPlugin(src: string): Plugin {
  /** Routes by sub-package. Pages that lie among the components form one package. */
  function readPackages(): Map<string, string[]> {
    const packages = new Map<string, string[]>()
    for (const file of readdirSync(src, { recursive: true, encoding: 'utf8' })) {
      if (!file.endsWith(ENDING)) continue
      const route = `src/${file.slice(0, -ENDING.length).split(sep).join('/')}`
      const name = packageOf(route)
      packages.set(name, [...(packages.get(name) ?? []), route])
    }
    return packages
  }

  let isServed = false

  return {
    name: 'pages',
    configResolved: ({ command }) => void (isServed = command === 'serve'),
    resolveId: (id) => (id.startsWith(ENTRY) ? `\0${id}` : undefined),
    load(id) {
      if (!id.startsWith(`\0${ENTRY}`)) return undefined
      const name = id.slice(ENTRY.length + 2)
      if (!name) {
        const packages = [...readPackages().keys()]
        return `${KEEP}\nexport const packages = ${loaders(packages.map((name) => [name, `${ENTRY}/${name}`]))}`
      }
      const routes = readPackages().get(name) ?? []
      const table = loaders(routes.map((route) => [route, `/${route}${ENDING}`]))
      return `${KEEP}\nexport default ${isServed ? unseen(table) : table}`
    },
    configureServer(server) {
      const refresh = (file: string) => {
        if (!file.endsWith(ENDING) || relative(src, file).startsWith('..')) return
        for (const [id, module] of server.moduleGraph.idToModuleMap) {
          if (id.startsWith(`\0${ENTRY}`)) server.moduleGraph.invalidateModule(module)
        }
        server.ws.send({ type: 'full-reload' })
      }
      server.watcher.on('add', refresh).on('unlink', refresh)
    },
  }
}

/** What has arrived is kept: even a module that it has, the browser hands over only a frame later. */
const KEEP = `const keep = (load) => {
  let kept
  return async () => (kept ??= (await load()).default)
}`

/** Code for a record of functions that fetch modules. */
const loaders = (modules: [name: string, file: string][]): string => `{
  ${modules.map(([name, file]) => `${JSON.stringify(name)}: keep(() => import('${file}'))`).join(',\n  ')}
}`

/**
 * While the app is edited, an edited module renews all that import it. Pages import the page stack, which imports pages:
 * it would be there twice, and an open page would know nothing of it. So the server doesn't learn who fetches pages.
 */
const unseen = (table: string): string => table.replaceAll("import('", "import(/* @vite-ignore */ '' + '")

export const packageOf = (route: string): string => /package-[^/]+/.exec(route)?.[0] ?? 'components'
