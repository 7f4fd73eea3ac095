/*
 * Checks when periodOf and momentOf reword a date of the platform and when they let the
 * reimbursement system's own wording through.
 */
import { expect, test } from 'vitest'
import { momentOf, periodOf } from './bill-state'

const year = new Date().getFullYear()

test('days show as the reimbursement system words them, unless they are written as ours', () => {
  expect(periodOf(`${year}-12-01`, `${year}-12-03 00:00:00`)).toBe('12月01日 - 12月03日')
  expect(periodOf(`${year}-12-01`)).toBe('12月01日')
  expect(periodOf('12.01', '12.03')).toBe('12.01 - 12.03')
  expect(periodOf('12月1日')).toBe('12月1日')
  expect(periodOf()).toBe('')
  // An empty end falls back to the start, so one day shows once.
  expect(periodOf(`${year}-12-01`, '')).toBe('12月01日')
  expect(momentOf('12-01 08:20')).toBe('12-01 08:20')
  expect(momentOf('2026.12.01 08:20')).toBe('2026.12.01 08:20')
  expect(momentOf(`${year}-12-01 08:20:00`)).toBe('12月01日\u{A0}08:20')
})
