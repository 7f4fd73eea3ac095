/*
 * Builds a project with Vite and serves it from a preview server that sends known file types
 * gzipped. The plugin reads from the same `outDir` that the build fills.
 */
import { existsSync, readFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import type { InlineConfig, Plugin } from 'vite'
import { buildAndServe } from '../serve.ts'

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.svg': 'image/svg+xml',
  '.json': 'application/json',
}

/** Files go out zipped, as from any real server. */
const zipped = (folder: string): Plugin => ({
  name: 'zipped',
  // Added directly, not from a returned function, so it runs before Vite's own file handling,
  // which gets whatever `next` passes on.
  configurePreviewServer({ middlewares }) {
    const known = new Map<string, Buffer>()
    middlewares.use((request, response, next) => {
      const path = (request.url ?? '/').split('?')[0]!
      const file = join(folder, path === '/' ? 'index.html' : path)
      const type = TYPES[extname(file)]
      if (!type || !existsSync(file)) return next()
      // Zipped once, at the first request: later ones skip that work, and would not see a changed
      // file.
      if (!known.has(file)) known.set(file, gzipSync(readFileSync(file)))
      response.setHeader('content-type', type).setHeader('content-encoding', 'gzip')
      response.end(known.get(file))
    })
  },
})

/** Builds a project, and answers its address. */
export async function serve(config: InlineConfig & { build: { outDir: string } }): Promise<string> {
  const plugins = [zipped(config.build.outDir), ...(config.plugins ?? [])]
  return (await buildAndServe({ ...config, plugins })).address
}
