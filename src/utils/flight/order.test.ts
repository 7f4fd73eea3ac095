/*
 * Checks the sums worked out for bookings, changes, refunds and approvers, and the reasons listed
 * for an order. One builder turns each case's few fields into an order, and the expectations
 * compare plain amounts or labels. Statuses and flags come both as numbers and as text, so the
 * code under test has to accept either.
 */
import { expect, test } from 'vitest'
import type { FlightOrder } from '@/api/records/flight-order'
import { reasonsOf } from './order'
import { amountToApprove, bookingCosts, changeCosts, refundCosts } from './order-amounts'

const order = (special: Partial<FlightOrder>): FlightOrder => ({ id: 1, ...special })

// Each row expects the total, the difference, its two parts and the fee. The first part is the
// original price less `addFee`: 1300 - (-250) = 1550. The fee is what the total leaves over: -200
// - (-250) = 50. A total of 0 gives way to `addFee`, and a failed change adds its fee instead: 300
// + 50 = 350.
test.each<[string, Partial<FlightOrder>, number[]]>([
  ['settled', { orderStatus: '50302' }, [500, 300, 1000, 1300, 200]],
  ['in review', { orderStatus: '20000' }, [500, 300, 1000, 1300, 200]],
  ['not added up yet', { orderStatus: 40100, totalAmount: 0 }, [300, 300, 1000, 1300, 0]],
  [
    'not added up yet, for a cheaper seat',
    { orderStatus: 50301, totalAmount: 0, addFee: -200 },
    [-200, -200, 1500, 1300, 0],
  ],
  ['cancelled', { orderStatus: 30000 }, [300, 300, 1000, 1300, 0]],
  ['settled, and given back by now', { orderStatus: 50201 }, [500, 300, 1000, 1300, 200]],
  [
    'for a cheaper seat',
    { orderStatus: 40000, totalAmount: -200, addFee: -250 },
    [-200, -250, 1550, 1300, 50],
  ],
  ['failed, for a fee', { orderStatus: 50303, checkChangeFee: 50 }, [350, 300, 1000, 1300, 50]],
  ['failed, for nothing', { orderStatus: 50303 }, [300, 300, 1000, 1300, 0]],
])('a change that is %s', (_, special, expected) => {
  // `special` is spread last, so a case can override these defaults.
  const { total, lines } = changeCosts(
    order({ totalAmount: 500, addFee: 300, originalPrice: 1300, ...special }),
  )
  // The order of the lines counts here: first the difference, then the fee.
  const [difference, fee] = lines
  const parts = difference!.parts!.map(({ amount }) => amount)
  expect([total, difference!.amount, ...parts, fee!.amount]).toEqual(expected)
})

test('abroad, a ticket comes with its tax and without fees', () => {
  const orderData = { finallyPrice: 1000, fuelPrice: 50, airportPrice: 50 }
  const extInfo = JSON.stringify([{ key: 'tax', value: '120' }])
  // `orderData` travels as JSON text, and `extInfo` is text once more inside it.
  const linesOf = (data: object) =>
    bookingCosts(order({ orderData: JSON.stringify(data) })).lines.map(({ amount }) => amount)
  expect(linesOf(orderData)).toEqual([1000, 50, 50])
  // 1000 + 120 of tax make one line; the two fees of 50 get none.
  expect(linesOf({ ...orderData, extInfo, ifInternational: 1 })).toEqual([1120])
})

// Once settled, the order's own total counts with its sign dropped, though the lines add up to
// 900. In review the lines are summed: 1100 - 200 = 900, or 1100 + 140 - 240 = 1000 for a changed
// ticket.
test.each([
  ['settled', 1, false, 820, [1100, -200]],
  ['in review', 2, '0', 900, [1100, -200]],
  ['in review, of a changed ticket', 2, '1', 1000, [1100, 140, -240]],
])('a refund that is %s', (_, aprvStatus, haveGorder, total, amounts) => {
  // One price is text: it has to be added as a number to give 1100.
  const paid = { finallyPriceO: 1000, fuelPriceO: '50', airportPriceO: 50 }
  const prices = { ...paid, checkRefundFeeT: 200, haveGorder, addFeeG: 100, changeFeeG: 40 }
  const costs = refundCosts(order({ aprvStatus, totalAmount: -820 }), prices)
  expect([costs.total, costs.lines.map(({ amount }) => amount)]).toEqual([total, amounts])
})

// Only an issued change is judged by `checkChangeFee`; a booking ignores it. Otherwise the total
// counts, even when negative, and `addFee` steps in where the total is 0 or absent.
test.each([
  ['a booking', { orderType: 'O', orderStatus: '40000', totalAmount: 860, checkChangeFee: 5 }, 860],
  ['an issued change', { orderType: 'G', orderStatus: '40000', addFee: 0, checkChangeFee: 120 }, 120],
  [
    'an issued change that names no fee',
    { orderType: 'G', orderStatus: '40000', totalAmount: 500, addFee: 300 },
    500,
  ],
  ['a change that waits', { orderType: 'G', orderStatus: 20000, totalAmount: -31, addFee: -80 }, -31],
  ['one that is not added up yet', { orderType: 'G', orderStatus: 20000, totalAmount: 0, addFee: 80 }, 80],
  ['one that names no sum', { orderType: 'G', orderStatus: 20000, addFee: 80.1 }, 80.1],
  ['a change that failed', { orderType: 'G', orderStatus: 40200, totalAmount: 99, addFee: 80 }, 99],
] as const)('an approver decides about %s', (_, special, amount) => {
  expect(amountToApprove(order(special))).toBe(amount)
})

test('a flight between other cities is a reason of its own', () => {
  // The marker is cut out of the typed reason; if nothing else remains, only the city's label is
  // left.
  const reasons = (overproofReason: string) => reasonsOf(order({ overproofReason })).map(({ label }) => label)
  expect(reasons('strictFlightCity')).toEqual(['城市限订'])
  expect(reasons('航班时间合适strictFlightCity')).toEqual(['超标原因', '城市限订'])
  expect(
    reasonsOf(order({ refundReason: '其它', refundRcExplain: '会议取消', changeReason: '改期' })),
  ).toEqual([
    { label: '退票原因', text: '其它：会议取消' },
    { label: '改签原因', text: '改期' },
  ])
})
