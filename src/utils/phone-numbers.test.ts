/*
 * Checks with one table what `plainMobile` sends and what `isMobile` accepts.
 */
import { expect, test } from 'vitest'
import { isMobile, plainMobile } from './phone-numbers'

// "+1 (201) 555" shrinks to +1201555, seven digits where eight are needed, so the typed text
// stays. Without its +86, the landline begins with 10, which no mobile number does.
test.each([
  ['13800002001', '13800002001', true],
  [' 199 0000-2001 ', '19900002001', true],
  ['+86 166 0000 2001', '16600002001', true],
  ['\u202d+852 9123\u20114567\u202c', '+85291234567', true],
  ['00852-91234567', '+85291234567', true],
  ['+1 (201) 555-0123', '+12015550123', true],
  ['+1 (201) 555', '+1 (201) 555', false],
  ['+86 10 8765 4321', '+86 10 8765 4321', false],
  ['12800002001', '12800002001', false],
  ['138000020011', '138000020011', false],
  [' li-lan ', 'li-lan', false],
])('%j goes out as %j', (typed, plain, isGood) => {
  expect([plainMobile(typed), isMobile(typed)]).toEqual([plain, isGood])
})
