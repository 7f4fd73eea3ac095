/*
 * Lets every read fail and expects `known()` to reject after exactly two reads, the first and one
 * more.
 */
import { expect, test, vi } from 'vitest'
import { askForFiles } from './stored-files'

test('whoever saves while the files are on their way shares the one further question for them', async () => {
  const read = vi.fn(() => Promise.reject(undefined))
  const known = askForFiles(read).known()
  expect(await known.catch(() => 'lost')).toBe('lost')
  expect(read).toHaveBeenCalledTimes(2)
})
