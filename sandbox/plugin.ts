import { fileURLToPath } from 'node:url'
import { runnerImport, type Connect, type Plugin, type ProxyOptions, type UserConfig } from 'vite'
import { BASES, isAddressed, isForMaps } from './addresses.ts'
import type { createSandbox, SandboxOptions } from './index.ts'

/** Every edit of the sandbox starts it anew. Whoever is trying it out need not log in each time. */
const running = globalThis as { sandboxSessions?: SandboxOptions['sessions'] }

const folder = fileURLToPath(new URL('.', import.meta.url))

/** Vite loads it, as it does the app: so the sandbox finds its areas by their files. */
async function load(): Promise<ReturnType<typeof createSandbox>> {
  const { module } = await runnerImport<typeof import('./index.ts')>(`${folder}index.ts`)
  return module.createSandbox({
    hasDemo: true,
    sessions: (running.sandboxSessions ??= new Map()),
    log: (line) => console.log(`[sandbox] ${line}`),
  })
}

/**
 * Puts a travel platform on the app's own address, where its cookies work: the one that TRAVEL_PLATFORM names, or else
 * the sandbox. The sandbox's maps serve beside both, until a vendor is named.
 */
export function sandboxPlugin(platform = process.env.TRAVEL_PLATFORM): Plugin {
  const isForUs = platform ? isForMaps : isAddressed
  let sandbox: ReturnType<typeof load> | undefined
  /** Most who read the configuration never ask: tests, builds. The first page has it made ready. */
  const serve: Connect.NextHandleFunction = (request, response, next) => {
    const ready = (sandbox ??= load())
    if (isForUs(request)) return void ready.then((answer) => answer(request, response, next), next)
    // Whoever asks it something hears what is wrong with it.
    ready.catch(() => {})
    next()
  }
  return {
    name: 'travel-platform',
    config: () => (platform ? proxyTo(platform) : {}),
    configureServer({ middlewares, watcher }) {
      middlewares.use(serve)
      watcher.on('all', (_, file) => {
        if (file.startsWith(folder)) sandbox = undefined
      })
    },
    configurePreviewServer: ({ middlewares }) => void middlewares.use(serve),
  }
}

function proxyTo(platform: string): UserConfig {
  const target: ProxyOptions = { target: platform, changeOrigin: true, cookieDomainRewrite: '' }
  const proxy = Object.fromEntries(BASES.map((base) => [`^/${base}/`, target]))
  return { server: { proxy }, preview: { proxy } }
}
