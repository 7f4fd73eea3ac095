/*
 * Checks how a stay reads for each kind of room, when a refund counts as partial, when the guest
 * still owes, and where the mark of a shared room comes from.
 */
import { expect, test } from 'vitest'
import { shownStay } from './shown'
import { isOwnPartOpen, partialRefundOf, stayOf, type HotelOrder } from './stay'

const order = (special: Partial<HotelOrder>): HotelOrder => ({
  id: 1,
  hotelRoomType: 0,
  startDate: '2024-03-05',
  endDate: '2024-03-07',
  liveCount: 2,
  ...special,
})

// A missing room type reads as a stay by night, and the text "3" works like a number. An unknown
// type such as 9 gives no stay, so the joined text is empty.
test.each<[Partial<HotelOrder>, string]>([
  [{}, '2024年03月05日 - 03月07日 共2晚'],
  [{ hotelRoomType: undefined }, '2024年03月05日 - 03月07日 共2晚'],
  [{ hotelRoomType: '3' }, '长租房 2024年03月05日 - 03月07日 共2晚'],
  [
    { hotelRoomType: 1, hourRoomStartTime: '14:00', hourRoomEndTime: '18:00' },
    '钟点房 2024年03月05日 14:00-18:00',
  ],
  [{ hotelRoomType: 9 }, ''],
])('a stay %o reads %s', (special, text) => {
  const { tag, dates } = stayOf(order(special)) ?? {}
  expect([tag, dates].filter(Boolean).join(' ')).toBe(text)
})

test('only orders whose nights were given back in part say so, and only open parts are owed', () => {
  expect(partialRefundOf(order({ refundType: 'partRefund', orderStatus: '8' }))).toBe('部分退订中')
  expect(partialRefundOf(order({ refundType: 'totalRefund', orderStatus: '8' }))).toBe('')
  // Status 5 comes as text, 3 as a number; both must match. With a personal amount of 0 nothing is
  // owed, whatever the status.
  const owed = { payStatus: '5', personPayAmount: 100, orderStatus: 3 }
  expect([isOwnPartOpen(order(owed)), isOwnPartOpen(order({ ...owed, personPayAmount: 0 }))]).toEqual([
    true,
    false,
  ])
})

test('whether a room is shared stands in the booking alone', () => {
  expect(shownStay(order({ orderData: '{"isChummage":"1"}' })).isChummage).toBe('1')
})
