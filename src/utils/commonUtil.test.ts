/*
 * Holds the shared helpers to worked examples: what counts as empty or equal, how money is written
 * and reckoned, how records are sorted, how numbers and addresses are masked. In the tables a row
 * carries the input, or a finished result, together with what is expected, and the title is filled
 * from the row in that order. The sorting cases build their own records, because the sort changes
 * the list it is given.
 */
import { describe, expect, it, test } from 'vitest'
import { computed, reactive } from 'vue'
import * as commonUtil from './commonUtil'
import { getEncodeMobile } from './masks'
import { amountDisplay, formatNumber, plainAmount, splitDecimal, splitDecimalWithoutPadding } from './money'

// Only the row of blanks parts the two checks, as `isEmpty` trims first. 0 and "0" must stay
// values, or an amount of zero would pass for a missing one.
test.each([
  [undefined, true, true],
  ['', true, true],
  ['null', true, true],
  ['undefined', true, true],
  ['  ', false, true],
  [0, false, false],
  ['0', false, false],
  [[], false, false],
  [{}, false, false],
])('%j: absent %s, empty %s', (value, isAbsent, isEmpty) => {
  expect(commonUtil.isNullOrUndefined(value)).toBe(isAbsent)
  expect(commonUtil.isEmpty(value)).toBe(isEmpty)
})

describe('money as text', () => {
  // Counts of 0 and 21 give two decimals. 1.005 ends as 1.00 because its binary value lies just
  // below; 0.125 is held exactly, so its half goes up.
  it.each([
    [1234567.891, 2, '1,234,567.89'],
    [-1234.5, 2, '-1,234.50'],
    ['1,234.5', 2, '1,234.50'],
    [1234.5, 0, '1,234.50'],
    [999.999, 21, '1,000.00'],
    [0.125, 2, '0.13'],
    [1.005, 2, '1.00'],
    [100000, 3, '100,000.000'],
  ])('fmoney(%j, %i) is %s', (value, count, text) => {
    expect(commonUtil.fmoney(value, count)).toBe(text)
  })

  // The first entry is the whole argument list, so a case can leave arguments out. -0.001 loses
  // its sign unless the third argument is true.
  it.each([
    [[undefined], '0.00'],
    [[NaN], '0.00'],
    [[0, 3], '0.00'],
    [[-0.001], '0.00'],
    [[-0.001, 2, true], '-0.00'],
    [[0.001, 3], '0.001'],
    [['1234.5'], '1,234.50'],
  ] as [Parameters<typeof commonUtil.formatMoney>, string][])('formatMoney(%j) is %s', (values, text) => {
    expect(commonUtil.formatMoney(...values)).toBe(text)
  })

  it.each([
    [0, '0.00'],
    [undefined, '0.00'],
    ['null', '0.00'],
    [999, '999.00'],
    ['12.', '12.00'],
    [100000, '100,000.00'],
    [98765.432, '98,765.432'],
    [-123456, '-123,456.00'],
  ])('amountDisplay(%j) is %s', (value, text) => {
    expect(amountDisplay(value)).toBe(text)
  })

  it.each([
    [12.5, ['12', '50'], ['12', '.5']],
    [12, ['12', '00'], ['12', '']],
    [undefined, ['0', '00'], ['0', '']],
    ['abc', ['0', '00'], ['0', '']],
    [0.1 + 0.2, ['0', '30'], ['0', '.3']],
  ])('splits %j', (amount, padded, short) => {
    // Field names are dropped here, so the order of the result's fields counts: whole part, then
    // decimals.
    expect(Object.values(splitDecimal(amount))).toEqual(padded)
    expect(Object.values(splitDecimalWithoutPadding(amount))).toEqual(short)
  })
})

test('money as number keeps clear of binary noise', () => {
  const { accAdd, accSub, accMul, accDiv, rmoney } = commonUtil
  expect(accAdd(accAdd(33.33, 33.33), '33.34')).toBe(100)
  // Rounding only the sum, 0.008, would give 0.01; each amount has to be rounded beforehand.
  expect(accAdd(0.004, 0.004)).toBe(0)
  expect(accAdd(undefined, accAdd('null', 0.1))).toBe(0.1)
  expect(accSub(0.3, 0.1)).toBe(0.2)
  expect(accMul(1.15, 100)).toBe(115)
  // Quotients are texts with two decimals, unlike the numbers above: a plain + would join them.
  expect([accDiv(1.5, 0.3), accDiv(10, 3), accDiv(85, 10), accDiv(4, 2)]).toEqual([
    '5.00',
    '3.33',
    '8.50',
    '2.00',
  ])
  expect(rmoney('1,234.50')).toBe(1234.5)
  expect(formatNumber(0.1 + 0.2)).toBe(0.3)
})

test.each([
  ['12', true],
  ['12.5', true],
  ['1.', true],
  ['1a2', false],
  ['.5', false],
  ['', false],
])('checkNumber(%j) is %s', (text, isNumber) => {
  expect(commonUtil.checkNumber(text)).toBe(isNumber)
})

// `[]` and `{}` both have no keys, so only the array check tells them apart.
test.each([
  [1, '1', true],
  [{ a: [1, { b: '2' }] }, { a: ['1', { b: 2 }] }, true],
  [new Date(5), new Date(5), true],
  [[], {}, false],
  [{ a: 1 }, { b: 1 }, false],
  [{ a: 1 }, { a: 1, b: 1 }, false],
  [null, {}, false],
])('looseEqual(%j, %j) is %s', (a, b, isEqual) => {
  expect(commonUtil.looseEqual(a, b)).toBe(isEqual)
})

describe('JsonSort', () => {
  const rows = () =>
    [
      { n: 10, t: 'b' },
      { n: 9, t: 'c' },
      { n: 11, t: 'a' },
    ] as { n: number; t: string; none?: string }[]

  // Compared as texts, 9 would come last. No record has `none`, so nothing is sorted and 10, 9, 11
  // is merely reversed.
  it.each([
    ['n', false, [9, 10, 11]],
    ['t', true, [9, 10, 11]],
    ['none', true, [11, 9, 10]],
  ] as const)('by %s, descending %s', (field, isDescending, order) => {
    const list = rows()
    expect(commonUtil.JsonSort(list, field, isDescending)).toBe(list)
    expect(list.map(({ n }) => n)).toEqual(order)
  })

  it('puts records without the value first', () => {
    // The first record needs `n`, since the kind of comparison is read from it; `{}` counts as 0.
    const list = [{ n: 3 }, {}, { n: 1 }, { n: 2 }] as { n: number }[]
    expect(commonUtil.JsonSort(list, 'n').map(({ n }) => n)).toEqual([undefined, 1, 2, 3])
  })

  it('is seen by whoever shows the list', () => {
    const list = reactive(rows())
    const shown = computed(() => list[0]!.n)
    // This first read caches the value. The sort works on the raw list, so without `tellView` the
    // next read would still give 10.
    expect(shown.value).toBe(10)
    commonUtil.JsonSort(list, 'n')
    expect(shown.value).toBe(9)
  })
})

describe('masks', () => {
  const { mobilePhoeDealWith, identityDealWith, mailDealWith } = commonUtil

  it.each([
    [mobilePhoeDealWith('13813812345'), '138******45'],
    [mobilePhoeDealWith(13813812345, 3, 7), '138****2345'],
    [mobilePhoeDealWith('1381381234'), '1381381234'],
    [mobilePhoeDealWith(undefined), ''],
    [identityDealWith('11010519491231002X'), '11**************2X'],
    [identityDealWith('110105194912310'), '110105194912310'],
    [mailDealWith('abcdef@x.cn'), 'ab****@x.cn'],
    [mailDealWith('ab@x.cn'), '**@x.cn'],
    [mailDealWith('abcdef.cn'), 'abcdef.cn'],
    [getEncodeMobile('13812345678'), '138****5678'],
    [getEncodeMobile('+85291234567'), '+852****4567'],
    [getEncodeMobile(138123456789), '138123456789'],
  ])('%s', (masked, text) => {
    expect(masked).toBe(text)
  })
})

test('random values have their form', () => {
  expect(commonUtil.mathRand(8)).toMatch(/^\d{8}$/)
  expect(commonUtil.mathRand(-1)).toBe('')
  expect(commonUtil.uuid()).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
})

// The comma in "46,35" has no three digits behind it and stays; dropping it would make 4635.
test.each([
  ['￥1,046.35', '1046.35'],
  ['４６．３５', '46.35'],
  ['1,046,000 元', '1046000'],
  ['46,35', '46,35'],
  ['-5', '-5'],
])('the amount %s is typed as %s', (typed, plain) => {
  expect(plainAmount(typed)).toBe(plain)
})
