/*
 * Follows whole-number percentages as costs are divided among cost centres, typed by hand or taken
 * over by another payer. Rows made from travellers are fed back in as the earlier state, which
 * shows what survives a new division.
 */
import { expect, test } from 'vitest'
import { type CostShare, costsOf, readShare, split, withPayer, withShare } from './cost-shares'

const traveller = (userId: number, costCenterId: string) => ({
  userId,
  costCenterId,
  userCnName: `甲${userId}`,
})
const byHand = (costCenterId: string, percentage = 0): CostShare => ({ costCenterId, percentage })
const brief = (rows: CostShare[]) =>
  rows.map(({ costCenterId, percentage, userId }) => [costCenterId, percentage, userId])

test('travellers of one cost centre share a row, behind what was added by hand', () => {
  const travellers = [traveller(1, 'a'), traveller(2, 'b'), traveller(3, 'a')]
  const shares = costsOf(travellers, true)
  // The weights are 2 and 1, so the base is floor(100 / 3) = 33. The first row gets 66 and the 1
  // left over.
  expect(brief(shares)).toEqual([
    ['a', 67, '1,3'],
    ['b', 33, '2'],
  ])
  // Only rows without travellers are kept from before. As c still has none, all weigh the same and
  // its 100 is replaced by 34.
  expect(brief(costsOf(travellers, true, [...shares, byHand('c', 100), byHand('b')]))).toEqual([
    ['c', 34, undefined],
    ['b', 33, '2'],
    ['a', 33, '1,3'],
  ])
})

test('costs that aren’t shared go to each traveller’s own cost centre, or to the one chosen instead', () => {
  const before = [{ costCenterId: 'x', percentage: 100, userId: '1' }]
  expect(brief(costsOf([traveller(1, 'a'), traveller(2, 'b')], false, before))).toEqual([
    ['x', 100, '1'],
    ['b', 100, '2'],
  ])
})

test('a typed share leaves the others, or has them share the rest', () => {
  const rows = split(['a', 'b', 'c'].map((id) => byHand(id)))
  const after = (spreadsRest: boolean) =>
    withShare(rows, 1, 40, spreadsRest).map(({ percentage }) => percentage)
  // The rows start at 34, 33, 33. Spreading divides 100 - 40 = 60 between the two others.
  expect([after(false), after(true)]).toEqual([
    [34, 40, 33],
    [30, 40, 30],
  ])
})

// The full-width digit becomes NaN, which passes both comparisons and is caught only by the test
// for integers.
test.each([
  ['', 0, undefined],
  ['60', 60, undefined],
  ['101', 0, '输入的费用分摊比例不能大于100'],
  ['-1', 0, '输入的费用分摊比例不能小于0'],
  ['12.5', 0, '请输入整数'],
  ['３0', 0, '请输入整数'],
])('%s typed as a share', (text, percentage, objection) => {
  expect(readShare(text)).toEqual({ percentage, objection })
})

test('whoever takes over the share of a closed cost centre bears it besides the own one', () => {
  const rows = [
    { costCenterId: 'a', percentage: 30, userId: '1' },
    { costCenterId: 'closed', percentage: 50, userId: '2' },
    { costCenterId: 'b', percentage: 20 },
  ]
  // The sum 30 + 50 lands in the row a already has, so no cost centre stands twice.
  expect(withPayer(rows, 1, { costCenterId: 'a' })).toEqual([
    { costCenterId: 'a', percentage: 80, userId: '1,2' },
    { costCenterId: 'b', percentage: 20 },
  ])
  expect(withPayer(rows, 1, { costCenterId: 'c' })[1]).toMatchObject({ costCenterId: 'c', percentage: 50 })
})
