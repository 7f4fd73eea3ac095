import { toRaw } from 'vue'

const keys = new WeakMap<object, number>()
let last = 0

/**
 * Of a record in a `v-for`. Keyed by its place, a row would hand what is opened or typed in it to its neighbour as soon as
 * one above it goes. Read anew, a record with an `id` is still the same; others are new.
 */
export function recordKey(record: unknown): PropertyKey {
  if (typeof record !== 'object' || !record) return String(record)
  const { id } = record as { id?: unknown }
  if (typeof id === 'number' || (typeof id === 'string' && id)) return id
  const raw = toRaw(record)
  const key = keys.get(raw) ?? ++last
  keys.set(raw, key)
  return `record ${key}`
}
