import { afterEach, expect, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { useToggle } from './use-submit'

afterEach(() => setClock())

test('a double tap likes once, though the platform has answered in between', async () => {
  const like = vi.fn(async () => {})
  const toggle = useToggle(like)
  for (const time of [0, 120, 900]) {
    setClock(time)
    toggle()
    await vi.waitFor(() => expect(like).toHaveBeenCalled())
    await Promise.resolve()
  }
  expect(like).toHaveBeenCalledTimes(2)
})
