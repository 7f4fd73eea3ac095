/*
 * Checks that a module fetched on demand stays silent when its early fetch fails, tells once when
 * a caller's own fetch fails, and still works afterwards.
 */
import { expect, test, vi } from 'vitest'
import { onDemand, setLostLineNotice } from './on-demand'

test('functions that cannot be fetched are told to whoever calls them, and fetched by the next call', async () => {
  const tell = vi.fn()
  setLostLineNotice(tell)
  vi.spyOn(console, 'error').mockReturnValue()
  const load = vi.fn(async () => ({ double: (value: number) => value * 2 }))
  // The early fetch uses up the first rejection, the first `double(2)` the second.
  load.mockRejectedValueOnce(new TypeError('no network')).mockRejectedValueOnce(new TypeError('no network'))

  const { double } = onDemand(load)
  await vi.waitFor(() => expect(load).toHaveBeenCalledOnce())
  expect(tell).not.toHaveBeenCalled()
  await expect(double(2)).rejects.toMatchObject({ reason: 'network' })
  expect(tell).toHaveBeenCalledOnce()
  expect(await double(2)).toBe(4)
})
