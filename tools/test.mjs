// `npm test`: every check, on a machine that may be new. Stops at the first that fails.
// `npm test -- apply`: only the tests in files with this in their path.
import { spawnSync } from 'node:child_process'
import { findBrowser, prepareBrowser, preparePackages } from './prepare.mjs'

preparePackages()
prepareBrowser()

const names = process.argv.slice(2)
const checks = [
  ['format', 'npx', 'oxfmt', '--check', '.'],
  ['lint', 'npx', 'oxlint', '--deny-warnings'],
  ['types', 'npx', 'vue-tsc', '--noEmit'],
  ['build', 'npx', 'vite', 'build', '--logLevel', 'warn'],
  ['tests', ...(process.env.CI ? ['node', 'tools/test-ci.mjs'] : ['npx', 'vitest', 'run']), ...names],
]
for (const [name, program, ...options] of names.length ? checks.slice(-1) : checks) {
  console.log(`\n— ${name}`)
  const { status } = spawnSync(program, options, {
    stdio: 'inherit',
    shell: process.platform === 'win32',
    env: { ...process.env, CHROMIUM: findBrowser() },
  })
  if (status !== 0) process.exit(status ?? 1)
}
