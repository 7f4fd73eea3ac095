/*
 * Checks the choice of the language table, the lookup of dotted keys and the filling of
 * placeholders. The lookups depend on the language keys in storage, which `afterEach` clears so
 * that no test inherits a language.
 */
import { afterEach, describe, expect, it, test } from 'vitest'
import { removeStorage, writeStorage } from '@/platform/storage'
import { format, getLan, type EntryKey } from '.'

const languageKeys = ['kvx_lan', 'kvx_locale', 'language']
afterEach(() => languageKeys.forEach(removeStorage))

describe('getLan', () => {
  // The first key that is not empty decides. Matching is case-sensitive, so 'en-US' falls back to
  // simplified Chinese, and 'en-us' is looked for before 'zh-tw'.
  it.each([
    [{}, '确认'],
    [{ kvx_lan: '', kvx_locale: 'zh-tw' }, '確認'],
    [{ kvx_lan: 'zh-tw', language: 'en-us' }, '確認'],
    [{ kvx_lan: 'en-US' }, '确认'],
    [{ language: 'zh-tw,en-us' }, 'Confirm'],
  ])('with %o stored, reads %s', (stored, text) => {
    Object.entries(stored).forEach(([key, value]) => writeStorage(key, value))
    expect(getLan('common.confirm')).toBe(text)
  })

  // An empty text counts as found. Lists are not entered by index, and inherited names such as
  // `constructor` are not found.
  it.each([
    ['day_of_week', ['周日', '周一', '周二', '周三', '周四', '周五', '周六']],
    ['flight_order_list.orderStatus.20000', ['待支付', '已预订', '审核中']],
    ['province.44', '广东省'],
    ['loading', ''],
    ['iknow', 'none'],
    ['hotel_order_status.4', 'none'],
    ['tips.more', 'none'],
    ['day_of_week.0', 'none'],
    ['common.', 'none'],
    ['', 'none'],
    ['constructor.name', 'none'],
  ])('finds under %j %j', (key, found) => {
    expect(getLan<unknown>(key as EntryKey, 'none')).toEqual(found)
  })

  it('has keys that the compiler knows', () => {
    // @ts-expect-error There is no such text.
    expect(getLan('travel_apply.xyz')).toBeUndefined()
  })

  it('has no other language to fall back to', () => {
    writeStorage('language', 'en-us')
    expect(getLan<unknown>('login', '')).toBe('login')
    expect(getLan('login.loginInfoInvalidMsg')).toBeUndefined()
  })
})

// Filling is a single pass, so a `{1}` that comes in as a value stays as it is.
test.each([
  ['共{0}晚', [3], '共3晚'],
  ['{0}单位，先到{0}单位', ['甲'], '甲单位，先到甲单位'],
  ['{1}在{0}', ['甲', '乙'], '乙在甲'],
  ['{0}{1}', ['{1}', 'y'], '{1}y'],
  ['{name} { name} {} {名}', { name: 1.5 }, '1.5 { name} {} {名}'],
  ['共{0}晚{toString}', [], '共晚'],
  [undefined, ['甲'], ''],
])('format(%j, %j) gives %j', (text, values, filled) => {
  expect(format(text, values)).toBe(filled)
})
