/*
 * Checks on a faked clock that a late side answer stays out until a full read.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { useBeside } from './use-beside'

afterEach(() => void vi.useRealTimers())

test('what is known late changes no orders that show, also when more join them, until they are read again', async () => {
  vi.useFakeTimers()
  // 1500 ms is longer than the second that orders wait.
  const question = () => new Promise<string>((resolve) => setTimeout(resolve, 1500, 'a further button'))
  const { shown, beside } = useBeside(question)
  const reading = beside(Promise.resolve())
  await vi.advanceTimersByTimeAsync(1500)
  await reading
  // `true` returns before `shown` is touched, although the answer is there by now.
  await beside(Promise.resolve(), true)
  expect(shown.value).toBeUndefined()
  await beside(Promise.resolve())
  expect(shown.value).toBe('a further button')
})
