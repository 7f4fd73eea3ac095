import { readStorage, writeStorage } from '@/platform/storage'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'

const MOST = 10

export interface RecentChoices<Row> {
  read(): Row[]
  add(row: Row): void
  /** A tap is enough, whether or not it is confirmed. */
  keepsTaps?: boolean
}

const readList = <Row>(key: string): Row[] => {
  const kept = readStorage<Row[]>(key)
  return Array.isArray(kept) ? kept : []
}

/** What this person has chosen lately, the newest first. Where all are kept, each also keeps its place. */
export function recentChoices<Row>(
  name: string,
  idOf: (row: Row) => unknown,
  keepsAll = false,
): RecentChoices<Row> {
  const key = name + loginContext().userId
  const read = () => readList<Row>(key)
  return {
    read,
    add(row) {
      const kept = read()
      const others = kept.filter((other) => !looseEqual(idOf(other), idOf(row)))
      if (!keepsAll) writeStorage(key, [row, ...others].slice(0, MOST))
      else if (others.length === kept.length) writeStorage(key, [row, ...kept])
    },
  }
}

/** Cost centres are kept under a key of their own, the oldest first, and stay in their places. */
export function recentCostCenters<Row>(idOf: (row: Row) => unknown): RecentChoices<Row> {
  const key = `${loginContext().userId}_costCenterSelect`
  const read = () => readList<Row>(key)
  return {
    read,
    add(row) {
      const kept = read()
      const isKept = kept.some((one) => looseEqual(idOf(one), idOf(row)))
      if (!isKept) writeStorage(key, [...kept, row].slice(-MOST))
    },
    keepsTaps: true,
  }
}
