import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join, parse } from 'node:path'
import type { Plugin } from 'vite'

const ENTRY = 'virtual:texts'

/**
 * Serves the JSON files of a folder as one module: a record by file name. There are two hundred, and as modules of
 * their own they would hold up the development server and every test.
 */
export const textsPlugin = (folder: string): Plugin => ({
  name: 'texts',
  buildStart: () => listForCompiler(folder),
  resolveId: (id) => (id === ENTRY ? `\0${ENTRY}` : undefined),
  load(id) {
    if (id !== `\0${ENTRY}`) return undefined
    const texts = readdirSync(folder).map((name) => {
      const file = join(folder, name)
      this.addWatchFile(file)
      return [parse(file).name, JSON.parse(readFileSync(file, 'utf8'))]
    })
    // Read as JSON, so many texts are there in half the time.
    return `export default JSON.parse(${JSON.stringify(JSON.stringify(Object.fromEntries(texts)))})`
  },
})

/** The compiler can't read a folder: this list names its files, and follows them whenever anything is built. */
function listForCompiler(folder: string): void {
  const list = join(folder, '../files.ts')
  const lines = readdirSync(folder).map((file) => {
    const { name } = parse(file)
    return `  ${/^\w+$/.test(name) ? name : `'${name}'`}: typeof import('./zh-CN/${file}')\n`
  })
  const text = `/** The files of \`zh-CN/\`, for the compiler. The build keeps this list: don't edit it. */\nexport interface Files {\n${lines.join('')}}\n`
  if (!existsSync(list) || readFileSync(list, 'utf8') !== text) writeFileSync(list, text)
}
