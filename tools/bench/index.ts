import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { vantPlugin } from '../../build/vant.ts'
import { launch, newPhone, repeat, timeToShow } from './phone.ts'
import { serve } from './serve.ts'

const folder = mkdtempSync(join(tmpdir(), 'travel-bench-'))
const root = fileURLToPath(new URL('../..', import.meta.url))
const RUNS = 5

const app = await serve({ root, build: { outDir: join(folder, 'app') } })
const bare = await serve({
  root: join(root, 'tools/bench/bare'),
  configFile: false,
  plugins: [vantPlugin],
  build: { outDir: join(folder, 'bare') },
})
const browser = await launch()

const start = (url: string, selector: string) =>
  repeat(RUNS, async () => {
    const page = await newPhone(browser)
    const time = await timeToShow(page, url, selector)
    await page.context().close()
    return time
  })

const bareStart = await start(bare, '#usable')
const appStart = await start(app, 'input[name=username]')
console.log('bare', bareStart, 'app', appStart, appStart / bareStart)
await browser.close()
process.exit()
