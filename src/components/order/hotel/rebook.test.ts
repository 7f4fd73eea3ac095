import { afterEach, beforeEach, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { nextDays } from './rebook'
import { refundedNights } from './shown'
import type { HotelOrder } from './stay'

beforeEach(() => setClock(new Date('2024-03-06T17:59+08:00')))
afterEach(() => setClock())

const stay = (startDate: string, endDate: string, orderStatus = 5): HotelOrder => ({
  id: 1,
  orderStatus,
  startDate,
  endDate,
})

test.each<[string, HotelOrder, string]>([
  ['that ended last week', stay('2024-02-27', '2024-02-28'), '2024-03-06 2024-03-07'],
  ['that ends in three days', stay('2024-03-05', '2024-03-09'), '2024-03-09 2024-03-10'],
  ['cancelled ahead', stay('2024-03-12', '2024-03-15', 14), '2024-03-12 2024-03-15'],
  ['cancelled on its first day', stay('2024-03-06', '2024-03-09', 14), '2024-03-06 2024-03-07'],
  ['cancelled under way', stay('2024-03-04', '2024-03-09', 14), '2024-03-06 2024-03-09'],
])('a stay %s is repeated on %3$s', (_, order, expected) => {
  expect(Object.values(nextDays(order)).join(' ')).toBe(expected)
})

test('a refund says which nights came back', () => {
  const order = { ...stay('2024-05-01', '2024-05-05'), orderType: 'T' as const }
  const nights = (refundDate: string) => refundedNights({ ...order, refundType: 'partRefund', refundDate })
  expect(nights('2024-05-01,2024-05-02,2024-05-04')).toBe('05月01日-05月02日、05月04日 共3晚')
  expect(nights('2024-05-02')).toBe('05月02日 共1晚')
  expect(refundedNights(order)).toBe('05月01日 - 05月05日')
})
