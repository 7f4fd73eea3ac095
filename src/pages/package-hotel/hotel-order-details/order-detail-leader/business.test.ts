import { expect, test } from 'vitest'
import { decisionOf, type HotelUnderReview } from './business'

const stay = { id: 1, orderType: 'O', totalAmount: 760 } as HotelUnderReview

test.each<[string, Partial<HotelUnderReview>, number]>([
  ['what the room costs by now', { newPriceWithAddPrice: 1200 }, 1200],
  ['what was booked, where nobody offers the room any more', {}, 760],
  ['the fee of a room that was given back', { orderType: 'T', checkRefundFee: 120 }, 120],
  ['no fee at all', { orderType: 'T', checkRefundFee: 0 }, 0],
])('a decision says that it is about %s', (_, order, amount) => {
  expect(decisionOf({ ...stay, ...order })).toEqual({ originalPrice: amount, aprvAmount: amount })
})
