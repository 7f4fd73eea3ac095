import { expect, test, vi } from 'vitest'
import { getLan } from '@/locales'
import { storeLoginContext } from '@/session'
import { haveChanged, objectionToBill, objectionToMerging, sharesOf } from './supplements'

const waiting = vi.hoisted(() => ({ rows: [] as object[] }))
vi.mock('@/api', () => ({
  default: {
    getAdditionalApplyPage: async () => ({
      code: 0,
      data: { rows: waiting.rows, total: waiting.rows.length },
    }),
  },
}))

const trip = (travelTypeName: string, totalAmount: number, ...advanced: (number | string)[]) => ({
  applyId: 1,
  travelTypeName,
  totalAmount,
  applyUserList: advanced.map((selfPayAmount, userId) => ({ userId, selfPayAmount })),
})

test('what was advanced is told apart to the hundredth', () => {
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

test('a bill is judged by what waits now, and by its own trips only', async () => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  waiting.rows = [5, 5, 0].map((advanced, applyId) => ({ ...trip('培训', 9, advanced), applyId }))
  expect(await objectionToBill([0, 1])).toBeUndefined()
  expect(await objectionToBill([0, 2])).toBe(getLan('subsidy_confirm.selectAdvancePay'))
})

test.each([
  ['as it was seen', [trip('培训', 9)], false],
  ['with a taxi that a colleague has entered', [trip('培训', 59)], true],
  ['gone from the list', [{ ...trip('会议', 59), applyId: 2 }], false],
])('a trip %s', (_, now, hasChanged) => {
  expect(haveChanged([trip('培训', 9)], now)).toBe(hasChanged)
})
