/*
 * Drives `useLoad` with answers that are settled by hand, so that a test picks the order in which
 * they arrive and can look at the state in between.
 */
import { expect, test } from 'vitest'
import { dialogState } from '@/platform/dialogs'
import { useLoad } from './use-load'

/** Answers wait until they are let go. */
function setUp() {
  const asked: { resolve: (data: string) => void; reject: (failure?: unknown) => void }[] = []
  const load = useLoad(() => new Promise<string>((resolve, reject) => asked.push({ resolve, reject })))
  return { load, asked }
}

test('the newest start wins, whichever answer comes first', async () => {
  const { load, asked } = setUp()
  const both = [load.start(), load.start()]
  // The second start has turn 2, the newest; 'old' comes back with turn 1 and is dropped.
  asked[1]!.resolve('new')
  asked[0]!.resolve('old')
  await Promise.all(both)
  expect([load.state, load.data]).toEqual(['done', 'new'])
})

test('a refresh leaves what is shown, and tells of its failure', async () => {
  const { load, asked } = setUp()
  const started = load.start()
  asked[0]!.resolve('first')
  await started
  const refreshed = load.refresh()
  // A refresh after 'done' is quiet: it doesn't go through 'loading'.
  expect(load.state).toBe('done')
  asked[1]!.reject()
  await refreshed
  expect([load.state, load.data, !!dialogState.toast]).toEqual(['done', 'first', true])
})

test.each([
  [undefined, '请检查网络连接后重试'],
  [{ code: 500 }, '网络出了问题，请稍后再试'],
])('a failed start says why: %o', async (failure, reason) => {
  const { load, asked } = setUp()
  const started = load.start()
  // Neither failure is an `Error`: `run` would throw one on, and `await started` would reject.
  asked[0]!.reject(failure)
  await started
  expect([load.state, load.reason]).toEqual(['error', reason])
})
