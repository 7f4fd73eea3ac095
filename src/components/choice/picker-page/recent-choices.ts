import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'

const MOST = 10

/** What this person has chosen lately, the newest first. Where all are kept, each also keeps its place. */
export function recentChoices<Row>(name: string, idOf: (row: Row) => unknown, keepsAll = false) {
  const key = name + loginContext().userId
  const read = (): Row[] => {
    const kept = readStorage<Row[]>(key)
    return Array.isArray(kept) ? kept : []
  }
  return {
    read,
    add(row: Row): void {
      const kept = read()
      const others = kept.filter((other) => !looseEqual(idOf(other), idOf(row)))
      if (!keepsAll) writeStorage(key, [row, ...others].slice(0, MOST))
      else if (others.length === kept.length) writeStorage(key, [row, ...kept])
    },
  }
}
