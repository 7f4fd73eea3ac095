import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, type Plugin, type Rolldown } from 'vite'

const path = (name: string) => fileURLToPath(new URL(`../${name}`, import.meta.url))

/** One script with all that it imports, for pages that can't fetch modules. */
export async function bundleScript(entry: string): Promise<string> {
  const made = await build({
    configFile: false,
    envDir: path('.'),
    publicDir: false,
    logLevel: 'error',
    resolve: { alias: { '@': path('src'), '@env': path('env') } },
    build: { write: false, lib: { entry: path(entry), formats: ['iife'], name: 'frame' } },
  })
  const [{ output }] = made as Rolldown.RolldownOutput[] as [Rolldown.RolldownOutput]
  return output[0].code
}

const ADDRESS = /^\/hybrid\/html\/(\w+)\.html(?:\?|$)/

/**
 * The local web pages that the app shows in frames. Each is a file `hybrid/html/NAME.html` with its script beside it.
 * Such a frame has no origin, so that what it loads can't reach the app's storage; it could not fetch a module either,
 * and so carries its script in itself.
 */
export function framesPlugin(): Plugin {
  const folder = path('hybrid/html')
  const pages = readdirSync(folder)
    .filter((file) => file.endsWith('.html'))
    .map((file) => file.slice(0, -'.html'.length))

  async function read(name: string): Promise<string> {
    const script = await bundleScript(`hybrid/html/${name}.ts`)
    const page = readFileSync(join(folder, `${name}.html`), 'utf8')
    return page.replace(
      '</body>',
      () => `<script>${script.replaceAll('</script', '<\\/script')}</script></body>`,
    )
  }

  return {
    name: 'frames',
    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        const name = ADDRESS.exec(request.url ?? '')?.[1]
        if (!name || !pages.includes(name)) return next()
        read(name).then((page) => response.setHeader('content-type', 'text/html').end(page), next)
      })
    },
    async generateBundle() {
      for (const name of pages)
        this.emitFile({ type: 'asset', fileName: `hybrid/html/${name}.html`, source: await read(name) })
    },
  }
}
