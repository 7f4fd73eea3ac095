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

type Kept<Row> = Row & { keptFor?: object }

const readList = <Row>(key: string): Kept<Row>[] => {
  const kept = readStorage<Kept<Row>[]>(key)
  return Array.isArray(kept) ? kept : []
}

/** One list is for all companies of a person, and each choice says for which of them it was made. */
const forCompany = (others: object = {}): object => ({ cid: loginContext().loginOrgId, ...others })
const fits =
  (purpose: object) =>
  ({ keptFor }: { keptFor?: object }): boolean =>
    !keptFor || looseEqual(keptFor, purpose)

/** What this person has chosen lately, the newest first. Where all are kept, each also keeps its place. */
export function recentChoices<Row>(
  name: string,
  idOf: (row: Row) => unknown,
  { keepsAllRecent, recentOf }: { keepsAllRecent?: boolean; recentOf?: object } = {},
): RecentChoices<Row> {
  const key = name + loginContext().userId
  const keptFor = forCompany(recentOf)
  return {
    read: () => readList<Row>(key).filter(fits(keptFor)),
    add(row) {
      const kept = readList<Row>(key)
      const others = kept.filter((other) => !fits(keptFor)(other) || !looseEqual(idOf(other), idOf(row)))
      const added = { ...row, keptFor }
      if (!keepsAllRecent) writeStorage(key, [added, ...others].slice(0, MOST))
      else if (others.length === kept.length) writeStorage(key, [added, ...kept])
    },
  }
}

/** Cost centres are kept under a key of their own, the oldest first, and stay in their places. */
export function recentCostCenters<Row>(idOf: (row: Row) => unknown): RecentChoices<Row> {
  const key = `${loginContext().userId}_costCenterSelect`
  const keptFor = forCompany()
  const read = () => readList<Row>(key).filter(fits(keptFor))
  return {
    read,
    add(row) {
      const isKept = read().some((one) => looseEqual(idOf(one), idOf(row)))
      if (!isKept) writeStorage(key, [...readList<Row>(key), { ...row, keptFor }].slice(-MOST))
    },
    keepsTaps: true,
  }
}
