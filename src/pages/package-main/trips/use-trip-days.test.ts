/*
 * Checks how periodOf settles the first and last day of a trip from its own dates, the day it is
 * listed under, or its duration.
 */
import { expect, test } from 'vitest'
import type { TripOrder } from '@/api/records/trip'
import { periodOf } from './use-trip-days'

const day = '2026-05-10'
// A start at 21:30 plus 11小时5分 ends at 08:35 the next day; plus 1天14小时, at 11:30 two days later.
// Without a start time no end is worked out, so it stays undefined.
test.each<[string, Partial<TripOrder>, string, string | undefined]>([
  ['a ride', { startTime: '08:00', timeDesc: '5小时38分' }, day, day],
  ['a ride through the night', { startTime: '21:30', timeDesc: '11小时5分' }, day, '2026-05-11'],
  ['a ride of two nights', { startTime: '21:30', timeDesc: '1天14小时' }, day, '2026-05-12'],
  ['one that takes nobody knows how long', { startTime: '08:00' }, day, day],
  ['a flight with its landing', { startTime: '23:00', endDate: '2026-05-11 00:00:00' }, day, '2026-05-11'],
  ['a stay under way', { startDate: '2026-05-08', endDate: '2026-05-12' }, '2026-05-08', '2026-05-12'],
  ['a stay without its end', {}, day, undefined],
])('%s has its days', (_, trip, startDate, endDate) => {
  expect(periodOf(trip as TripOrder, day)).toEqual({ startDate, endDate })
})
