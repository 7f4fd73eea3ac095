import { existsSync, readFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { build, preview, type InlineConfig, type Plugin } from 'vite'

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
  configurePreviewServer({ middlewares }) {
    const known = new Map<string, Buffer>()
    middlewares.use((request, response, next) => {
      const path = (request.url ?? '/').split('?')[0]!
      const file = join(folder, path === '/' ? 'index.html' : path)
      const type = TYPES[extname(file)]
      if (!type || !existsSync(file)) return next()
      if (!known.has(file)) known.set(file, gzipSync(readFileSync(file)))
      response.setHeader('content-type', type).setHeader('content-encoding', 'gzip')
      response.end(known.get(file))
    })
  },
})

/** Builds a project as for production and serves it; answers its address. */
export async function serve(config: InlineConfig & { build: { outDir: string } }): Promise<string> {
  // Whoever calls may run in development, and libraries look at this.
  process.env.NODE_ENV = 'production'
  await build({ ...config, logLevel: 'error' })
  const server = await preview({
    ...config,
    logLevel: 'error',
    plugins: [zipped(config.build.outDir), ...(config.plugins ?? [])],
    preview: { port: 0, host: '127.0.0.1' },
  })
  const address = server.httpServer.address()
  if (!address || typeof address === 'string') throw new Error('the server has no port')
  return `http://127.0.0.1:${address.port}/`
}
