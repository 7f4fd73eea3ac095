/*
 * Checks which orders are still unfinished at a fixed moment, by pending status or by their end.
 */
import { expect, test } from 'vitest'
import { isUnfinished } from './unfinished'

/**
 * 14:00 on 10 December is also the check-out time, so the hotel that ends today tests the limit
 * itself.
 */
const NOW = new Date(2026, 11, 10, 14, 0)
const today = '2026-12-10'

test.each([
  [{ typeId: 6, endDate: today, takeoffTime: '15:00' }, true],
  [{ typeId: 6, endDate: today, takeoffTime: '13:00' }, false],
  [{ typeId: '0', endDate: '2026-12-01', takeoffTime: '08:00', orderStatus: 50301 }, true],
  [{ typeId: 0, endDate: '2026-12-01', takeoffTime: '08:00', orderStatus: '40000' }, false],
  [{ typeId: 1, endDate: today }, true],
  [{ typeId: 1, endDate: '2026-12-09' }, false],
  [{ typeId: 1, endDate: '2026-12-01', orderStatus: '8' }, true],
  [{ typeId: 7, endDate: '2026-12-11', orderStatus: '3' }, false],
])('%o is still on its way: %s', (order, expected) => {
  expect(isUnfinished({ id: 1, ...order }, NOW)).toBe(expected)
})
