import { loginContext } from '@/session'
import { StorageHistory } from '@/utils/StorageHistory'
import { writeStorage } from '@/platform/storage'

/** From where to where a person has looked for lately: kept for each person, five at most, the newest shown first. */

interface Kind<Place> {
  /** Behind the user's id, the key under which they are kept. */
  key: string
  /** What is kept of a place, by the endings of its names: `from`, `fromCode` and so on. */
  fields: Record<string, keyof Place>
}

type Kept = Record<string, unknown>

const MOST = 5
type End = 'from' | 'to'

export type RecentSearches<Place extends { city?: string }> = ReturnType<typeof recentSearches<Place>>

export function recentSearches<Place extends { city?: string }>({ key, fields }: Kind<Place>) {
  const name = `${loginContext().userId}${key}`
  const endings = Object.entries(fields)
  const keep = (end: End, place: Place) =>
    endings.map(([ending, field]) => [end + ending, place[field] ?? ''])
  const placeIn = (kept: Kept, end: End): Place =>
    Object.fromEntries(endings.map(([ending, field]) => [field, kept[end + ending]])) as Place
  const wayIn = (kept: Kept) => ({ from: placeIn(kept, 'from'), to: placeIn(kept, 'to') })
  /** A place may come with several codes, or with none: people know it by its name. */
  const nameOf = ({ from, to }: { from: Place; to: Place }): string => `${from.city}-${to.city}`

  const read = (): { from: Place; to: Place }[] => {
    const ways = StorageHistory.getUsedCacheData<Kept>(name).map(wayIn)
    return [...new Map(ways.map((way) => [nameOf(way), way])).values()].toReversed()
  }
  return {
    read,
    /** One that stands there already keeps its place. */
    add(from: Place, to: Place): void {
      const ways = read().toReversed()
      if (ways.some((way) => nameOf(way) === nameOf({ from, to }))) return
      const kept = [...ways, { from, to }]
        .slice(-MOST)
        .map((way) => Object.fromEntries([...keep('from', way.from), ...keep('to', way.to)]))
      writeStorage(name, kept)
    },
    clear: (): void => StorageHistory.removeStorageSync(name),
  }
}
