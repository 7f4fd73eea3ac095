import { expect, test } from 'vitest'
import { Refused } from '@/api/refusal'
import { wholeList } from './whole-list'

/** `most`: what the platform gives at once, however many are asked for. */
const listOf = (total: number, most = Infinity) => {
  const rows = Array.from({ length: total }, (_, at) => at)
  return ({ offset, size }: { offset: number; size: number }) =>
    Promise.resolve({ total, rows: rows.slice(offset, offset + Math.min(size, most)) })
}

test.each([0, 50, 51, 300])('a list of %i rows is read to its end', async (total) => {
  expect(await wholeList(listOf(total, 100))).toEqual(Array.from({ length: total }, (_, at) => at))
})

test.each([null, {}, { total: 0, rows: null as never }])('%j is an empty list', async (nothing) => {
  expect(await wholeList(async () => nothing)).toEqual([])
})

test('nobody takes a part for the whole', async () => {
  await expect(wholeList(listOf(300, 20))).rejects.toBeInstanceOf(Refused)
})
