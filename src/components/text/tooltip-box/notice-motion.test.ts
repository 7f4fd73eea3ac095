/*
 * Checks how long and how far notices scroll, given their number of characters.
 */
import { expect, it } from 'vitest'
import { noticeMotion } from './notice-motion'

const text = (length: number) => '字'.repeat(length)

// 180 characters take 20 + 180 / 20 = 29 seconds; 44 would take 22.2, so the minimum of 25
// applies.
it.each([
  ['short, with a link', [{ noticeText: text(40), linkText: text(4) }], [25], -440],
  ['long', [{ noticeText: text(180) }], [29], -1800],
  ['two lines', [{ noticeText: text(30) }, { noticeText: text(50) }], [25, 25], -800],
])('%s', (_, notices, seconds, pixels) => {
  expect(noticeMotion(notices)).toEqual(seconds.map((seconds) => ({ seconds, pixels })))
})
