// `npm test`: every check, on a machine that may be new. Stops at the first that fails.
import { spawnSync } from 'node:child_process'
import { findBrowser, prepareBrowser, preparePackages } from './prepare.mjs'

preparePackages()
prepareBrowser()

const checks = [
  ['format', 'oxfmt', '--check', '.'],
  ['lint', 'oxlint', '--deny-warnings'],
  ['types', 'vue-tsc', '--noEmit'],
  ['build', 'vite', 'build', '--logLevel', 'warn'],
  ['tests', 'vitest', 'run'],
]
for (const [name, ...command] of checks) {
  console.log(`\n— ${name}`)
  const { status } = spawnSync('npx', command, {
    stdio: 'inherit',
    shell: process.platform === 'win32',
    env: { ...process.env, CHROMIUM: findBrowser() },
  })
  if (status !== 0) process.exit(status ?? 1)
}
