/*
 * Reads an order through `readTrainOrder` with the platform calls stubbed, and checks which name
 * its expense item ends up with: the typed text itself, the name looked up for a chosen code, or
 * none.
 */
import { expect, test, vi } from 'vitest'
import { allCalls } from '@/api/all-calls'
import { readTrainOrder } from './record'

const answer = (data: unknown) => ({ code: 0, data }) as never
const types = [
  { id: '1', tabType: 'input' },
  { id: '2', tabType: 'select' },
]

test.each([
  ['was typed', { travelTypeId: '1', costItemID: '安全培训' }, '安全培训'],
  ['was chosen', { travelTypeId: '2', costItemID: 'C1' }, '会务费'],
  ['was chosen, and has gone from the list', { travelTypeId: '2', costItemID: 'C9' }, undefined],
  ['is the application’s', { travelTypeId: '1', costItemID: '安全培训', applyId: 7 }, undefined],
])('an order’s expense item that %s', async (_, order, expected) => {
  // Type O is no refund, so no refund sums are read.
  vi.spyOn(allCalls, 'queryOrderDetails').mockResolvedValue(answer({ id: 3, orderType: 'O', ...order }))
  vi.spyOn(allCalls, 'getTravelTypeByApply').mockImplementation((async ({ id }: { id: string }) =>
    answer({ code: 200, data: { rows: types.filter((type) => type.id === id) } })) as never)
  // C1 is the one code still on the list; C9 gets an empty record and therefore no name.
  vi.spyOn(allCalls, 'getCostItem').mockImplementation((async ({ costItemID }: { costItemID: string }) =>
    answer(costItemID === 'C1' ? { costItemID, costItemName: '会务费' } : {})) as never)
  const { orderCreateDetails } = await readTrainOrder(3)
  expect(orderCreateDetails?.costItemName).toBe(expected)
})
