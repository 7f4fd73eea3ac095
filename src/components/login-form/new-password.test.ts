/*
 * Checks which numbers `mobileChecks` accepts, with or without a country prefix, and which
 * objection the others get first.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/components/form/checks'
import { mobileChecks } from './new-password'

test.each([
  ['13800002005', undefined],
  ['+86 138 0000 2005', undefined],
  ['00852-91234567', undefined],
  ['12800002005', '请输入正确的手机号码'],
  ['', '请输入手机号码'],
])('a new password for the account with the number %j: %s', (number, objection) => {
  expect(firstFailure(mobileChecks(number))).toBe(objection)
})
