/*
 * Runs `usePagedList` against platforms of numbered rows, where a gap or a repeat shows at once.
 * `listOf` logs each question and leaves its answer open, so that a test can lose it or let a
 * later question overtake it. The table of platforms answers without delay and varies how the rows
 * are cut into parts.
 */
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
          // Lets the promise steps behind the answer run before the test looks at the list.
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
  // The first part is still out, so this asks for nothing and `asked[1]` belongs to the next call.
  void list.more()
  await asked[0]!.settle()
  void list.more()
  void list.more()
  await asked[1]!.settle('lost')
  expect([list.rows.length, list.tail]).toEqual([10, 'error'])
  // `next` moves only when a part is taken, so the lost one is asked for again from offset 10.
  void list.more()
  await asked[2]!.settle()
  // Both parts come back by one question: offset 0, size 20.
  void list.refresh()
  expect(list.rows).toHaveLength(20)
  await asked[3]!.settle('lost')
  expect([list.rows.length, list.state, list.tail, !!dialogState.toast]).toEqual([20, 'done', 'idle', true])
  void list.more()
  await asked[4]!.settle()
  // The last part moved `next` to 30, past the total of 25: the list has ended, and no sixth
  // question goes out.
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
  // Rows 0 to 9 are all hidden, yet `next` is 10 of 25, so the list can go on.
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

const fifty = Array.from({ length: 50 }, (_, at) => at)
const from = (offset: number, size: number) => fifty.slice(offset, offset + size)
/**
 * The part is cut first and thinned afterwards, while the total stays 50. Without row 3 the first
 * 15 come as 14, which looks like a platform with parts of 14; the next part then repeats row 14,
 * and the list goes back to offset 15.
 */
const leavesOut =
  (isOut: (row: number) => boolean) =>
  ({ offset, size }: Part) =>
    from(offset, size).filter((row) => !isOut(row))
test.each<[platform: string, rowsOf: (part: Part) => number[]]>([
  ['gives 20 rows at once', ({ offset, size }) => from(offset, Math.min(size, 20))],
  ['gives 8 rows at once', ({ offset, size }) => from(offset, Math.min(size, 8))],
  ['has pages of 8 rows', ({ page, size }) => from((page - 1) * Math.min(size, 8), Math.min(size, 8))],
  ['gives the whole list at once', () => fifty],
  ['leaves out a row that it counts', leavesOut((row) => row === 3)],
  ['leaves out most rows', leavesOut((row) => row % 7 > 0)],
  ['leaves out many in a row', leavesOut((row) => row > 8 && row < 27 && ![15, 16, 17].includes(row))],
])('every row comes once where the platform %s, also after a pull-down', async (_, rowsOf) => {
  // Asks for each row singly to learn which ones this platform ever gives.
  const all = fifty.filter((row) => rowsOf({ offset: row, size: 1, page: row + 1 }).length)
  // With 15 a page, two pages make a refresh of 30: more than the platform of 20 gives at once, so
  // it is read again as two parts.
  const list = usePagedList<number>(async (part) => ({ rows: rowsOf(part), total: 50 }), 15)
  const readOn = async () => {
    while (list.tail !== 'end') await list.more()
  }
  await list.start()
  await readOn()
  expect(list.rows).toEqual(all)
  await list.start()
  await list.refresh()
  await list.more()
  // Each answer puts a new array in place, so this one keeps the rows from before the refresh.
  const shown = list.rows
  await list.refresh()
  expect(list.rows).toEqual(shown)
  await readOn()
  expect(list.rows).toEqual(all)
})

test('what an earlier question brings stays out', async () => {
  const { list, asked } = listOf(15)
  void list.start()
  await asked[0]!.settle()
  void list.more()
  void list.start()
  // This part was asked for before the second start, so it changes nothing.
  await asked[1]!.settle()
  expect([list.rows, list.state]).toEqual([[], 'loading'])
  await asked[2]!.settle()
  expect([list.rows.length, list.tail]).toEqual([10, 'idle'])
})
