/*
 * Checks that a call time reads alike with its zeros or its space left out, and that other text
 * comes back unchanged.
 */
import { expect, test, vi } from 'vitest'
import { callTime } from './rides'

vi.mock('@/platform/history', () => ({}))
vi.mock('virtual:pages', () => ({ packages: {} }))

test.each([
  ['2023-03-05 14:30:00', '2023年03月05日\u{A0}14:30'],
  ['2023-03-0514:30:00', '2023年03月05日\u{A0}14:30'],
  ['2023-3-5 9:30:00', '2023年03月05日\u{A0}09:30'],
  ['20230305', '20230305'],
  [undefined, ''],
])('a ride called at %j reads %j', (given, text) => expect(callTime(given)).toBe(text))
