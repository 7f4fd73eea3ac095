/*
 * Checks that a background asker and a caller of `known()` share one retry, so two lost answers
 * take two questions.
 */
import { expect, test, vi } from 'vitest'
import { askTwice } from './ask-twice'

test('whoever decides while something is asked for aside shares the one further question', async () => {
  const question = vi.fn(() => Promise.reject(undefined))
  const known = askTwice(question).known()
  expect(await known.catch(() => 'lost')).toBe('lost')
  expect(question).toHaveBeenCalledTimes(2)
})
