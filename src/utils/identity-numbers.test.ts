import { expect, test } from 'vitest'
import { checkID, checkOtherCard } from './identity-numbers'

test.each([
  ['110101199003072009', true],
  ['11010519491231002X', true],
  ['11010519491231002x', true],
  ['11010519491231003X', false],
  ['110101199002302001', false],
  ['110101209901012004', false],
  ['110101900307200', false],
  ['11**************08', false],
  [' 110101199003072009', false],
  ['', false],
])('checkID(%j) is %j', (text, isGood) => {
  expect(checkID(text)).toBe(isGood)
})

test.each([
  ['EA1234567', true],
  ['H12345678(02)', true],
  ['军字第2001988号', true],
  ['EA12', false],
  ['EA1234567 ', false],
  ['EA*****67', false],
  ['<b>12345</b>', false],
])('checkOtherCard(%j) is %j', (text, isGood) => {
  expect(checkOtherCard(text)).toBe(isGood)
})
