import type { Id } from '@/api/records/common'
import { loginContext } from '@/session'
import { StorageHistory } from '@/utils/StorageHistory'

/** From where to where a person has looked for lately: kept for each person, five at most, the newest shown first. */

interface Kind<Place> {
  /** Behind the user's id, the key under which they are kept. */
  key: string
  /** What is kept of a place, by the endings of its names: `from`, `fromCode` and so on. */
  fields: Record<string, keyof Place>
  /** Two ways between the same places are one. */
  id: keyof Place
}

type Kept = { ckey: string } & Record<string, unknown>

const MOST = 5
type End = 'from' | 'to'

export function recentSearches<Place extends object>({ key, fields, id }: Kind<Place>) {
  const name = `${loginContext().userId}${key}`
  const endings = Object.entries(fields)
  const keep = (end: End, place: Place) =>
    endings.map(([ending, field]) => [end + ending, place[field] ?? ''])
  const placeIn = (kept: Kept, end: End): Place =>
    Object.fromEntries(endings.map(([ending, field]) => [field, kept[end + ending]])) as Place
  return {
    read: (): { from: Place; to: Place }[] =>
      StorageHistory.getUsedCacheData<Kept>(name)
        .toReversed()
        .map((kept) => ({ from: placeIn(kept, 'from'), to: placeIn(kept, 'to') })),
    add(from: Place, to: Place): void {
      const ckey = `${(from[id] as Id) ?? ''}${(to[id] as Id) ?? ''}`
      const kept: Kept = { ...Object.fromEntries([...keep('from', from), ...keep('to', to)]), ckey }
      StorageHistory.setUsedCacheData(name, kept, 'ckey', MOST)
    },
    clear: (): void => StorageHistory.removeStorageSync(name),
  }
}
