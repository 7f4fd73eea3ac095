import { expect, test, vi } from 'vitest'
import type { Page } from '@/api/records/common'
import { dialogState } from '@/platform/dialogs'
import { usePagedList, type Part } from './use-paged-list'

// A phone with nothing else to do.
vi.stubGlobal('requestIdleCallback', (work: () => void) => work())

/** A platform with so many rows, whose answers wait until they are let go. */
function listOf(total: number, isShown?: (row: number) => boolean) {
  const asked: { part: Part; settle: (answer?: 'lost') => Promise<void> }[] = []
  const list = usePagedList<number>(
    (part) =>
      new Promise<Page<number>>((resolve, reject) => {
        const rows = Array.from({ length: total }, (_, at) => at).slice(part.offset, part.offset + part.size)
        const settle = async (answer?: 'lost') => {
          if (answer) reject()
          else resolve({ rows, total })
          await new Promise((done) => setTimeout(done))
        }
        asked.push({ part, settle })
      }),
    10,
    isShown,
  )
  return { list, asked }
}

test('a list grows part by part, asks again for a lost one, and knows its end', async () => {
  const { list, asked } = listOf(25)
  void list.start()
  void list.more()
  await asked[0]!.settle()
  void list.more()
  void list.more()
  await asked[1]!.settle('lost')
  expect([list.rows.length, list.tail]).toEqual([10, 'error'])
  void list.more()
  await asked[2]!.settle()
  void list.refresh()
  expect(list.rows).toHaveLength(20)
  await asked[3]!.settle('lost')
  expect([list.rows.length, list.state, list.tail, !!dialogState.toast]).toEqual([20, 'done', 'idle', true])
  void list.more()
  await asked[4]!.settle()
  void list.more()
  expect([list.rows.at(-1), list.rows.length, list.tail]).toEqual([24, 25, 'end'])
  expect(asked.map(({ part }) => [part.offset, part.page, part.size])).toEqual([
    [0, 1, 10],
    [10, 2, 10],
    [10, 2, 10],
    [0, 1, 20],
    [20, 3, 10],
  ])
})

test('rows that are not for the list count when the next ones are asked for', async () => {
  const { list, asked } = listOf(25, (row) => row > 10)
  void list.start()
  await asked[0]!.settle()
  expect([list.rows, list.tail]).toEqual([[], 'idle'])
  void list.more()
  await asked[1]!.settle()
  expect(list.rows).toHaveLength(9)
  void list.refresh()
  await asked[2]!.settle()
  expect(list.rows).toHaveLength(9)
  expect(asked.map(({ part }) => [part.offset, part.size])).toEqual([
    [0, 10],
    [10, 10],
    [0, 20],
  ])
})

test('a part that lacks a row leaves the pages after it where they are', async () => {
  const asked: Part[] = []
  const rows = Array.from({ length: 30 }, (_, at) => at).filter((row) => row !== 3)
  const list = usePagedList<number>(async (part) => {
    asked.push(part)
    return { rows: rows.filter((row) => Math.floor(row / 15) === part.page - 1), total: 30 }
  }, 15)
  await list.start()
  await list.more()
  expect([list.rows, list.tail]).toEqual([rows, 'end'])
  expect(asked.map(({ offset, page }) => [offset, page])).toEqual([
    [0, 1],
    [15, 2],
  ])
})

test('what is shown comes again, and the rest after it, where the platform gives only so many rows at once', async () => {
  const rows = Array.from({ length: 50 }, (_, at) => at)
  const list = usePagedList<number>(
    async ({ offset, size }) => ({ rows: rows.slice(offset, offset + Math.min(size, 20)), total: 50 }),
    15,
  )
  await list.start()
  await list.more()
  await list.refresh()
  expect(list.rows).toEqual(rows.slice(0, 30))
  await list.more()
  await list.more()
  expect([list.rows, list.tail]).toEqual([rows, 'end'])
})

test('what an earlier question brings stays out', async () => {
  const { list, asked } = listOf(15)
  void list.start()
  await asked[0]!.settle()
  void list.more()
  void list.start()
  await asked[1]!.settle()
  expect([list.rows, list.state]).toEqual([[], 'loading'])
  await asked[2]!.settle()
  expect([list.rows.length, list.tail]).toEqual([10, 'idle'])
})
