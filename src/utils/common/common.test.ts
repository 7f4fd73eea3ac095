/*
 * Checks the helpers that pages take from this folder's index, and two modules imported directly,
 * by calling them with fixed input and comparing what comes back. Navigation is replaced by stubs,
 * so a test on opening pages reads the address handed to `navigateTo` instead of seeing a page.
 * Time has two sources here: fake timers drive delays, while `setClock` sets the moment that the
 * code reads as now. Both, like the spies, are shared by all tests and are put back after each
 * one. Several expectations are Chinese sentences, so they hold only while the texts are loaded in
 * that language.
 */
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { getLan, textFor } from '@/locales'
import { setClock } from '@/platform/clock'
import { registerPlugin } from '@/platform/device'
import { pageNav, topPage } from '@/platform/navigation'
import { resolve } from '@/platform/routes'
import * as common from '.'
import { removeNoCreditPassengers } from './passenger-credit'
import { followNotifications } from './push-alias'

// Vitest lifts this call above the imports, so the modules under test receive the stubs too.
// `topPage` answers undefined until a test gives it a page.
vi.mock('@/platform/navigation', () => ({
  pageNav: { navigateTo: vi.fn(), redirectTo: vi.fn() },
  topPage: vi.fn(),
}))
const navigateTo = vi.mocked(pageNav.navigateTo)

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  // Tests read `lastCall` and count calls, so a call left over from an earlier test would falsify
  // them.
  navigateTo.mockClear()
  setClock()
})

describe('codes', () => {
  // The 31st is the hard case, since adding months to it can run over into the next one. The code
  // asks for day 0 of month 7 + 6 = 13, which is the day before 1 February 2025. Spreading the
  // object reads both getters while the clock is set.
  it('the default calendar runs to the end of the fifth month after this one', () => {
    setClock(new Date(2024, 7, 31))
    expect({ ...common.defaultCalendar }).toEqual({ startDate: '2024-8-31', endDate: '2025-1-31' })
  })

  // Codes are matched without conversion, so the text "0" finds nothing although the number 0 is a
  // flight. A car (7) has no bill type but is an order type of its own; 14 is in neither
  // selection.
  it('order types and bill types', () => {
    const bills = [0, 1, 6, 2, 7, '0'].map(common.billTypeIdConvertToOrderTypeId)
    expect(bills).toEqual(['10003', '10002', '10004', '10007', -1, -1])
    expect([0, 7, 14, '0'].map(common.orderTypeIdConvertToBillTypeId)).toEqual([0, 7, -1, -1])
  })
})

describe('parameters in a route', () => {
  it('have a fixed form', () => {
    // `%25` is itself an encoded percent sign, so the value is encoded twice. One decoding on the
    // way still leaves text that is fit for a query.
    expect(common.urlTranParams({ id: '1' })).toBe('quorzantMinixStreyJpZCI6IjEifQ%253D%253DtravelMinixStr')
    expect(common.urlTranParams('')).toBe('')
  })

  it.each([[{ id: '1' }], [{ name: '张三 & 李四?', list: [1, null], more: '~~~ÿÿÿ' }]])(
    'bring %j back',
    (value) => {
      const text = common.urlTranParams(value)
      expect(common.urlReceiveParams(text)).toEqual(value)
      // The page stack has decoded the query once.
      expect(common.urlReceiveParams(decodeURIComponent(text))).toEqual(value)
    },
  )

  // Every kind of damage has to end in null, not in an exception: a lone `%` is an escape that
  // `decodeURIComponent` refuses, and `%7Bid%7D` decodes to `{id}`, which is no JSON.
  it.each([undefined, '', 'quorzantMinixStr%', '%7Bid%7D', 'quorzantMinixStr9999travelMinixStr'])(
    'count as none when %j is all there is',
    (text) => {
      expect(common.urlReceiveParams(text)).toBeNull()
    },
  )
})

describe('opening pages', () => {
  // The list may be written with single quotes, yet an apostrophe inside a double-quoted value
  // must survive, and so must a second `?params=` within a value. Without a list, `params` is an
  // empty object, not undefined.
  it.each([
    ["/src/a?params=[{'key':'type','value':1}]", { url: '/src/a', params: { type: 1 } }],
    [
      `/src/a?params=[{"key":"to","value":"Xi'an?params="}]`,
      { url: '/src/a', params: { to: "Xi'an?params=" } },
    ],
    ['/src/a', { url: '/src/a', params: {} }],
  ])('openInnerPage(%s)', (address, opened) => {
    common.openInnerPage(address)
    expect(navigateTo).toHaveBeenCalledWith(opened)
  })

  it('opens nothing for a list that is damaged', () => {
    common.openInnerPage('/src/a?params=[{')
    expect(navigateTo).not.toHaveBeenCalled()
  })

  // The payload may be an object or its JSON text. The address begins with a slash, whereas
  // `isDetailPage` is asked without one.
  it.each([
    [{ orderType: 'A', orderId: 7 }, 'package-travel/apply-order-details/apply-order-details'],
    [
      '{"orderType":"T","typeId":6,"orderId":7}',
      'package-train/train-order-details/order-details-refund/order-details-refund',
    ],
  ])('a notification %j opens %s, a detail page', (payload, page) => {
    common.jgNavigate(payload)
    const url = `/src/pages/${page}?transParams=${common.urlTranParams({ id: 7 })}`
    expect(navigateTo).toHaveBeenCalledWith({ url })
    expect(common.isDetailPage(`src/pages/${page}`)).toBe(true)
  })

  it('a notification is followed once it is tapped; one that nobody can read leads nowhere', async () => {
    // The stub plugin puts the app's own handler in here when `followNotifications` registers it,
    // so the calls below act as taps on a notification.
    let tap = (_payload: string): void => {}
    registerPlugin('push', { onTapped: (open: typeof tap) => (tap = open) })
    await followNotifications()
    expect(navigateTo).not.toHaveBeenCalled()
    tap('damaged')
    tap(JSON.stringify({ orderType: 'A', orderId: 7 }))
    expect(navigateTo).toHaveBeenCalledTimes(1)
  })

  // Three taps make three calls. The first 7 navigates, the second finds its own page on top and
  // redirects in place, and 8 navigates again, which gives 2 and 1.
  it('a notification that is tapped again opens no second page, another one does', () => {
    const tap = (orderId: number) => common.jgNavigate({ orderType: 'A', orderId })
    tap(7)
    vi.mocked(topPage).mockReturnValue(
      resolve(navigateTo.mock.lastCall![0].url) as ReturnType<typeof topPage>,
    )
    tap(7)
    tap(8)
    expect([navigateTo, pageNav.redirectTo].map((open) => vi.mocked(open).mock.calls.length)).toEqual([2, 1])
  })

  it('a changed hotel order has no page of its own: a card opens the stay, a notification nothing', async () => {
    common.jgNavigate({ orderType: 'G', typeId: 1, orderId: 7 })
    expect(navigateTo).not.toHaveBeenCalled()
    await common.openOrderPage({ orderType: 'G', typeId: 1 }, { id: 7 })
    const { route } = resolve(navigateTo.mock.lastCall![0].url)!
    expect(route).toContain('hotel-order-details/order-detail/order-detail')
    expect(common.isDetailPage('src/pages/package-hotel/hotel-list/hotel-list')).toBe(false)
  })
})

describe('pacing', () => {
  it('forbidMultClick drops taps until the time is over and the work is done', async () => {
    // `noClick` reads the wrong way round: true means that a tap is accepted, false that the
    // button is locked. The flag may sit in `metaModel` or, as in the next test, on the page
    // itself.
    const page = { metaModel: { noClick: true } }
    let finish = () => {}
    const send = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)))
    const tap = () => void common.forbidMultClick(page, send, 3000)
    tap()
    tap()
    // The 3000 ms are long over here, but the promise of `send` is still open, so the next tap is
    // dropped as well.
    await vi.advanceTimersByTimeAsync(5000)
    tap()
    expect(send).toHaveBeenCalledTimes(1)
    finish()
    // Moving on by 0 ms lets the promise callbacks run that unlock the button; without it the tap
    // below would come too early.
    await vi.advanceTimersByTimeAsync(0)
    tap()
    expect(send).toHaveBeenCalledTimes(2)
  })

  it('a failing handler is heard of, and frees the button', async () => {
    const page = { noClick: true }
    const fail = () => {
      throw new Error('no')
    }
    await expect(common.forbidMultClick(page, fail)).rejects.toThrow('no')
    // The error reaches the caller at once, but the lock stays for the rest of the interval. No
    // interval is passed here, and 2000 ms are enough to free the button.
    expect(page.noClick).toBe(false)
    await vi.advanceTimersByTimeAsync(2000)
    expect(page.noClick).toBe(true)
  })

  // Exactly 1000 ms after a call is still too early: 6000 is dropped and 6001 runs. A time before
  // the last call runs too, otherwise a clock set back would block calls until it had caught up.
  it('throttle lets one call through in each interval', () => {
    const ran: number[] = []
    const call = common.throttle((at: number) => ran.push(at), 1000)
    // The last one: somebody sets the phone's clock back.
    for (const at of [5000, 5999, 6000, 6001, 2000]) {
      setClock(at)
      call(at)
    }
    expect(ran).toEqual([5000, 6001, 2000])
  })

  it('debounce runs the last call after a pause', () => {
    const search = vi.fn()
    const type = common.debounce(search, 500)
    // Each letter restarts the wait. The last is typed at 800 ms, so at 1200 nothing has run, and
    // at 1300 its 500 ms are over.
    for (const text of ['a', 'ab', 'abc']) {
      type(text)
      vi.advanceTimersByTime(400)
    }
    expect(search).not.toHaveBeenCalled()
    vi.advanceTimersByTime(100)
    expect(search.mock.calls).toEqual([['abc']])
  })
})

// The order of the rules shows in the first row: `fgh` is a run of letters as well, but the length
// is reported first. Runs and neighbouring keys are found regardless of case and backwards, as
// `xYz` and `EWq` show, and three equal symbols count as a run.
test.each([
  ['aB3$fgh', '密码长度必须至少为12位'],
  ['abdcfeWVTqka', '密码必须包含字母、数字和符号中的至少三种'],
  ['Kw7$mxYzq2pt', '密码不能包含3个以上连续数字或字母（如123/abc/666）'],
  ['Kw7$$$mq2ptv', '密码不能包含3个以上连续数字或字母（如123/abc/666）'],
  ['Kw7$ADMIN2pt', '密码包含易被推测的字段'],
  ['Kw7$mtEWq2pv', '密码包含键盘上相邻按键的字符组合'],
  ['Kw7$mt138k2pvx', '密码不能包含用户名或用户名包含密码'],
  ['Kw7$mt2pvx4u', '密码符合要求'],
])('the password %s: %s', (password, message) => {
  const isValid = message === '密码符合要求'
  expect(common.validatePassword('138k', password)).toEqual({ isValid, message })
})

describe('the text after booking what needs approval', () => {
  const [over, within] = [
    { userCnName: '甲', isOver: true },
    { userCnName: '乙', isOver: '0' },
  ]
  const also = { userCnName: '丙', isOver: 'true' }

  // With a reason given, an empty list and a single passenger without `isOver` both get the text
  // for one person over the standard. A missing mark is not taken as within it; that needs an
  // explicit value such as "0".
  it.each([
    [['', 2, [over]], 'diffCityTip'],
    [['', 1, [over]], 'pelTips'],
    [['急', 1, []], 'singleOverTip'],
    [['急', 1, [over], true], 'singleOverTrainOccupySeatTip'],
    [['急', 1, [over, also]], 'allOverTip'],
    [['急', 1, [{ userCnName: '乙' }]], 'singleOverTip'],
  ] as [Parameters<typeof common.initResourceApprovalTip>, string][])('%j: %s', (given, key) => {
    expect(common.initResourceApprovalTip(...given)).toBe(textFor('orderResult', key))
  })

  it('an emergency within the standard exceeds nothing', () => {
    expect(common.initResourceApprovalTip('急', 1, [within, within])).toBe(common.reviewTip())
  })

  it('names those over the standard', () => {
    const text = common.initResourceApprovalTip('急', 1, [over, within, also])
    expect(text).toContain('中甲、丙超过')
  })

  // The names in the record are counted against the passengers: one of two is named, two of two
  // become "your order", and a single passenger is not named. Without a percent sign in the first
  // value, or with text that is no JSON, the message falls back to the number of tickets.
  it.each([
    ['{"甲":"20%"}', 2, '甲的机票订单超过差标内可订火车票价的20%'],
    ['{"甲":"20%","乙":"20%"}', 2, '您所创建的订单超过差标内可订火车票价的20%'],
    ['{"甲":"20.5%"}', 1, '您所创建的订单超过差标内可订火车票价的20.5%'],
    ['{"甲":""}', 2, '2张机票完成预订'],
    ['预订成功', 2, '2张机票完成预订'],
  ])('flights compared with trains: %s for %i', (percentages, count, beginning) => {
    const passengers = [over, within].slice(0, count)
    const text = common.initResourceApprovalTipFlight('急', 1, passengers, percentages, true)
    expect(text.startsWith(beginning)).toBe(true)
  })

  it('where it isn’t explained, it always reads the same', () => {
    // The setting is read anew at each call, so replacing its getter takes effect at once.
    // `restoreAllMocks` puts it back for the tests that follow.
    vi.spyOn(sysConfigTravel, 'explainsOverStandard', 'get').mockReturnValue(false)
    expect(common.initResourceApprovalTip('急', 1, [over])).toBe(getLan('orderResult.pelTips'))
  })
})

// A score of 4.9 is dropped and the text "5" stays, since the limit is below 5. Passenger 2 passes
// for a hotel but not for a flight, unless 2 is also the first argument, as in the last call.
test('removeNoCreditPassengers keeps those who may book', () => {
  const passengers = [
    { id: 1, creditFraction: 4.9, rankName: '经理' },
    { id: 2, creditFraction: '5', rankName: '其他员工' },
    { id: 3, creditFraction: 9, rankName: '经理' },
    { id: 4, creditFraction: 9, rankName: '经理' },
  ]
  const ids = (...more: [number | undefined, string, unknown?, unknown?]) =>
    removeNoCreditPassengers(passengers, ...more).map(({ id }) => id)
  expect(ids(undefined, 'hotel', true, 0)).toEqual([2, 3, 4])
  expect(ids(undefined, 'flight', true, 0)).toEqual([3, 4])
  expect(ids(2, 'flight', true, 1)).toEqual([2, 3])
})

describe('times', () => {
  // Both edges belong to the window: 22:00 to 06:00 fits exactly. From 06:00 to 22:00 both ends
  // lie within 18:00 to 08:00, but only 120 minutes of the window are left at the start and the
  // ride takes 960. A window from 00:00 to 24:00 allows any ride of up to 1440 minutes, hence the
  // false at 09:01.
  it.each([
    ['2024-05-01 23:00', '2024-05-02 05:00', '22:00', '06:00', true],
    ['2024-05-01 22:00', '2024-05-02 06:00', '22:00', '06:00', true],
    ['2024-05-01 21:59', '2024-05-01 23:00', '22:00', '06:00', false],
    ['2024-05-01 06:00', '2024-05-01 22:00', '18:00', '08:00', false],
    ['2024-05-01 08:00', '2024-05-01 18:30', '18:00', '08:00', false],
    ['2024-05-02 01:00', '2024-05-02 08:00', '18:00', '08:00', true],
    ['2024-05-01 08:00', '2024-05-01 18:00', '08:00', '18:00', true],
    ['2024-05-01 07:00', '2024-05-01 18:00', '08:00', '18:00', false],
    ['2024-05-01 09:00', '2024-05-02 09:00', '08:00', '18:00', false],
    ['2024-05-01 09:00', '2024-05-02 09:00', '00:00', '24:00', true],
    ['2024-05-01 09:00', '2024-05-02 09:01', '00:00', '24:00', false],
  ])('%s to %s within %s to %s: %s', (start, end, windowStart, windowEnd, isInside) => {
    expect(common.isTimeInRange(start, end, windowStart, windowEnd, true)).toBe(isInside)
    expect(common.isTimeInRange(start, end, windowStart, windowEnd, false)).toBe(false)
  })

  // Seconds are rounded into the total: 1440 + 0.5 gives 1441. Hours and minutes each have a long
  // and a short word, and both must be recognised.
  it.each([
    ['2小时5分', 125],
    ['1天30秒', 1441],
    ['3时15分钟', 195],
    ['', 0],
  ])('%s are %i minutes', (text, minutes) => {
    expect(common.convertDurationToMinutes(text)).toBe(minutes)
  })

  // Days are sorted first and neighbouring ones joined, so the 1st to 3rd become one span and the
  // 5th stands alone. A single day is returned as it came, whatever the pattern.
  it.each([
    ['2024-05-03,2024-05-01,2024-05-02,2024-05-05', 'MM-dd', '05-01~05-03、05-05'],
    ['2024-05-01', 'MM-dd', '2024-05-01'],
  ])('refunded days %s', (days, pattern, text) => {
    expect(common.formatRefundDate(days, pattern)).toBe(text)
  })

  // The day after `~` is the departure and no night, so three calendar days make two nights. A
  // range without an end, or one that runs backwards, gives an empty list.
  it('refunded nights of a stay', () => {
    expect(common.getRefundDateList('2024-05-01~2024-05-03')).toEqual(['2024-05-01', '2024-05-02'])
    expect(common.getRefundDateCount('2024-05-01~2024-05-03')).toBe(2)
    expect(common.getRefundDateList('2024-05-01~')).toEqual([])
    expect(common.getRefundDateCount('2024-05-01,2024-05-03')).toBe(2)
    expect(common.getRefundDateCount('')).toBe(0)
    expect(common.enumerateDates('2024-05-03', '2024-05-01')).toEqual([])
  })
})

describe('markup', () => {
  const marked = (text: string) => `<span style="color:#2C8DFF">${text}</span>`

  // The keyword is sought in the text as it reads, before escaping: `<b` is found and marked as
  // `&lt;b`, while the n inside `&nbsp;` is left alone. Signs such as `+` and `(` are taken
  // literally, and an empty keyword marks nothing but the text is still escaped.
  it.each([
    ['北京-北京南', '北京', `${marked('北京')}-${marked('北京')}南`],
    ['<img onerror="x">', 'img', `&lt;${marked('img')} onerror=&quot;x&quot;&gt;`],
    ['a<b', '<b', `a${marked('&lt;b')}`],
    ['1+1 (x)', '1+1 (', `${marked('1+1 (')}x)`],
    ['甲&nbsp;乙n', 'n', `甲&nbsp;乙${marked('n')}`],
    ['<b>', '', '&lt;b&gt;'],
    [undefined, 'a', ''],
  ])('in %j marks %j', (text, keyword, markup) => {
    expect(common.setKeywordHighlight(text, keyword)).toBe(markup)
  })

  it('htmlEncode keeps blanks, breaks and entities', () => {
    expect(common.htmlEncode(`<a> '"\n&lt;`)).toBe('&lt;a&gt;&nbsp;&#39;&quot;<br>&lt;')
    expect(common.htmlEncode(null)).toBe('')
  })

  // Straight quotes become opening or closing ones by position, and an apostrophe within a name
  // becomes the closing one. Signs that can be converted are not reported as illegal, and one that
  // occurs twice is listed once.
  it('convertSpecialSymbol leaves no sign that platforms refuse for nothing', () => {
    const typed = `去"北京"和'上海'\n"等——R&D/O'Neil's ￥300…`
    expect(common.convertSpecialSymbol(typed)).toBe('去“北京”和‘上海’ “等--R＆D／O’Neil’s ¥300...')
    expect([common.checkInputIllegal(typed), common.checkInputIllegal('#1 @a #2')]).toEqual(['', '#、@'])
  })
})

// The text "null" is emptied like a real null, while 0 and undefined stay. `toBe` requires the
// same object back, so callers must expect their record to change.
test('convertNullValuesToEmptyString reaches every depth, in place', () => {
  const record = { a: null, b: [{ c: 'null', d: 0, e: undefined }] }
  expect(common.convertNullValuesToEmptyString(record)).toBe(record)
  expect(record).toEqual({ a: '', b: [{ c: '', d: 0, e: undefined }] })
})

test('coordinates there and back differ by less than a metre', () => {
  const there = common.qqMapTransBMap(116.397627, 39.908657)
  expect(there.lng).toBeCloseTo(116.404, 4)
  expect(there.lat).toBeCloseTo(39.915, 4)
  const back = common.bMapTransQQMap(there.lng, there.lat)
  expect(common.getDistance(116.397627, 39.908657, back.lng, back.lat)).toBeLessThan(1)
  expect(common.getDistance(0, 0, 0, 1)).toBeCloseTo(111_319.49, 1)
})

test.each([
  ['MOBILE', ['13812345678', '16612345678'], ['12812345678', '1381234567', '138123456789']],
  ['USERNAME', ['123456789012', '13812345678'], ['14812345678']],
  ['PHONE_NUMBER', ['010-12345678', '1234567'], ['010-123456']],
  ['NUMBER_DOT', ['0', '0.5', '12', '12.', '12.5'], ['012', '0.', '12.55', '.5']],
  ['NUMBER_SECOND', ['12.55', '0.05'], ['12.555']],
  ['EMAIL', ['a@b.cn', 'a.b-c+d@x-y.com.cn'], ['a@b', 'a b@c.cn', '@c.cn', 'a.@c.cn']],
  ['PASSWORD', ['abc123'], ['ab c12', '密码abc1', 'abc12', 'a'.repeat(17)]],
  ['ID_NUMBER', ['11010519491231002x', '110105491231002'], ['1101051949123100']],
  ['USERCNNAME', ['阿·买提'], ['李', 'Li Lei']],
] as const)('%s accepts %j and refuses %j', (type, accepted, refused) => {
  // Comparing the list of wrongly judged values with an empty one makes a failure show the values
  // themselves, not just true or false.
  expect(accepted.filter((value) => !common.verify(type, value))).toEqual([])
  expect(refused.filter((value) => common.verify(type, value))).toEqual([])
})
