import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import type { City } from './city'

const MOST = 8

/** A city and its airport bear the same name, and so do some towns. Stored routes keep no codes. */
export const idOf = ({ name, parentName, gid }: City): string =>
  [name, parentName, gid].map((part) => part ?? '').join()

/** What this person has chosen lately. It is kept with the oldest first, and shown with the newest. */
export function recentCities(typeId: number) {
  const { userId } = loginContext()
  const key = `${typeId}-${userId}-cityUsed-national`
  const read = (): City[] => {
    const stored = readStorage<City[]>(key)
    return Array.isArray(stored) ? stored.filter((city) => city?.name) : []
  }
  return {
    read: () => read().toReversed(),
    add(city: City): void {
      const others = read().filter((other) => idOf(other) !== idOf(city))
      writeStorage(key, [...others, city].slice(-MOST))
    },
    clear(): void {
      // Earlier versions kept cities abroad by themselves.
      for (const old of [key, `7-${userId}-nationalCityUsed`]) removeStorage(old)
    },
  }
}
