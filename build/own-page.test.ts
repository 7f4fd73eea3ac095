/*
 * Rewrites small async functions with `keepPages`, runs each for two pages at once, and checks
 * that code after a wait still sees the page it began with. The sources are strings because the
 * rewriting works on text; the real `keepPage` and `runAs` carry the page.
 */
import { expect, it } from 'vitest'
import { currentPage, keepPage, runAs } from '../src/platform/page-at-work'
import type { Page } from '../src/platform/navigation'
import { keepPages } from './own-page'

const [first, second] = [{ id: 1 }, { id: 2 }] as Page[]
const here = () => currentPage()?.id
/**
 * Settles from a timer, so the other page's run gets its turn before this one goes on.
 */
const wait = <T>(value?: T, isLost = false): Promise<T> =>
  new Promise((resolve, reject) => setTimeout(() => (isLost ? reject(value) : resolve(value as T))))
const tell = () => Promise.resolve().then(here)

/** Each answers the pages at work, step by step. */
it.each<[string, string]>([
  ['after a wait', 'async () => { const seen = [here()]; await wait(); seen.push(here()); return seen }'],
  ['in an expression', 'async () => [here(), await wait(), here()].filter(Boolean)'],
  ['without a block', 'async () => await inner()'],
  ['after a failure', 'async () => { try { await wait(0, true) } catch { return [here(), here()] } }'],
  [
    'at the end of a failure',
    'async () => { try { await wait(0, true) } finally { return [here(), here()] } }',
  ],
  [
    'after an error without a wait',
    'async () => { await wait(); try { throw 1 } catch { await wait(); return [here(), here()] } }',
  ],
  ['in a method', 'async () => new (class { async m() { await (wait()); return [here(), here()] } })().m()'],
  [
    'one wait in another',
    'async () => { const at = await wait(await (async () => { await wait(); return here() })()); return [at, here()] }',
  ],
])('the page stays: %s', async (_, source) => {
  const inner = async () => [here(), here()]
  // The rewritten text calls `$keepPage` by name, so it comes in as a parameter, like the helpers.
  const run = new Function('$keepPage', 'here', 'wait', 'inner', `return ${keepPages(source)}`)(
    keepPage,
    here,
    wait,
    inner,
  )
  const both = Promise.all([first, second].map((page) => runAs(page, run)))
  // Both runs are still waiting here, yet neither may leave its page to the code that started
  // them.
  expect(here()).toBeUndefined()
  expect(await both).toEqual([
    [1, 1],
    [2, 2],
  ])
  // Nothing stays behind for whoever comes next.
  expect([here(), await tell()]).toEqual([undefined, undefined])
})
