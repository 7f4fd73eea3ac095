/*
 * Checks the flight helpers together: the texts and icons of a row, sums, the travel standard, the
 * list filter and the refusals of suppliers. Expected words are Chinese, so the cases rest on the
 * locale that `getLan` answers in. Two groups touch shared state: the clock is set and then reset,
 * and the filter writes its unfolding flag into the flights it is given.
 */
import { afterEach, describe, expect, it } from 'vitest'
import { computed, reactive } from 'vue'
import { setClock } from '@/platform/clock'
import { totalOf } from '@/utils/money'
import { type FlightFilter, filterFlightListBind, type ListedFlight } from './flightFilter'
import { supplierRefusal, ticketRefusal } from './supplier'
import { changeLines, seatLines, seatTotal } from './amounts'
import {
  calcFlightDuration,
  convertAirlineIcon,
  convertCabinName,
  fareText,
  formatDiscount,
  getTime,
  judgeIsAdvance,
  judgeOver,
} from './flightUtil'

describe('a flight row', () => {
  // A code wins over a name: the unknown "ZZ" gets the default icon although its name is listed.
  // Only without a code does a part of a name suffice.
  it.each([
    ['mu', '', 'iconzhongguodongfanghangkong'],
    ['ZZ', '东方航空', 'icondefault'],
    ['', '东方', 'iconzhongguodongfanghangkong'],
    ['', '', 'icondefault'],
  ])('has an icon for airline "%s", name "%s"', (code, name, icon) => {
    expect(convertAirlineIcon(code, name)).toBe(icon)
  })

  // A given duration is only reworded, even where the times disagree: the first case has 30
  // minutes between them. The last one crosses midnight.
  it.each([
    ['2小时15分', '20240501083000', '20240501090000', '2时15分'],
    ['', '20240501083000', '20240501104500', '2时15分'],
    ['', '20240501230000', '20240502013000', '2时30分'],
  ])('tells its duration (given: "%s")', (given, takeoff, landing, text) => {
    expect(calcFlightDuration(given, takeoff, landing)).toBe(text)
  })

  it('tells cabin, time and discount as a list shows them', () => {
    expect(['头等舱', '明珠舱', '超级经济舱', '包机'].map(convertCabinName)).toEqual([
      '公务舱',
      '经济舱',
      '经济舱',
      '包机',
    ])
    expect(getTime('20240501083000')).toBe('08:30')
    // 12 comes back as the number it was, since above 10 nothing is formatted.
    expect([0, '8.50', 10, 12].map(formatDiscount)).toEqual(['', '8.5折', '10折', 12])
    expect(['8.00', 4.5, '10.0', '', '特价'].map(fareText)).toEqual(['8折', '4.5折', '全价', '', '特价'])
  })
})

describe('amounts', () => {
  const fees = { adultAirportPrice: '50', adultFuelPrice: 20.1 }

  // At home one seat is 1000.2 + 20.1 + 50 = 1070.3. Abroad it is 3000 + 415.35, and the fuel and
  // airport fees are left out although `fees` holds them.
  it.each([
    ['two seats at home', { finallyPrice: '1000.2' }, false, ['1000.2', 20.1, '50'], 1070.3, 2140.6],
    ['abroad, with its tax', { finallyPrice: 3000, tax: '415.35' }, true, [3415.35], 3415.35, 6830.7],
  ])('add up for %s', (_, cabin, isInter, each, one, both) => {
    const lines = seatLines(cabin, fees, { isInter, count: 2 })
    expect(lines.map((line) => line.each)).toEqual(each)
    expect([seatTotal(cabin, fees, isInter), totalOf(lines)]).toEqual([one, both])
  })

  it('let a cheaper seat pay for a part of the change', () => {
    // 800.1 - 1000 is -199.9, and the fee of 250.5 brings it to 50.6.
    expect(totalOf(changeLines('800.1', 1000, '250.5'))).toBe(50.6)
  })
})

describe('the travel standard', () => {
  // Percent is divided by 10 before comparing: 85 gives 8.5, which equals the limit and passes,
  // while 86 gives 8.6 and is over. '全价' and '启用' let a fare pass without comparing. Class W has
  // no field in the standard, so even '全价' doesn't help it.
  it.each([
    [85, 'Y', '8.5折', false],
    [86, 'Y', '8.5折', true],
    [100, 'Y', '全价', false],
    [100, 'C', '启用', false],
    [10, 'F', '', true],
    [10, 'W', '全价', true],
  ])('for %i %% in class %s with "%s": over %s', (discount, cabin, allowed, isOver) => {
    const standard = { economyDiscount: allowed, businessDiscount: allowed, firstDiscount: allowed }
    expect(judgeOver(discount, cabin, standard)).toBe(isOver)
  })

  it('counts a class without a standard as over it', () => {
    expect(judgeOver(10, 'Y', undefined)).toBe(true)
  })

  it('counts the days between booking and flight', () => {
    // Months count from 0, so this is 1 May. One minute before midnight, 4 May is still three days
    // off: calendar days count, not spans of 24 hours.
    setClock(new Date(2024, 4, 1, 23, 59))
    expect(judgeIsAdvance('2024-05-04', { switch: true, days: '3' })).toBe(true)
    expect(judgeIsAdvance('2024-05-03', { switch: true, days: 3 })).toBe(false)
  })
  // The set day must not reach later tests.
  afterEach(() => setClock())
})

describe('the filter', () => {
  // `more` is spread last, so a case can replace any default, such as `planeType` with null.
  const flight = (name: string, takeoff: string, planeType: string, airline: string, more = {}) => ({
    name,
    takeoffTime: `20240501${takeoff}00`,
    planeType,
    airline,
    takeoffPort: 'PEK',
    landingPort: 'SHA',
    children: [] as { airline: string }[],
    ...more,
  })
  // The values sit at the edges: 0559 and 0600 on both sides of a range's end, 2359 in the last
  // hour. 332 and 773 contain "32" and "73" but must count as large, not medium. The empty
  // `flightInfos` of the last flight must count as no transfer.
  const flights = [
    flight('early', '0559', '320', 'CA', { children: [{ airline: 'MU' }] }),
    flight('morning', '0600', '332', 'MU', { landingPort: 'PVG' }),
    flight('evening', '2359', 'E90', 'HU'),
    flight('transfer', '1200', '773', '', { flightInfos: [{ airline: 'CZ' }, { airline: 'HO' }] }),
    flight('abroad', '1300', '', 'LH', { planeType: null, flightInfos: [] }),
  ]
  const any: FlightFilter = { flyTime: '不限', flyType: '不限' }

  // MU finds "early" only through its `children`, and HO finds "transfer" through its second leg.
  // "abroad" has no plane type, so it drops out once a size is chosen.
  it.each<[string, Partial<FlightFilter>, string]>([
    ['nothing chosen', {}, 'early morning evening transfer abroad'],
    ['an hour too early', { flyTime: '00:00-06:00' }, 'early'],
    ['the last hour', { flyTime: '18:00-24:00' }, 'evening'],
    ['large', { flyType: '大型机' }, 'morning transfer'],
    ['medium', { flyType: '中型机' }, 'early'],
    ['small', { flyType: '小型机' }, 'evening'],
    ['any airline', { airline: ['0'] }, 'early morning evening transfer abroad'],
    ['an airline that shares a flight', { airline: ['MU'] }, 'early morning'],
    ['an airline of one leg', { airline: ['HO'] }, 'transfer'],
    ['an airport', { endAirport: ['PVG'] }, 'morning'],
    ['any airport', { endAirport: ['不限'] }, 'early morning evening transfer abroad'],
    ['direct', { transferCount: [0] }, 'early morning evening abroad'],
    ['one transfer, as text', { transferCount: ['1'] }, 'transfer'],
  ])('by %s', (_, choice, names) => {
    const passed = filterFlightListBind(flights, { ...any, ...choice })
    expect(passed.map(({ name }) => name).join(' ')).toBe(names)
  })

  // The filter works on the raw objects behind the reactive list, so its writes alone wouldn't
  // wake a computed value; it has to tell the view itself.
  it('unfolds the shared numbers of the chosen airline only, also in the list on the screen', () => {
    const shown = reactive<ListedFlight[]>(flights)
    const unfolded = computed(() => shown.filter((one) => one.isShowShareFlight).length)
    // `unfolded` is read after each run, so it has a cached count that must be renewed. With MU
    // only "early" unfolds: "morning" flies as MU itself but has no `children`. Choosing '0' folds
    // it again.
    const counts = [['0'], ['MU'], ['0']].map((airline) => {
      filterFlightListBind(shown, { ...any, airline })
      return unfolded.value
    })
    expect(counts).toEqual([0, 1, 0])
  })
})

// A code may decide over the message: "0042" reads '无结果返回', not its own "E42". Both functions must
// contain the text, but may say more around it.
it.each([
  [{ returnCode: '9999', message: '舱位已售完' }, '舱位已售完'],
  [{ code: 500, message: '服务繁忙' }, '服务繁忙'],
  [{ returnCode: '1002' }, 'MD5验证码校验失败'],
  [{ returnCode: '0042', message: 'E42' }, '无结果返回'],
])('who reads why a supplier has done nothing, %j, reads %s', (verdict, text) => {
  expect(supplierRefusal(verdict)).toContain(text)
  expect(ticketRefusal(verdict)).toContain(text)
})
