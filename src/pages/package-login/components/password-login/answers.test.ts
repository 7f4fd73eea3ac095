/*
 * Runs judge over a table of platform answers and compares the text, field and failures of each
 * verdict. A row names just what differs from an echoed password login, so one status can be seen
 * under both calls: 4 leads to the picture code alone, but to the SMS code where one was sent.
 */
import { expect, test } from 'vitest'
import { judge } from './answers'

const both = { isShowPhoneCode: true }

test.each([
  ['nothing to say', {}, {}, undefined],
  ['a refusal', { message: '用户名或密码错误' }, {}, ['用户名或密码错误', 'password', 'one']],
  ['another request than was sent', {}, { isEcho: false }, ['用户名或密码被篡改!', 'password', 'one']],
  ['a locked account', { stauts: '5', message: '已锁定' }, {}, ['已锁定', 'password', undefined]],
  ['a code that is missing', { stauts: '4' }, {}, ['验证码错误!', 'picture-code', 'enough']],
  ['failures elsewhere', { stauts: '6' }, {}, ['密码累计错误1次，需输入验证码!', 'picture-code', 'enough']],
  ['an initial password', { stauts: '3' }, {}, 'initialPassword'],
  ['the same beside an SMS code', { stauts: '-1' }, both, 'initialPassword'],
  ['a wrong SMS code', { stauts: '4' }, both, ['请输入正确的账号、密码及验证码', 'sms-code', undefined]],
])('the platform answers with %s', (_, answer, circumstances, expected) => {
  const verdict = judge(answer, { isEcho: true, isShowPhoneCode: false, vfcodeShow: false, ...circumstances })
  // A person who is in gives undefined and an initial password gives a string, so both are
  // compared as they are.
  const told = typeof verdict === 'object' ? [verdict.text, verdict.field, verdict.failures] : verdict
  expect(told).toEqual(expected)
})
