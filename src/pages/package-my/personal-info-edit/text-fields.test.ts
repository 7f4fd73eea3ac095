/*
 * Checks the message for each kind of typed text, where an empty one means that it may be sent.
 */
import { expect, test } from 'vitest'
import { problemOf, type TextType } from './text-fields'

// Numbers still masked with asterisks are refused, so a masked value can't be stored as the real
// one.
test.each<[TextType, string, string]>([
  ['email', '', '邮箱不可为空'],
  ['email', 'old', '邮箱未做修改'],
  ['email', 'li_lan-2@mail-1.example.com.cn', ''],
  ['email', 'li.lan@example.com', ''],
  ['email', 'lilan@example', '邮箱格式不正确'],
  ['phone', '', '手机号码不能为空'],
  ['phone', 'old', '手机号未做修改'],
  ['phone', '17400000000', ''],
  ['phone', '+85291234567', ''],
  ['phone', '138000000001', '手机号码格式错误'],
  ['phone', '138******01', '手机号码格式错误'],
  ['idNumber', '', '身份证号码不能为空'],
  ['idNumber', 'old', '身份证号未做修改'],
  ['idNumber', 'H12345678', ''],
  ['idNumber', '11**************09', '身份证号码格式错误'],
])('%s %j: %s', (type, typed, problem) => {
  expect(problemOf(type, typed, 'old')).toBe(problem)
})
