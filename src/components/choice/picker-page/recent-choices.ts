import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'

const MOST = 10

/** What this person has chosen lately, the newest first. */
export function recentChoices<Row>(name: string, idOf: (row: Row) => unknown) {
  const key = name + loginContext().userId
  const read = (): Row[] => {
    const kept = readStorage<Row[]>(key)
    return Array.isArray(kept) ? kept : []
  }
  return {
    read,
    add(row: Row): void {
      const others = read().filter((other) => !looseEqual(idOf(other), idOf(row)))
      writeStorage(key, [row, ...others].slice(0, MOST))
    },
  }
}
