/*
 * Pins down how seats are judged, counted, sorted into tabs and compared with other flights. The
 * small builders supply complete records, so that a row names only what it is about.
 */
import { describe, expect, it, test } from 'vitest'
import type { Cabin } from '@/api/records/flight'
import type { ChosenFlight } from '@/api/records/flight-booking'
import { hasCheaperNearby, inOrder, isOver, parsePolicy, seatsLeft, tabsOf, type CabinRules } from './rules'

const cabin = (code: string, discount: number, finallyPrice: number, more: Partial<Cabin> = {}): Cabin => ({
  cabin: code,
  baseCabin: code === 'C' || code === 'F' ? code : 'Y',
  discount,
  finallyPrice,
  ...more,
})
/**
 * The economy limit "8.5折" stands for 85 on the scale of a cabin's `discount`; no limit is given
 * for first class.
 */
const rules = (more: Partial<CabinRules> = {}): CabinRules => ({
  standards: [],
  lowest: { economyDiscount: '8.5折', businessDiscount: '全价' },
  control: 0,
  trainPrice: 0,
  isCutToLowest: false,
  isDearestFirst: false,
  ...more,
})
/**
 * One fee is a number and the other text, as both forms have to add up.
 */
const flight = { fees: { adultAirportPrice: 50, adultFuelPrice: '0' }, isInter: false }

// In the train rows the airport's 50 is added to the price: 800.9 makes 850.9, which still passes
// against 850, while 801 makes 851 and is over.
it.each([
  ['at the limit', cabin('M', 85, 900), {}, false],
  ['above it', cabin('M', 86, 900), {}, true],
  ['no dearer than the train', cabin('M', 86, 800.9), { trainPrice: 850 }, false],
  ['dearer than the train', cabin('M', 86, 801), { trainPrice: 850 }, true],
  ['in a class that nobody may book', cabin('F', 10, 900), {}, true],
  ['above that of one traveller', cabin('M', 75, 900), { standards: [{ economyDiscount: '7折' }] }, true],
  ['where a traveller has no standard', cabin('M', 10, 900), { lowest: undefined }, true],
])('a seat %s', (_, seat, more, over) => {
  expect(isOver(seat, rules(more), flight.fees)).toBe(over)
})

// In the last row the legs overrule the cabin's own figure, and the smallest number known among
// them counts: 4 of ">9", 4 and 7.
it.each([
  ['3', undefined, 3],
  ['>9', undefined, undefined],
  ['A', undefined, undefined],
  [undefined, undefined, undefined],
  ['>9', ['>9', '4', '7'], 4],
])('of seats told as %j, by legs %j, so many are left: %j', (seating, legs, left) => {
  const clazzInfo = legs?.map((leg) => ({ cabin: 'Y', seating: leg }))
  expect(seatsLeft(cabin('Y', 100, 900, { seating, clazzInfo }))).toBe(left)
})

describe('the two tabs', () => {
  const [cheap, full, business] = [cabin('R', 45, 400), cabin('Y', 100, 1000), cabin('C', 100, 2500)]
  // With `control` 2 the full economy seat at 100 is hidden, being above 85. The business tab
  // opens first only if economy had no seats at all, not if they are merely hidden.
  it.each([
    ['all seats', [cheap, full, business], {}, ['R Y', 'C'], 0],
    ['hidden ones', [cheap, full, business], { control: 2 }, ['R', 'C'], 0],
    ['only hidden ones', [full, business], { control: 2 }, ['暂无符合差标的舱位', 'C'], 0],
    ['no economy', [business], {}, ['当前舱位已售罄', 'C'], 1],
    ['nothing', [], {}, ['当前舱位已售罄', '当前舱位已售罄'], 0],
  ] as const)('with %s', (_, cabins, more, shown, first) => {
    const found = tabsOf(cabins, rules(more), flight)
    expect(found.tabs.map(({ cabins, tip }) => tip || cabins.map((one) => one.cabin).join(' '))).toEqual(
      shown,
    )
    expect(found.first).toBe(first)
  })

  it('keep the cheapest seats, whichever comes first', () => {
    // Four seats at 400, 500, 600 and 700, named by their place; only 0 and 1 are kept.
    const seats = ['3', '>9', '>9', '1'].map((seating, at) => cabin(`${at}`, 45, 400 + at * 100, { seating }))
    const [economy] = tabsOf(seats, rules(), flight).tabs
    const order = (isDearestFirst: boolean) =>
      inOrder(economy.cabins, isDearestFirst, true)
        .map((one) => one.cabin)
        .join('')
    // The third call repeats the first, to show that turning the order round leaves the given list
    // as it was.
    expect([order(false), order(true), order(false)]).toEqual(['01', '10', '01'])
  })
})

test('a cheaper flight counts within the minutes around, to the hundredth', () => {
  const at = (time: string, price?: number) => ({ takeoffTime: `20260510${time}00`, price })
  const chosen = (...allFlight: ReturnType<typeof at>[]) =>
    ({ flight: at('0900'), allFlight }) as unknown as ChosenFlight
  const tests = { isOn: true, minutesAround: 60 }
  const isDearer = (...others: ReturnType<typeof at>[]) => hasCheaperNearby(500.5, chosen(...others), tests)
  // Exactly 60 minutes away still counts and 61 doesn't, however cheap; an equal price is not
  // cheaper.
  expect([isDearer(at('0800', 500.49)), isDearer(at('1000', 500.5)), isDearer(at('0759', 1))]).toEqual([
    true,
    false,
    false,
  ])
  // A flight without a price must not pass for one that costs nothing.
  expect(isDearer(at('0900'))).toBe(false)
})

test('percentages of a policy are told as amounts, too', () => {
  // The price may be text, and the full-width percent sign comes out as a plain one.
  expect(parsePolicy('起飞前12.5%，起飞后30％', '1000')).toBe('起飞前12.5%(￥125)，起飞后30%(￥300)')
})
