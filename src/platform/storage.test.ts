/*
 * Takes values through writing, reading, listing and removing with four kinds of `localStorage`,
 * then looks at entries that are foreign or damaged. Where the store fails or is absent, the
 * module's memory has to give the same results.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { readStorage, removeStorage, storageKeys, writeStorage } from './storage'

/** As much of a browser's store as the app uses. */
function browserStore(kept: Record<string, string> = {}) {
  const entries = new Map(Object.entries(kept))
  return {
    get length() {
      return entries.size
    },
    key: (index: number) => [...entries.keys()][index] ?? null,
    getItem: (key: string) => entries.get(key) ?? null,
    setItem: (key: string, text: string) => void entries.set(key, text),
    removeItem: (key: string) => void entries.delete(key),
  }
}

const refuse = (): never => {
  throw new Error('refused')
}

// That memory outlives a test. The keys go first, while `storageKeys` still sees the stubbed
// store.
afterEach(() => {
  storageKeys().forEach(removeStorage)
  vi.unstubAllGlobals()
})

// The full store can still be read; the third throws at the touch of any property, even `length`.
describe.each<[string, () => unknown]>([
  ['a store', browserStore],
  ['a full store', () => ({ ...browserStore(), setItem: refuse })],
  ['a store that refuses everything', () => new Proxy({}, { get: refuse })],
  ['no store', () => undefined],
])('with %s', (_, store) => {
  beforeEach(() => vi.stubGlobal('localStorage', store()))

  // Rows are wrapped because `it.each` spreads them: `[[1, '1']]` hands over the list `[1, '1']`.
  it.each([['text'], ['true'], [true], [false], [0], [null], [[1, '1']], [{ a: { b: 1 } }]])(
    '%j comes back as it was',
    (value) => {
      writeStorage('key', value)
      expect(readStorage('key')).toStrictEqual(value)
      expect(storageKeys()).toEqual(['key'])
      writeStorage('key', undefined)
      expect(readStorage('key')).toBeUndefined()
      expect(storageKeys()).toEqual([])
    },
  )
})

it('what lies beside ours, or is damaged, counts as nothing', () => {
  const foreign = { language: '"en-us"', 'travel:damaged': '{"a":' }
  vi.stubGlobal('localStorage', browserStore(foreign))
  expect(['language', 'damaged'].map((key) => readStorage(key))).toEqual([undefined, undefined])
  // Listing looks at the prefix alone, so a key whose text can't be parsed still appears.
  expect(storageKeys()).toEqual(['damaged'])
})
