/*
 * Tables of typed numbers run through the three checks; the last table goes through plainNumber
 * first, as input with spaces or wide signs needs it.
 */
import { expect, test } from 'vitest'
import { checkID, checkOtherCard, checkPaper, plainNumber } from './identity-numbers'

// The first number's weighted sum is 168, and 168 % 11 = 3 picks the sign 9. Others fail on 30
// February, a birth in 2099 or the old length of 15.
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

// Ten leading digits without a bracket force the identity card check, so 1101011990 fails while
// the eight digits 11010119 pass as a permit.
test.each([
  ['an identity card', '110101 19900307 2009', true],
  ['a mistyped one', '110101199003072008', false],
  ['a residence permit for 香港', '810000199408230021', true],
  ['a permanent residence permit', 'USA110074122701', true],
  ['a Chinese passport', 'EA 1234567', true],
  ['a foreign one, typed with wide signs', 'Ｃ０１Ｘ００Ｔ４７', true],
  ['a permit for 澳门', 'M12345678', true],
  ['a permit for 台湾', '0123456789(A)', true],
  ['an identity card of 香港, which is no permit', 'H123456(7)', false],
  ['the beginning of a number', '110101', false],
  ['more of it', '1101011990', false],
  ['a permit for 台湾 as it is today', '11010119', true],
  ['a name', 'LILAN', false],
  ['what is hidden', 'EA*****67', false],
])('where one number is asked for, that of %s: %s', (_, typed, isGood) => {
  expect(checkPaper(plainNumber(typed))).toBe(isGood)
})
