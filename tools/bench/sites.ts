import { cpSync, mkdtempSync, readdirSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { InlineConfig } from 'vite'
import { vantPlugin } from '../../build/vant.ts'
import { serve } from './serve.ts'

export const root = fileURLToPath(new URL('../..', import.meta.url))
/** Everything that the bench builds lies here, and goes when it ends. */
export const workshop = mkdtempSync(join(tmpdir(), 'travel-bench-'))

const site = (name: string, config: () => InlineConfig): (() => Promise<string>) => {
  let address: Promise<string> | undefined
  return () => (address ??= serve({ ...config(), build: { outDir: join(workshop, name) } }))
}

/** What is measured: each site is built when a measure first asks for its address. */
export const sites = {
  /** What the app's start is compared with: Vue and one widget. */
  bare: site('bare', () => ({
    root: join(root, 'tools/bench/bare'),
    configFile: false,
    plugins: [vantPlugin()],
  })),
  app: site('app', () => ({ root })),
  /** The app, and the bench's own pages in it. */
  appWithPages: site('app-with-pages', () => ({ root: copyProject('one', 1) })),
  /** The same with ten times as many pages. */
  tenfold: site('tenfold', () => ({ root: copyProject('ten', 10) })),
}

const LEFT_OUT = ['node_modules', 'dist', 'tools', '.git'].map((name) => join(root, name))

/** A copy of the project with the bench's own pages in it, and each sub-package so many times. */
function copyProject(name: string, times: number): string {
  const folder = join(workshop, name)
  cpSync(root, folder, { recursive: true, filter: (path) => !LEFT_OUT.includes(path) })
  symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'))
  const pages = join(folder, 'src/pages')
  cpSync(join(root, 'tools/bench/pages'), join(pages, 'package-bench'), { recursive: true })
  for (const name of readdirSync(pages)) {
    for (let copy = 2; copy <= times; copy++) {
      cpSync(join(pages, name), join(pages, `${name}-${copy}`), { recursive: true })
    }
  }
  return folder
}
