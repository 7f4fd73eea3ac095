/*
 * Pins down what a hotel order's sheet says: its reasons, the hotel's message, and the costs once
 * the counterpart of a refund is known. Labels and totals are compared as people read them, so a
 * changed text breaks these tests too.
 */
import { expect, test } from 'vitest'
import { ask } from '@/utils/asked'
import type { HotelBill } from './read'
import { hotelSheet, noticesOf, reasonsOf } from './sheet'
import type { HotelOrder } from './stay'

// The city marker is cut out of the reason before that row is judged, so alone it leaves just its
// own row. Damaged orderData gives no rows and must not throw.
test.each<[string, Partial<HotelBill>, string]>([
  ['the city alone', { overproofReason: 'strictHotelCity' }, '城市限订'],
  ['the city and a reason', { overproofReason: 'strictHotelCity会议指定' }, '超标原因 城市限订'],
  ['other people', { overproofReason: 'outperson' }, '超标原因'],
  [
    'whatever else was said',
    { orderData: '{"emergencyResaon":"抢修"}', refundReason: '行程变更', comfirmReason: '金额有误' },
    '紧急预订原因 退订原因 订单确认有异议原因',
  ],
  ['damaged data', { orderData: '{' }, ''],
])('reasons of an order: %s', (_, order, expected) => {
  expect(
    reasonsOf({ id: 1, ...order })
      .map(({ label }) => label)
      .join(' '),
  ).toBe(expected)
})

test('a stay with other people is told in words, also beside the mark of another city', () => {
  const [over] = reasonsOf({ id: 1, overproofReason: 'outperson strictHotelCity' })
  expect(over).toEqual({ label: '超标原因', text: '其他人员' })
})

test('that its prices don’t agree is the hotel’s own affair', () => {
  expect(noticesOf({ id: 1, dizMessage: '订单总价不相等:12' })).toEqual([
    '失败原因：酒店正在调价，请稍后再进行',
  ])
})

const booked = { id: 1, totalAmount: 900, liveCount: 3 }
/**
 * Amounts come back negative and are shown by size: -250 becomes 250. Of 3 booked nights 1 is
 * returned, which leaves 2 slept.
 */
const refund = { totalAmount: -250, checkRefundFee: -50, happenedFee: 600, refundDayCount: 1 }

// The roles swap between the rows: first the sheet's order is the refund and the answer the
// booking, then the other way round. Both must lead to the same figures.
test.each<[string, HotelBill, HotelOrder]>([
  ['a refund', { id: 2, orderType: 'T', ...refund }, booked],
  ['a private stay', { ...booked, corpPayType: 1 }, { id: 2, ...refund }],
])('%s tells what came back, what was slept and what the hotel keeps', async (_, order, other) => {
  const sums = ask(async () => other)
  // A sheet built before the answer has no costs, so it is built again after known().
  expect(hotelSheet({ ...order, sums }, {}).costs, 'before the answer').toBeUndefined()
  await sums.known()
  const { costs } = hotelSheet({ ...order, sums }, {})
  expect(costs?.total).toBe(250)
  const text = JSON.stringify(costs)
  expect(text).toContain('订单金额（3）晚')
  expect(text).toContain('住宿费（2）晚')
})
