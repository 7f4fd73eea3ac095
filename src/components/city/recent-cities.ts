import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { isEmpty } from '@/utils/commonUtil'
import type { City } from './city'
import type { CityList } from './city-lists'

const MOST = 8

/** A city and its airport bear the same name, and so do some towns. Stored routes keep no codes. */
export const idOf = ({ name, parentName, gid }: City): string =>
  [name, parentName, gid].map((part) => part ?? '').join()

const agree = (one?: unknown, other?: unknown): boolean => isEmpty(one) || isEmpty(other) || one === other

/** A choice for one page may be none for another, which offers cities at home only, or those of a province. */
export function offeredBy({ groups, hot }: CityList): (city: City) => boolean {
  const offered = [...hot, ...groups.flatMap(({ subList }) => subList)]
  return ({ name, code, gid }) =>
    offered.some((one) => one.name === name && agree(one.code, code) && agree(one.gid, gid))
}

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
