import { relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, type Plugin, type Rolldown } from 'vite'
import { expect, test } from 'vitest'
import config from '../vite.config'

const src = fileURLToPath(new URL('../src', import.meta.url))
/** Nobody waits for less than that. In signs, before it is minified and zipped. */
const LITTLE = 2000
/** They make files of their own, or pages beside the app. */
const OF_THE_WHOLE = ['first-page', 'sandbox', 'web-page']

/**
 * What arrives with a page, though none of it runs there: one import of a small function brings all that lies in its file,
 * and all that this imports. The page is built alone; what the bundler leaves out of it then, only other pages need.
 */
async function broughtInVain(page: string): Promise<string[]> {
  const arriving = new Map<string, number>()
  const alone: Plugin = {
    name: 'alone',
    enforce: 'pre',
    resolveDynamicImport: () => ({ id: 'later', external: true }),
    moduleParsed: ({ id, code }) => void arriving.set(id, code?.length ?? 0),
  }
  const plugins = ((config.plugins as unknown[]).flat(Infinity) as Plugin[]).filter(
    ({ name }) => !OF_THE_WHOLE.some((other) => name.startsWith(other)),
  )
  const { output } = (await build({
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    resolve: config.resolve,
    css: config.css,
    plugins: [plugins, alone],
    build: {
      write: false,
      minify: false,
      modulePreload: { polyfill: false },
      rolldownOptions: {
        preserveEntrySignatures: 'strict',
        input: [`${src}/main.ts`, `${src}/pages/${page}.page.vue`],
      },
    },
  })) as Rolldown.RolldownOutput
  const modules = output.flatMap((file) => (file.type === 'chunk' ? Object.entries(file.modules) : []))
  for (const [id, { renderedLength }] of modules) if (renderedLength) arriving.delete(id)
  return [...arriving].filter(([, length]) => length > LITTLE).map(([id]) => relative(src, id))
}

test.each(['package-login/login', 'package-main/index/index-travel'])(
  '%s, with which the app begins, brings nothing that only other pages need',
  async (page) => expect(await broughtInVain(page)).toEqual([]),
)
