// `npm test`: every check, on a machine that may be new.
// `npm test -- apply`: only the tests in files with this in their path.
import { spawn } from 'node:child_process'
import { findBrowser, prepareBrowser, preparePackages } from './prepare.mjs'

preparePackages()
prepareBrowser()

function run(program, options, stdio) {
  const child = spawn(program, options, {
    stdio: ['inherit', stdio, stdio],
    shell: process.platform === 'win32',
    env: { ...process.env, CHROMIUM: findBrowser() },
  })
  const said = []
  for (const stream of [child.stdout, child.stderr]) stream?.on('data', (part) => said.push(part))
  return new Promise((resolve, reject) => {
    child.on('error', reject)
    child.on('close', (status) => resolve({ isFine: status === 0, said: Buffer.concat(said).toString() }))
  })
}

async function passes(name, program, ...options) {
  console.log(`\n— ${name}`)
  return (await run(program, options, 'inherit')).isFine
}

const names = process.argv.slice(2)
const tests = () =>
  passes('tests', ...(process.env.CI ? ['node', 'tools/test-ci.mjs'] : ['npx', 'vitest', 'run']), ...names)

async function passesAll() {
  const isTidy =
    (await passes('format', 'npx', 'oxfmt', '--check', '.')) &&
    (await passes('lint', 'npx', 'oxlint', '--deny-warnings'))
  if (!isTidy) return false
  // The compiler keeps one core busy for long: meanwhile the others build the app and test it.
  const types = run('npx', ['vue-tsc', '--noEmit'], 'pipe')
  const isTested = await tests()
  const { isFine, said } = await types
  console.log(`\n— types\n${said}`)
  return isTested && isFine
}

process.exitCode = (await (names.length ? tests() : passesAll())) ? 0 : 1
