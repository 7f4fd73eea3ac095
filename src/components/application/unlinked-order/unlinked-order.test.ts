/*
 * Checks an order's price and the second line of its card, with fees as numbers or strings and
 * with missing or damaged details.
 */
import { expect, test } from 'vitest'
import { amountOf, linesOf } from './unlinked-order'

// A real fee of 0 counts as unknown, so the total of 900 stands.
test.each([
  [{ realFee: 520, servicesFee: 20, totalAmount: 900 }, 500],
  [{ realFee: '100.3', servicesFee: '0.1' }, 100.2],
  [{ realFee: 0, totalAmount: 900 }, 900],
  [{ realFee: '', totalAmount: '900.50' }, 900.5],
])('%o costs %d', (order, amount) => expect(amountOf({ id: 1, ...order })).toBe(amount))

const days = { id: 1, startDate: '2024-05-10', endDate: '2024-05-12' }
const trainWith = (seatNo?: string) => ({
  ...days,
  typeId: 6,
  cabinName: '二等座',
  passengerList: [{ seatNo }],
})
// The hotel's broken `orderData` is read for the third line, and must not spoil the second.
test.each([
  [trainWith('05车厢,12F'), '二等座 05车厢 12F'],
  [trainWith('车厢,'), '二等座'],
  [trainWith(), '二等座'],
  [{ ...days, typeId: 1, roomName: '大床房', orderData: 'broken' }, '大床房'],
  [{ ...days, typeId: 0, cabinName: '经济舱', discount: 6.5 }, '经济舱丨6.5折'],
  [{ ...days, typeId: 0, cabinName: null, discount: null } as never, ''],
])('%o tells what was booked', (order, text) => expect(linesOf(order)[1]).toBe(text))
