import { build, preview, type InlineConfig } from 'vite'

export interface Site {
  /** With a slash at its end. */
  address: string
  close(): Promise<void>
}

/** Builds a project as people get it, and serves it at an address of its own. */
export async function buildAndServe(config: InlineConfig = {}): Promise<Site> {
  // Whoever calls may run in development or in a test, and libraries look at this.
  process.env.NODE_ENV = 'production'
  const quiet: InlineConfig = { ...config, logLevel: 'error' }
  await build(quiet)
  const server = await preview({ ...quiet, preview: { port: 0, host: '127.0.0.1' } })
  return { address: server.resolvedUrls!.local[0]!, close: () => server.close() }
}
