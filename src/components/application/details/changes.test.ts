/*
 * Checks how logged changes are put into words: which entry gives the reason, how an item reads,
 * and which items are left out.
 */
import { expect, test } from 'vitest'
import { itemsOf, reasonOf, textOf } from './changes'

const entry = (changeStatus: number, changeAfterVal: string) => ({
  changeStatus,
  changeItemList: [{ changeItemName: '变更原因', changeAfterVal }],
})

test('the reason is that of the change that holds or waits', () => {
  // Rejected and withdrawn entries are passed over; the first that waits or holds wins, so 'c'
  // comes before 'd'.
  expect(reasonOf([entry(2, 'a'), entry(3, 'b'), entry(0, 'c'), entry(1, 'd'), entry(2, 'e')])).toBe('c')
  expect(reasonOf([entry(2, 'a')])).toBe('')
})

const changed = { changeTypeId: 0, changeBeforeVal: '0', changeAfterVal: '1' }
// Type 0 reads as before and after, with a default verb if none is given; other types put their
// own word first.
test.each([
  [{ ...changed, changeItemName: '到达城市' }, '0 变更为 1'],
  [{ ...changed, changeItemName: '到达城市', changeTypeText: '改成' }, '0 改成 1'],
  [{ ...changed, changeItemName: '是否预订机票' }, '否 变更为 是'],
  [{ ...changed, changeItemName: '备注内容' }, '"0" 变更为 "1"'],
  [{ ...changed, changeItemName: '变更原因', changeBeforeVal: '' }, '1'],
  [{ ...changed, changeItemName: '出差日期', changeTypeId: 2, changeTypeText: '延长' }, '延长 0 至 1'],
])('%o', (item, text) => expect(textOf(item)).toBe(text))

test('shared costs are not told one by one', () => {
  const log = { changeItemList: [{ changeItemName: '费用归属部门' }, { changeItemName: '出行人' }] }
  expect([itemsOf(log, true).length, itemsOf(log, false).length]).toEqual([1, 2])
})
