import type { Plugin, ProxyOptions, UserConfig } from 'vite'
import { BASES, createSandbox, type SandboxOptions } from './index.ts'

/** Every edit of the sandbox starts it anew. Whoever is trying it out need not log in each time. */
const running = globalThis as { sandboxSessions?: SandboxOptions['sessions'] }

/**
 * Puts a travel platform on the app's own address, where its cookies work: the one that TRAVEL_PLATFORM names, or else
 * the sandbox.
 */
export function sandboxPlugin(platform = process.env.TRAVEL_PLATFORM): Plugin {
  if (platform) {
    const target: ProxyOptions = { target: platform, changeOrigin: true, cookieDomainRewrite: '' }
    const proxy = Object.fromEntries(BASES.map((base) => [`^/${base}/`, target]))
    const config = (): UserConfig => ({ server: { proxy }, preview: { proxy } })
    return { name: 'travel-platform', config }
  }
  const sandbox = createSandbox({
    hasDemo: true,
    sessions: (running.sandboxSessions ??= new Map()),
    log: (line) => console.log(`[sandbox] ${line}`),
  })
  return {
    name: 'travel-sandbox',
    configureServer: ({ middlewares }) => void middlewares.use(sandbox),
    configurePreviewServer: ({ middlewares }) => void middlewares.use(sandbox),
  }
}
