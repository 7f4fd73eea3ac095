import vue from '@vitejs/plugin-vue'
import { runnerImport } from 'vite'
import { defineConfig } from 'vitest/config'
import { fileURLToPath } from 'node:url'
import { chunkGroups } from './build/chunks.ts'
import { framesPlugin } from './build/frames.ts'
import { firstPagePlugin } from './build/first-page.ts'
import { ownPagePlugin } from './build/own-page.ts'
import { pagesPlugin } from './build/pages.ts'
import { rpxPlugin } from './build/rpx.ts'
import { textsPlugin } from './build/texts.ts'
import { vantPlugin } from './build/vant.ts'
import { webPagePlugin } from './build/web-page.ts'
import { sandboxPlugin } from './sandbox/plugin.ts'

const path = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** Some editions have their accounts in the user centre, and so a login of their own. */
async function loginPackage(): Promise<string> {
  const { module } = await runnerImport<typeof import('./env/index.ts')>(path('./env/index.ts'))
  return module.sysConfigTravel.isOpenMicro ? 'package-login-rtq' : 'package-login'
}

/** How sources are read, for the app and for the web page beside it. */
const views = () => [
  vue({
    // No component here or in Vant is written with options: so Vue leaves out what reads them.
    features: { optionsAPI: false },
    // Pictures lie in `public/`, and views name their final address.
    template: { transformAssetUrls: false },
  }),
  textsPlugin(path('./src/locales/zh-CN'), '@/locales/zh-CN'),
  vantPlugin('@/styles/vant.css'),
]
const resolve = { alias: { '@': path('./src'), '@env': path('./env') } }
const css = { postcss: { plugins: [rpxPlugin] } }

export default defineConfig({
  plugins: [
    views(),
    pagesPlugin(path('./src')),
    framesPlugin(),
    webPagePlugin('hybrid/html/smart', () => ({ plugins: views(), resolve, css })),
    ownPagePlugin(path('./src')),
    firstPagePlugin('travel:loginTallowenContext', 'package-main', loginPackage),
    sandboxPlugin(),
  ],
  resolve,
  css,
  build: {
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: {
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: chunkGroups(path('./src')),
        },
      },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        // Parts that arrive on demand take their time on a busy machine.
        test: {
          name: 'rules',
          include: ['{src,sandbox,env,build}/**/*.test.ts'],
          testTimeout: 30_000,
          // The phone is at home; a test that takes it elsewhere says so.
          env: { TZ: 'Asia/Shanghai' },
        },
      },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          globalSetup: 'tests/setup.ts',
          // What they change lies in the browser and on their platforms, so files can share a process, and its browser.
          isolate: false,
          testTimeout: 120_000,
          hookTimeout: 180_000,
          // A page may take longer than the usual second to get there, as everything does on a busy machine.
          expect: { poll: { timeout: 30_000 } },
        },
      },
    ],
  },
})
