// `npm test`: every check, on a machine that may be new. Stops at the first that fails.
// `npm test -- apply`: only the tests in files with this in their path.
import { spawnSync } from 'node:child_process'
import { findBrowser, prepareBrowser, preparePackages } from './prepare.mjs'

preparePackages()
prepareBrowser()

const names = process.argv.slice(2)
const checks = [
  ['format', 'oxfmt', '--check', '.'],
  ['lint', 'oxlint', '--deny-warnings'],
  ['types', 'vue-tsc', '--noEmit'],
  ['build', 'vite', 'build', '--logLevel', 'warn'],
  ['tests', 'vitest', 'run', ...names],
]
for (const [name, ...command] of names.length ? checks.slice(-1) : checks) {
  console.log(`\n— ${name}`)
  const { status } = spawnSync('npx', command, {
    stdio: 'inherit',
    shell: process.platform === 'win32',
    env: { ...process.env, CHROMIUM: findBrowser() },
  })
  if (status !== 0) process.exit(status ?? 1)
}
