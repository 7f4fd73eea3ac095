import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, parse } from 'node:path'
import type { Plugin } from 'vite'

/** Each file of the folder is a module of this name, which adds its texts to the table. */
const TEXTS = 'virtual:texts/'
/** These texts have keys without a full stop. */
const ROOT = 'root'
const SCRIPT = /\.(ts|vue)(\?vue&type=(script|template)\b.*)?$/

/**
 * Whoever names a key imports the file that it is in: so each part of the app brings its own texts, and only these.
 * `table` is the module that takes them.
 */
export function textsPlugin(folder: string, table: string): Plugin {
  const read = (name: string): string => readFileSync(join(folder, `${name}.json`), 'utf8')
  let namespaces = new Set<string>()
  let rootKeys = new Set<string>()

  function readNames() {
    namespaces = new Set(
      readdirSync(folder)
        .map((file) => parse(file).name)
        .filter((name) => !name.startsWith(ROOT)),
    )
    rootKeys = new Set(Object.keys(JSON.parse(read(ROOT))))
  }

  function filesNamedIn(code: string): Set<string> {
    const found = new Set<string>()
    const readsTexts = /from\s*['"](@\/locales|\.)['"]/.test(code)
    for (const [, name = '', dot] of code.matchAll(/['"`](\w+)(?:(\.)|['"`])/g)) {
      // Keys of other modules' calls are known by their full stop; a lone word is one only where texts are read.
      if (!dot && !readsTexts) continue
      if (namespaces.has(name)) found.add(name)
      else if (rootKeys.has(name)) found.add(ROOT)
    }
    return found
  }

  return {
    name: 'texts',
    buildStart: readNames,
    configureServer({ watcher, moduleGraph, ws }) {
      const refresh = (file: string) => {
        if (dirname(file) !== folder) return
        readNames()
        moduleGraph.invalidateAll()
        ws.send({ type: 'full-reload' })
      }
      watcher.on('add', refresh).on('unlink', refresh)
    },
    resolveId: (id) => (id.startsWith(TEXTS) ? `\0${id}` : undefined),
    load(id) {
      if (!id.startsWith(`\0${TEXTS}`)) return undefined
      const name = id.slice(TEXTS.length + 1)
      this.addWatchFile(join(folder, `${name}.json`))
      // Read as JSON, so many texts are there in half the time.
      const texts = JSON.stringify(JSON.stringify(JSON.parse(read(name))))
      return {
        code: `import { add } from '${table}';add(${JSON.stringify(name)}, JSON.parse(${texts}))`,
        moduleSideEffects: true,
      }
    },
    transform(code, id) {
      if (id.includes('node_modules') || !SCRIPT.test(id)) return undefined
      const imports = [...filesNamedIn(code)].map((name) => `import '${TEXTS}${name}';`)
      return imports.length ? { code: imports.join('') + code, map: null } : undefined
    },
  }
}
