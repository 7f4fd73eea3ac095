import { expect, test } from 'vitest'
import { inTipOrder } from './tip-order'

const tips = (...counts: number[]) => counts.map((browseCount, id) => ({ id, browseCount }))
const countsOf = (rows: { browseCount?: number }[]) => rows.map(({ browseCount }) => browseCount)

test('the first tip of each part stays first, the others follow by how often they are read', () => {
  expect(countsOf(inTipOrder(tips(5, 9, 0, 7), 30))).toEqual([5, 9, 7, 0])
  // Read again in one go, the list keeps the order in which it has grown.
  expect(countsOf(inTipOrder(tips(1, 2, 3, 4, 5, 6), 3))).toEqual([1, 3, 2, 4, 6, 5])
})
