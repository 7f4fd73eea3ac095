/*
 * Checks which words, colour and tag a status code ends up with, and when approval or payment is
 * shown in place of the order's own status. The badges are built in the table and squeezed into
 * one line each by `brief`, so a row reads as text, colour, tag and liveness. The filter for
 * snapshots is tried separately, on orders of several types.
 */
import { describe, expect, it } from 'vitest'
import {
  converCarOrderStatus,
  converyFlightOrderStatus,
  converyHoteltOrderStatus,
  converyOrderAprvStatus,
  converyTraintOrderStatus,
  converyTravelApplyOrderStatus,
  filterSnapshotStatus,
  type StatusBadge,
} from './status-badges'

/**
 * 'color-state-c2' is cut to 'c2' and empty parts drop out, so a code without text or look gives
 * ''.
 */
const brief = ({ text, className, bgClassName, labelClass, isCheckStatus }: StatusBadge) => {
  expect(bgClassName).toBe(className && `bg-${className}`)
  return [text, className.slice(-2), labelClass, isCheckStatus && 'live'].filter(Boolean).join(' ')
}

// Hotels take the approval second and the payment third, flights the payment type second and the
// approval third. Flight 40000 with approval 2 shows the review only if the last argument is 0 or
// ''; left out, the order's own status stays.
it.each([
  ['flight, unpaid', converyFlightOrderStatus('20000', 1, 2, 2), '待支付 c2 tbc01 live'],
  ['flight, in review', converyFlightOrderStatus('20000', 0, 2), '审核中 c2 tbc01 live'],
  [
    'flight, in review for a private trip',
    converyFlightOrderStatus('20000', 0, 2, 1),
    '已预订 c2 tbc01 live',
  ],
  ['flight, booked', converyFlightOrderStatus('20000'), '已预订 c1 tbc01 live'],
  ['flight, approval first', converyFlightOrderStatus('40000', 0, 2, 0), '审核中 c2 tbc01'],
  ['flight, approved', converyFlightOrderStatus('40000', 0, 1, 0), '已出票 c1 live'],
  ['flight, approval of nobody in particular', converyFlightOrderStatus('40000', 0, 2), '已出票 c1 live'],
  ['flight, text alone', converyFlightOrderStatus('90001G'), '改签处理中'],
  ['hotel, payment first', converyHoteltOrderStatus('5', 2, '0'), '待支付 c2'],
  ['hotel, then approval', converyHoteltOrderStatus('5', 3, '1'), '已驳回 c3 tbc03'],
  ['hotel, private trip', converyHoteltOrderStatus('5', 3, '1', 1), '已确认 c1 live'],
  ['train', converyTraintOrderStatus('17'), '改签取消成功 c5'],
  ['train, number for text', converyTraintOrderStatus(1), '已出票 c1 live'],
  ['car', converCarOrderStatus('701'), '已预订 c1'],
  ['application, text for number', converyTravelApplyOrderStatus('5'), '草稿 c4'],
  ['unknown code', converyOrderAprvStatus(77), ''],
])('%s', (_, badge, expected) => {
  expect(brief(badge)).toBe(expected)
})

describe('a snapshot', () => {
  // Types and codes come as text or number and must match either way. A 3 means failed for trains
  // only, so the last order stays.
  const orders = [
    { type: '10003', orderStatus: '40200' },
    { type: 10003, orderStatus: 40000 },
    { type: '10006', orderStatus: '705' },
    { type: '10001', orderStatus: '3' },
  ]
  it('leaves out cancelled and failed orders', () => {
    expect(filterSnapshotStatus(orders, true)).toEqual([orders[1], orders[3]])
    // `toBe` holds it to the same array, not a copy.
    expect(filterSnapshotStatus(orders)).toBe(orders)
  })
})
