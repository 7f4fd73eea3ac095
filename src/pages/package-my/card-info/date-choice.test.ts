/*
 * Checks which date the three wheels offer on opening and after a move. Today is fixed for the
 * whole file, because both the range of years and the fallback date hang on it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { chosenDate, moveWheel, openWheels, type DateKind } from './date-choice'

const NEVER = '长期有效'
const [YEAR, MONTH, DAY] = [0, 1, 2]
beforeAll(() => setClock(new Date(2025, 2, 7, 15)))
afterAll(() => setClock())

// Expiry years run from 2025 to 2044, so 2050 is out of reach and today is offered instead.
test.each<[DateKind, string, string]>([
  ['birth', '1990-3-7', '1990-3-7'],
  ['birth', '', '2025-3-7'],
  ['birth', '2031-1-1', '2025-3-7'],
  ['expiry', '2031-6-30', '2031-6-30'],
  ['expiry', '2024-12-31', '2025-3-7'],
  ['expiry', '2050-1-1', '2025-3-7'],
  ['expiry', NEVER, NEVER],
])('%s opened with %j offers %s', (kind, given, offered) => {
  expect(chosenDate(openWheels(kind, given, NEVER))).toBe(offered)
})

// Rows count from 0: month row 1 is February, year row 4 is 2029, and row 20, after the twenty
// years, is the text for never.
test.each<[string, string, [wheel: number, row: number][], string]>([
  ['a day that the month lacks becomes its last one', '2028-1-31', [[MONTH, 1]], '2028-2-29'],
  ['and again in a shorter February', '2028-2-29', [[YEAR, 4]], '2029-2-28'],
  ['what never expires has no day', '2028-1-31', [[YEAR, 20]], NEVER],
  ['a year after that begins in January', NEVER, [[YEAR, 1]], '2026-1-1'],
  ['each wheel moves alone', '2025-12-1', [[DAY, 30]], '2025-12-31'],
])('%s', (_, given, moves, chosen) => {
  const opened = openWheels('expiry', given, NEVER)
  const moved = moves.reduce((wheels, [wheel, row]) => moveWheel(wheels, wheel, row), opened)
  expect(chosenDate(moved)).toBe(chosen)
})
