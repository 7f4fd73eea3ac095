import { expect, it } from 'vitest'
import { isNewer } from './update'

it.each([
  ['2.4.10', '2.4.9', true],
  ['2.4.9', '2.4.10', false],
  ['2.4.9', '2.4.9', false],
  ['2.5', '2.4.9', true],
  ['2.4.9.1', '2.4.9', true],
  ['', '2.4.9', false],
])('offers %s over %s: %s', (offered, installed, expected) => {
  expect(isNewer(offered, installed)).toBe(expected)
})
