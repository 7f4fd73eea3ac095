/*
 * Compares the Chinese wording of days, moments and periods with fixed texts, while the current
 * day is held at 24 December 2026.
 */
import { expect, test, vi } from 'vitest'
import * as clock from '@/platform/clock'
import { dayAndTime, dayAndWeekday, dayOrMoment, lengthInDays, periodText, periodWithTimes } from './day-text'

// Each case is a function, so that it runs only once the clock is held. Days of 2026 go without
// their year, and a period's end repeats none that its start has told. Lengths count both ends: 31
// December to 2 January is 3 days.
test.each([
  [() => dayAndWeekday('2026-12-28 08:20:00'), '12月28日 周一'],
  [() => dayAndWeekday('2025-12-28'), '2025年12月28日 周日'],
  [() => dayAndWeekday(null), ''],
  [() => dayAndTime('2026-12-28 08:20:00'), '12月28日\u{A0}08:20'],
  [() => dayAndTime('2025-12-2808:20'), '2025年12月28日\u{A0}08:20'],
  [() => dayAndTime('2026-12-28'), '12月28日'],
  [() => dayAndTime(null), ''],
  [() => dayOrMoment('2026-12-28 00:00:00'), '12月28日'],
  [() => dayOrMoment('2026-12-28 10:00:00'), '12月28日\u{A0}10:00'],
  [() => periodText('2026-12-30', '2026-12-31'), '12月30日 - 12月31日'],
  [() => periodText('2026-12-30', '2027-01-02'), '12月30日 - 2027年01月02日'],
  [() => periodText('2024-05-10', '2024-05-10'), '2024年05月10日'],
  [() => lengthInDays('2026-12-31', '2027-01-02'), '共3天'],
  [() => lengthInDays('2026-12-31', undefined), ''],
  [() => periodText('2024-05-10', '2024-05-12'), '2024年05月10日 - 05月12日'],
  [
    () => periodWithTimes('2026-12-30 09:00', '2026-12-31 24:00'),
    '12月30日\u{A0}09:00 - 12月31日\u{A0}24:00',
  ],
])('days as people read them: %s', (write, text) => {
  // Months count from 0, so 11 is December.
  vi.spyOn(clock, 'now').mockReturnValue(new Date(2026, 11, 24))
  expect(write()).toBe(text)
})
