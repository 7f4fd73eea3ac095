import { shallowReactive } from 'vue'
import type { Page } from '@/api/records/common'
import { whenIdle } from '@/platform/idle'
import { failureText, tellFailedRefresh } from '@/utils/tell-failure'

/** Which rows are wanted, in both ways in which the platform counts: by the first row, and by pages from 1. */
export interface Part {
  offset: number
  page: number
  size: number
}

export interface PagedRows<Row> {
  rows: readonly Row[]
  /** Of the first rows; whatever follows has `tail`. */
  state: 'loading' | 'done' | 'error'
  /** What a person is told who finds nothing. */
  reason: string
  tail: 'idle' | 'loading' | 'error' | 'end'
  /** Shows the list anew: for another tab, filter or search. */
  start(): Promise<void>
  /** The same, while the rows of the earlier question stay until the answer is there. */
  restart(): Promise<void>
  /** Reads again what is shown, which stays until the new is there; a failure is told. */
  refresh(): Promise<void>
  more(): Promise<void>
}

interface Given<Row> {
  rows: Row[]
  total: number
  /** Where the next part begins, and how many rows it has. */
  next: number
  step: number
}

/** A busy phone still goes on after so many milliseconds. */
const PATIENCE = 30

/**
 * A list that grows while it is read. Nothing is an empty part: `read` has thrown what was refused. What belongs to an earlier
 * start never gets into the list, and a part that got lost is asked for again, not skipped.
 */
export function usePagedList<Row>(
  fetchPart: (part: Part) => Promise<Page<Row> | null | undefined>,
  pageSize = 10,
  /** Rows that the platform gives, and counts, but that are not for this list. */
  isShown: (row: Row) => boolean = () => true,
): PagedRows<Row> {
  let newest = 0
  /** Where the next part begins: behind all rows that the platform has given, shown or not. */
  let next = 0
  /** Some platforms have pages of their own size. */
  let step = pageSize
  const list: PagedRows<Row> = shallowReactive({
    rows: [],
    state: 'loading',
    reason: '',
    tail: 'idle',
    start,
    restart,
    refresh,
    more,
  })

  /** However many parts have been read, one question brings them again, unless the platform gives fewer rows at once. */
  async function read(offset: number, size: number, part: number): Promise<{ rows: Row[]; total: number }> {
    const { rows = [], total = 0 } = (await fetchPart({ offset, size, page: offset / size + 1 })) ?? {}
    if (size === part || rows.length >= Math.min(size, total)) return { rows, total }
    const parts = Array.from({ length: size / part }, (_, at) => read(offset + at * part, part, part))
    return { rows: (await Promise.all(parts)).flatMap((one) => one.rows), total }
  }

  /** The rows, unless a later question has been asked meanwhile. */
  async function ask(offset: number, size: number, part = size): Promise<Given<Row> | undefined> {
    const question = ++newest
    try {
      const { rows, total } = await read(offset, size, part)
      // People scroll towards it: read and rendered in one go, it would hold up the picture.
      if (offset) await new Promise<void>((resolve) => whenIdle(resolve, PATIENCE))
      if (question !== newest) return undefined
      // A first part tells how many rows the platform gives at once: fewer than it was asked for, or the whole list.
      const isFirst = !offset && size === part && rows.length > 0
      const hasOwnSize = isFirst && rows.length !== Math.min(size, total)
      return hasOwnSize
        ? { rows, total, next: rows.length, step: rows.length }
        : { rows, total, next: offset + size, step: part }
    } catch (failure) {
      if (question === newest) throw failure
      return undefined
    }
  }

  /**
   * A first part is short where the platform gives no more at once, or where it has left out rows that it counts all the same.
   * In the second case some of those behind it are known, or lack, too: the next page begins where it always would.
   */
  async function askNext(): Promise<Given<Row> | undefined> {
    const part = await ask(next, step)
    if (!part || next >= pageSize) return part
    const known = new Set(list.rows.map((row) => JSON.stringify(row)))
    const rows = part.rows.filter((row) => !known.has(JSON.stringify(row)))
    if (rows.length >= Math.min(step, part.total - next)) return part
    return part.total > pageSize ? ask(pageSize, pageSize) : { ...part, rows }
  }

  function start(): Promise<void> {
    Object.assign(list, { rows: [], state: 'loading', tail: 'idle' })
    return restart()
  }

  async function restart(): Promise<void> {
    if (list.state === 'error') return start()
    try {
      take(await ask(0, pageSize))
    } catch (failure) {
      Object.assign(list, { reason: failureText(failure), state: 'error' })
      rethrowFault(failure)
    }
  }

  async function refresh(): Promise<void> {
    if (list.state !== 'done') return start()
    try {
      take(await (next > step ? ask(0, next, step) : ask(0, pageSize)))
    } catch (failure) {
      // A part that was on its way has been given up for this; it can be asked for again.
      if (list.tail === 'loading') list.tail = 'idle'
      tellFailedRefresh(failure)
      rethrowFault(failure)
    }
  }

  async function more(): Promise<void> {
    if (list.state !== 'done' || !['idle', 'error'].includes(list.tail)) return
    list.tail = 'loading'
    try {
      take(await askNext(), list.rows)
    } catch (failure) {
      list.tail = 'error'
      rethrowFault(failure)
    }
  }

  function take(part: Given<Row> | undefined, before: readonly Row[] = []): void {
    if (!part) return
    ;({ next, step } = part)
    const rows = [...before, ...part.rows.filter(isShown)]
    const isEnd = !part.rows.length || next >= part.total
    Object.assign(list, { rows, state: 'done', tail: isEnd ? 'end' : 'idle' })
  }

  return list
}

/** A fault of our own is the error hook's; a lost line shows in the list. */
function rethrowFault(failure: unknown): void {
  if (failure instanceof Error) throw failure
}
