/*
 * Reads a train order through mocked calls and checks the first fact that attributionOf makes of
 * it, once just before a late name arrives and once just after. The order's type decides whether
 * costItemID is shown as typed or looked up as a number.
 */
import { expect, test, vi } from 'vitest'
import { allCalls } from '@/api/all-calls'
import { attributionOf } from './attribution'
import { readTrainOrder } from './train/record'

const answer = (data: unknown) => ({ code: 0, data }) as never
const types = [
  { id: '1', tabType: 'input' },
  { id: '2', tabType: 'select' },
]
const LATE = 1500

// The last two columns are the text at 1499 ms and at 1500 ms; where the second is left out, the
// text must not change.
test.each<[string, object, string | undefined, string?]>([
  ['was typed', { travelTypeId: '1', costItemID: '安全培训' }, '安全培训'],
  ['was chosen', { travelTypeId: '2', costItemID: 'C1' }, '会务费'],
  ['has gone from the list', { travelTypeId: '2', costItemID: 'C9' }, '-'],
  ['can’t be read', { travelTypeId: '2', costItemID: 'refused' }, '加载失败'],
  ['is named late', { travelTypeId: '2', costItemID: 'late' }, '…', '会务费'],
  ['is the application’s', { travelTypeId: '1', costItemID: '安全培训', applyId: 7 }, undefined],
])('an order’s expense item that %s', async (_, order, first, later = first) => {
  vi.useFakeTimers()
  vi.spyOn(allCalls, 'queryOrderDetails').mockResolvedValue(answer({ id: 3, orderType: 'O', ...order }))
  vi.spyOn(allCalls, 'getTravelTypeByApply').mockImplementation((async ({ id }: { id: string }) =>
    answer({ code: 200, data: { rows: types.filter((type) => type.id === id) } })) as never)
  vi.spyOn(allCalls, 'getCostItem').mockImplementation((async ({ costItemID }: { costItemID: string }) => {
    if (costItemID === 'late') await new Promise((resolve) => setTimeout(resolve, LATE))
    if (costItemID === 'refused') throw { status: 0 }
    return answer(costItemID === 'C9' ? {} : { costItemID, costItemName: '会务费' })
  }) as never)
  // Not awaited yet: the reading may wait on timers, which are faked and move only when advanced.
  const reading = readTrainOrder(3)
  await vi.advanceTimersByTimeAsync(LATE - 1)
  const read = await reading
  // Worked out anew at each call, because the same order gives another text once its expense has
  // been answered.
  const text = () => attributionOf(read)[0]?.text
  expect(text()).toBe(first)
  await vi.advanceTimersByTimeAsync(1)
  expect(text()).toBe(later)
  vi.useRealTimers()
})
