import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { fileURLToPath } from 'node:url'
import { nameOfChunk } from './build/chunks.ts'
import { firstPagePlugin } from './build/first-page.ts'
import { pagesPlugin } from './build/pages.ts'
import { rpxPlugin } from './build/rpx.ts'
import { vantPlugin } from './build/vant.ts'
import { sandboxPlugin } from './sandbox/plugin.ts'

const path = (name: string) => fileURLToPath(new URL(name, import.meta.url))

export default defineConfig({
  plugins: [
    vue(),
    pagesPlugin(path('./src')),
    vantPlugin,
    firstPagePlugin('travel:loginTallowenContext', 'package-main', 'package-login'),
    sandboxPlugin(),
  ],
  resolve: { alias: { '@': path('./src'), '@env': path('./env') } },
  css: { postcss: { plugins: [rpxPlugin] } },
  build: {
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: {
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: [{ name: nameOfChunk(path('./src')) }],
        },
      },
    },
  },
  test: {
    projects: [
      { extends: true, test: { name: 'rules', include: ['{src,sandbox,env,build}/**/*.test.ts'] } },
      {
        extends: true,
        test: {
          name: 'journeys',
          include: ['tests/**/*.test.ts'],
          globalSetup: 'tests/setup.ts',
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
})
