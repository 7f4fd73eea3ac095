import { expect, test } from 'vitest'
import { getLan } from '@/locales'
import { objectionToMerging, sharesOf } from './supplements'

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
