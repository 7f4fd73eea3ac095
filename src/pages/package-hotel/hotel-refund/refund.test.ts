/*
 * Checks which nights of a stay can still be given back at a given hour, and which orders of a
 * batch stay booked after the platform's answer.
 */
import { afterEach, expect, test } from 'vitest'
import type { HotelRefundAnswer } from '@/api/records/hotel-order'
import type { RefundTerms } from '@/components/order/hotel/refund'
import { setClock } from '@/platform/clock'
import { keptOf } from './send'
import { nightsLeft } from './stays'

// Keeps the hour set by one case from reaching the next test.
afterEach(() => setClock())

/**
 * Three nights, those of the 5th, 6th and 7th; the 8th is the day of departure and is never
 * expected.
 */
const stay = { id: 1, startDate: '2024-03-05', endDate: '2024-03-08' }
/**
 * The 5th is already over on the test's day, so of these only the 6th can be left.
 */
const offered = [{ date: '2024-03-05' }, { date: '2024-03-06' }]

// All cases play on 6 March: at 17 that night can still go back, at 18 it can't.
test.each<[string, RefundTerms, number, string[]]>([
  ['every night ahead', { refundType: 'partRefund' }, 17, ['2024-03-06', '2024-03-07']],
  ['none whose evening has come', { refundType: 'onLinePartRefund' }, 18, ['2024-03-07']],
  ['what the platform offers', { refundType: 'partRefund', partialRefundDate: offered }, 17, ['2024-03-06']],
  [
    'its nights as days, the earliest first',
    {
      refundType: 'partRefund',
      partialRefundDate: [{ date: '2024-03-07 00:00:00' }, { date: '2024-03-06 00:00:00' }],
    },
    17,
    ['2024-03-06', '2024-03-07'],
  ],
  ['nothing that was slept', { refundType: 'partRefund', partialRefundDate: offered }, 18, []],
  ['no single night of a whole stay', { refundType: 'totalRefund' }, 17, []],
])('a guest chooses from %s', (_, terms, hour, nights) => {
  // The offset fixes the moment, whatever time zone the machine runs in.
  setClock(new Date(`2024-03-06T${hour}:00+08:00`))
  expect(nightsLeft(stay, terms)).toEqual(nights)
})

// Ids and codes match as text or number: '1' with '200' counts like 1 with 200.
test.each<[string, HotelRefundAnswer[], [number, string][]]>([
  [
    'that the platform has taken',
    [
      { id: '1', code: '200' },
      { id: 2, code: 200 },
    ],
    [],
  ],
  [
    'that it has refused',
    [
      { id: 1, code: 200 },
      { id: 2, code: 500, message: '满房' },
    ],
    [[2, '满房']],
  ],
  ['of which it says nothing', [{ id: 2, code: 200 }], [[1, '']]],
])('stays %s are told from those that stay booked', (_, answers, kept) => {
  // Orders 1 and 2 are sent each time; in the last case only 2 is answered, so 1 is kept with an
  // empty reason.
  const found = keptOf([{ id: 1 }, { id: 2 }], answers)
  expect(found.map(({ order, reason }) => [order.id, reason])).toEqual(kept)
})
