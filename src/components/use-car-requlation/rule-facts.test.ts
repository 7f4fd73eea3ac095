/*
 * Checks the text of the first fact that `factsOf` draws from a car rule.
 */
import { expect, it } from 'vitest'
import type { CarRule } from '@/api/records/car'
import { factsOf } from './rule-facts'

/**
 * Turns an hour at UTC+8 into an instant: 22 becomes 14:00 UTC, and 6 becomes 22:00 UTC of the day
 * before.
 */
const at = (hour: number, minute = 0) => Date.UTC(2047, 4, 10, hour - 8, minute)

// 36000000 milliseconds are ten hours, counted from 08:00: hence 18:00.
it.each<[CarRule, string | undefined]>([
  [{ availableDateType: 1, availableStartTime: at(22), availableEndTime: at(6) }, '工作日22:00-次日06:00'],
  [{ availableDateType: '0', availableStartTime: at(8), availableEndTime: String(at(8, 30)) }, '08:00-08:30'],
  [{ availableStartTime: `/Date(${at(8)}+0800)/`, availableEndTime: `/Date(${at(8)}+0800)/` }, '08:00-08:00'],
  [{ availableStartTime: 0, availableEndTime: '36000000' }, '08:00-18:00'],
  [{ availableStartTime: at(8) }, undefined],
  [{ allowedCity: '1' }, '不允许'],
  [{ allowedCity: 0 }, '允许'],
  [{ allowedCity: '', dailyUseLimit: '' }, undefined],
])('%j says %s', (rule, value) => {
  expect(factsOf(rule)[0]?.value).toBe(value)
})
