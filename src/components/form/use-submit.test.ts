/*
 * Taps at clock times set by hand, to show which taps reach the work.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { useSingleTap } from './use-submit'

afterEach(() => setClock())

test('a double tap likes once, though the platform has answered in between', async () => {
  const like = vi.fn(async () => {})
  const tap = useSingleTap(like)
  for (const time of [0, 120, 900]) {
    setClock(time)
    tap()
    await vi.waitFor(() => expect(like).toHaveBeenCalled())
    await Promise.resolve()
  }
  // The taps at 0 and 900 count; the one at 120 is dropped.
  expect(like).toHaveBeenCalledTimes(2)
})
