import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { InlineConfig } from 'vite'
import { vantPlugin } from '../../build/vant.ts'
import { copyProject, root } from './copy.ts'
import { measureLogin } from './login.ts'
import { choosePages, measureFirstOpening, measureMemory, measureOpening } from './pages.ts'
import { launch } from './phone.ts'
import { head, row, type Result } from './result.ts'
import { serve } from './serve.ts'
import { measureStart } from './start.ts'
import { measureCalendar, measureLists } from './widgets.ts'

// The sandbox reports there what it would send by SMS.
console.log = () => {}
const print = (line: string): boolean => process.stdout.write(`${line}\n`)

const folder = mkdtempSync(join(tmpdir(), 'travel-bench-'))
const site = (name: string, config: InlineConfig): Promise<string> =>
  serve({ ...config, build: { outDir: join(folder, name) } })

const bare = await site('bare', {
  root: join(root, 'tools/bench/bare'),
  configFile: false,
  plugins: [vantPlugin],
})
const app = await site('app', { root })
const copy = await site('copy', { root: copyProject(join(folder, 'one'), 1) })
const tenfold = await site('tenfold', { root: copyProject(join(folder, 'ten'), 10) })
const browser = await launch()

async function measurePages(): Promise<Result[]> {
  const routes = await choosePages(browser, copy, root)
  return [
    ...(await measureFirstOpening(browser, app)),
    ...(await measureOpening(browser, copy, routes, 'from page to page')),
    ...(await measureOpening(browser, tenfold, routes, 'the same in an app of ten times as many')),
    ...(await measureMemory(copy, routes)),
  ]
}

const measures: Record<string, () => Promise<Result[]>> = {
  start: () => measureStart(browser, bare, app),
  login: () => measureLogin(browser, app),
  pages: measurePages,
  lists: () => measureLists(browser, copy),
  calendar: () => measureCalendar(browser, copy),
}

const chosen = process.argv.slice(2)
print(head)
for (const [name, measure] of Object.entries(measures)) {
  if (chosen.length && !chosen.includes(name)) continue
  for (const result of await measure()) print(row(result))
}
await browser.close()
rmSync(folder, { recursive: true })
process.exit()
