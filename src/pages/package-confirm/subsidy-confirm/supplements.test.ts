/*
 * Checks how advances are summed, which trips may share a bill, and what stops a bill when the
 * waiting trips have changed. The first two tests call pure functions; the last goes through
 * `readSupplements`, and so needs a stored login and the mocked page of rows.
 */
import { expect, test, vi } from 'vitest'
import { getLan } from '@/locales'
import { storeLoginContext } from '@/session'
import { objectionToBill, objectionToMerging, sharesOf } from './supplements'

/**
 * The mock looks at `rows` when it is called, so each case can put its own list there.
 */
const waiting = vi.hoisted(() => ({ rows: [] as object[] }))
vi.mock('@/api', () => ({
  default: {
    getAdditionalApplyPage: async () => ({
      code: 0,
      data: { rows: waiting.rows, total: waiting.rows.length },
    }),
  },
}))

/**
 * Each further argument is what one traveller advanced, and its position becomes the `userId`.
 */
const trip = (travelTypeName: string, totalAmount: number, ...advanced: (number | string)[]) => ({
  applyId: 1,
  travelTypeName,
  totalAmount,
  applyUserList: advanced.map((selfPayAmount, userId) => ({ userId, selfPayAmount })),
})

test('what was advanced is told apart to the hundredth', () => {
  // 50.05 and '70.5' make 120.55, though one is a text; 300.1 less that leaves 179.55.
  expect(sharesOf(trip('培训', 300.1, 50.05, '70.5'))).toEqual({ advanced: 120.55, others: 179.55 })
  expect(sharesOf({ applyId: 1 })).toEqual({ advanced: 0, others: 0 })
})

test.each([
  [trip('培训', 5, 1), undefined],
  [trip('会议', 5, 1), 'selectSameTravelType'],
  [trip('培训', 5, 0), 'selectAdvancePay'],
] as const)('beside a trip with an advance, %o: %s', (other, objection) => {
  expect(objectionToMerging(trip('培训', 9, 0, 2), other)).toBe(
    objection && getLan(`subsidy_confirm.${objection}`),
  )
})

/**
 * Trips 0 and 1 have an advance of 5 each, trip 2 has none; the position serves as `applyId`, so
 * `chosen` can name trips by it.
 */
const seen = [5, 5, 0].map((advanced, applyId) => ({ ...trip('培训', 9, advanced), applyId }))
test.each<[string, number[], object[], 'selectAdvancePay' | 'sumHasChanged' | undefined]>([
  ['as they were seen', [0, 1], seen, undefined],
  ['unlike each other', [0, 2], seen, 'selectAdvancePay'],
  [
    'with a taxi that a colleague has entered',
    [1],
    [seen[0]!, { ...seen[1], totalAmount: 59 }],
    'sumHasChanged',
  ],
  ['beside another one that has changed', [0], [seen[0]!, { ...seen[1], totalAmount: 59 }], undefined],
])('trips that wait %s', async (_, chosen, now, objection) => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  waiting.rows = now
  expect(await objectionToBill(chosen.map((at) => seen[at]!))).toBe(
    objection && getLan(`subsidy_confirm.${objection}`),
  )
})
