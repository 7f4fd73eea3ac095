import { build, preview } from 'vite'
import type { TestProject } from 'vitest/node'

/** Journeys run against the built app, as people get it, with a sandbox behind it. */
export default async function setup(project: TestProject) {
  // Vitest says "test", and libraries look at this.
  process.env.NODE_ENV = 'production'
  await build({ logLevel: 'error' })
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
  const address = server.httpServer.address()
  if (!address || typeof address === 'string') throw new Error('the preview server has no port')
  project.provide('appUrl', `http://127.0.0.1:${address.port}/`)
  return () => new Promise<void>((done) => server.httpServer.close(() => done()))
}

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string
  }
}
