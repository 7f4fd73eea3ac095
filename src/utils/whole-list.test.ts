/*
 * Reads lists from made-up platforms that cap, shift or miscount their answers, and checks that no
 * list passes for whole unless it is.
 */
import { expect, test } from 'vitest'
import { asGiven, ifWhole, Incomplete, wholeList } from './whole-list'

/** `most`: what the platform gives at once, however many are asked for. */
const listOf = (total: number, most = Infinity) => {
  const rows = Array.from({ length: total }, (_, at) => at)
  return ({ offset, size }: { offset: number; size: number }) =>
    Promise.resolve({ total, rows: rows.slice(offset, offset + Math.min(size, most)) })
}

test.each([
  [0, 100],
  [50, 100],
  [51, 100],
  [300, 100],
  [300, 20],
])('a list of %i rows is read to its end where the platform gives %i at once', async (total, most) => {
  // With 300 rows and 20 at once, the first answer sets the size to 20, and 300 / 20 - 1 = 14 more
  // parts follow, from offset 20 to 280.
  expect(await wholeList(listOf(total, most))).toEqual(Array.from({ length: total }, (_, at) => at))
})

test.each([null, {}, { total: 0, rows: null as never }])('%j is an empty list', async (nothing) => {
  expect(await wholeList(async () => nothing)).toEqual([])
})

test('a list that has grown while it was read lacks its last row', async () => {
  const rows = Array.from({ length: 100 }, (_, at) => ({ at }))
  // From the second part on, a new row stands on top. Offset 50 then gives rows 49 to 98: row 49
  // comes twice, row 99 never.
  const read = async ({ offset, size }: { offset: number; size: number }) => ({
    total: 100,
    rows: (offset ? [{ at: -1 }, ...rows] : rows).slice(offset, offset + size),
  })
  await expect(wholeList(read)).rejects.toEqual(new Incomplete(rows.slice(0, 99)))
})

test('nobody takes a list for whole that counts more rows than it gives', async () => {
  const read = async (part: { offset: number; size: number }) => ({ ...(await listOf(60)(part)), total: 61 })
  const list = wholeList(read)
  const given = Array.from({ length: 60 }, (_, at) => at)
  await expect(list).rejects.toEqual(new Incomplete(given))
  expect(await ifWhole(list)).toBeUndefined()
  expect(await asGiven(list)).toEqual(given)
  // Only `Incomplete` is turned into rows. Any other failure has to reach the caller.
  const lost = wholeList(() => Promise.reject('lost'))
  await expect(asGiven(lost)).rejects.toBe('lost')
})
