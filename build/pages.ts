import { readdirSync } from 'node:fs'
import { relative, sep } from 'node:path'
import type { Plugin } from 'vite'

const ENTRY = 'virtual:pages'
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

  return {
    name: 'pages',
    resolveId: (id) => (id.startsWith(ENTRY) ? `\0${id}` : undefined),
    load(id) {
      if (!id.startsWith(`\0${ENTRY}`)) return undefined
      const name = id.slice(ENTRY.length + 2)
      if (!name) {
        const loaders = [...readPackages().keys()].map(
          (name) =>
            `${JSON.stringify(name)}: () => import('${ENTRY}/${name}').then((module) => module.default)`,
        )
        return `export const packages = {\n${loaders.join(',\n')}\n}`
      }
      const loaders = (readPackages().get(name) ?? []).map(
        (route) =>
          `${JSON.stringify(route)}: () => import('/${route}${ENDING}').then((module) => module.default)`,
      )
      return `export default {\n${loaders.join(',\n')}\n}`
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

export const packageOf = (route: string): string => /package-[^/]+/.exec(route)?.[0] ?? 'components'
