// Brings a new machine to the point where the app can run: packages first, and a browser where tests need one.
import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'

const root = join(import.meta.dirname, '..')
const run = (command, args) =>
  execFileSync(command, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' })

export function preparePackages() {
  const installed = join(root, 'node_modules/.package-lock.json')
  const isCurrent =
    existsSync(installed) && statSync(installed).mtimeMs >= statSync(join(root, 'package-lock.json')).mtimeMs
  if (!isCurrent) run('npm', ['ci', '--no-audit', '--no-fund'])
}

/** The first needs half the machine that the others do. */
const BROWSERS = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
]

export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of BROWSERS) if (existsSync(join(folder, name))) return join(folder, name)
  }
  const onMac = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome'
  return existsSync(onMac) ? onMac : undefined
}

/** Without one, Chinese is drawn as boxes of another width, and journeys fail on layouts that no phone has. */
const hasChineseFont = () => Boolean(spawnSync('fc-list', [':lang=zh']).stdout?.length)

export function prepareBrowser() {
  if (spawnSync('apt-get', ['--version']).status === 0 && process.getuid?.() === 0) {
    const missing = [...(findBrowser() ? [] : [BROWSERS[0]]), ...(hasChineseFont() ? [] : ['fonts-noto-cjk'])]
    if (missing.length) {
      run('apt-get', ['update', '-qq'])
      run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing])
    }
  }
  if (!findBrowser())
    throw new Error('The journeys need Chromium: install it, or name it in the variable CHROMIUM.')
}
