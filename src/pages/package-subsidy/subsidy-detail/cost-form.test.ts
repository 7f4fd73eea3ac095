/*
 * Tries out the calculations, checks, loading and sending of a cost on worked examples, without
 * opening a page. `formOf` builds a form from `emptyForm` and the few values a case is about. The
 * functions under test change that form in place, so several tests call them one after another and
 * read the form in between. Amounts are compared as texts, since that is how the form holds them,
 * and objections by the field they name rather than by their wording.
 */
import { expect, test } from 'vitest'
import { linkOf } from '@/components/reimbursement/cost-item/open-cost-item'
import { subsidyCostTypeId } from '@/utils/common'
import { unset } from '@/utils/settings'
import { countAnew, learnHolidays, priceAnew, renewStandard, taxAnew } from './amounts'
import { objectionTo } from './checks'
import { parameters, type CostForm } from './cost-form'
import { boundsOf } from './dates'
import { emptyForm, fillStored } from './load'
import { recordOf } from './record'

type Type = keyof typeof subsidyCostTypeId
/**
 * A case can't bring settings of its own: it sets the flags below, and `formOf` fills in the
 * others.
 */
interface Case extends Partial<Omit<CostForm, 'settings'>> {
  type?: Type
  isDirect?: boolean
  hasHotels?: boolean
  /** To the days of its trip. */
  isBound?: boolean
}

const person = { userId: '2001', userCnName: '李岚' }
function formOf({
  type = 'taxi',
  isDirect = false,
  hasHotels = false,
  isBound = false,
  ...values
}: Case): CostForm {
  // Later spreads win, so a case may replace the member, the start or the holidays. An empty list
  // of holidays means that they are known and there are none; `undefined` would mean that nobody
  // knows them yet. The end stays empty unless a case names one, which makes it a cost of a single
  // day.
  return {
    ...emptyForm(linkOf({ applyId: '8001', costType: '伙食补助', costTypeId: subsidyCostTypeId[type] })),
    holidays: [],
    settings: { ...unset(parameters), isDirect, hasHotels, isBound, control: '2' },
    members: [person],
    startDate: '2026-12-21',
    ...values,
  }
}
/**
 * The rule of days decides what is multiplied by the price. As the cases below show, 2 counts all
 * days, 1 the first and the last, 0 working days only.
 */
const standard = (price: number, dayRuleType: number) => ({ id: '1', typeName: '标准', price, dayRuleType })
/** From a Monday to the Wednesday after it. */
const days = { startDate: '2026-12-21', endDate: '2026-12-23' }

// The three days give 3×100=300 by rule 2 and 2×100=200 by rule 1. Rule 0 gives 200 as well, once
// the Tuesday is a holiday. With a hotel's own price the standard's 500 is left aside: 2 nights at
// 380.5 make 761. Where `pricing` is 2 the typed amount stands, and a remark that somebody has
// written is kept while the amount changes.
test.each<[string, Case, amount: string, remark: string]>([
  ['all days', { ...days, standard: standard(100, 2) }, '300', '出差3天，每天100元，共100×3=300元'],
  [
    'to the hundredth',
    { ...days, standard: standard(19.9, 2) },
    '59.7',
    '出差3天，每天19.9元，共19.9×3=59.7元',
  ],
  ['first and last day', { ...days, standard: standard(100, 1) }, '200', '新增伙食补助只算首尾二天，共200元'],
  [
    'a holiday between',
    { ...days, standard: standard(100, 0), holidays: ['2026-12-22'] },
    '200',
    '只算工作日2天，每天100元，共100×2=200元',
  ],
  [
    'the nights of a hotel that names its price',
    {
      ...days,
      type: 'accommodationFee',
      hasHotels: true,
      standard: standard(500, 0),
      unitPrice: '380.5',
      nights: '2',
    },
    '761',
    '出差2天，每天380.5元，共380.5×2=761元',
  ],
  ['one day', { standard: standard(100, 1) }, '100', ''],
  ['an amount that is typed', { ...days, standard: standard(100, 2), pricing: 2, amount: '88' }, '88', ''],
  ['a remark of their own', { ...days, standard: standard(100, 2), remark: '会议供餐' }, '300', '会议供餐'],
  [
    'straight to the accounts',
    { ...days, standard: standard(100, 2), isDirect: true },
    '300',
    '新增伙食补助默认按自然日计算，共300元。如不符合实际情况可手动修改。',
  ],
])('an allowance for %s', (_, values, amount, remark) => {
  const form = formOf({ type: 'foodSubsidy', ...values })
  countAnew(form)
  expect([form.amount, form.remark]).toEqual([amount, remark])
})

// `known` holds `isUncounted` and the amount before the holidays arrive, `later` the amount after
// that. Only rule 0 has to wait, and it shows no amount until then. A typed amount of 88 survives
// both steps.
test.each<[string, Case, known: unknown[], later: string]>([
  ['working days', { standard: standard(100, 0) }, [true, ''], '200'],
  ['what was typed', { standard: standard(100, 0), pricing: 2, amount: '88' }, [true, '88'], '88'],
  ['all days', { standard: standard(100, 2) }, [false, '300'], '300'],
  [
    'the days of a typed room',
    { type: 'accommodationFee', isDirect: true, standard: standard(100, 0), dayNum: '2' },
    [false, '200'],
    '200',
  ],
])('while holidays are unknown, only a standard by working days waits: %s', (_, values, known, later) => {
  // `holidays: undefined` has to be passed explicitly, or the empty list of `formOf` would stand
  // and nothing would wait.
  const form = formOf({ type: 'foodSubsidy', ...days, holidays: undefined, ...values })
  countAnew(form)
  priceAnew(form)
  expect([form.isUncounted, form.amount]).toEqual(known)
  // The Tuesday turns out to be a holiday, so two of three days are paid: 2×100=200. The room
  // keeps its 200, which comes from the typed `dayNum` of 2.
  learnHolidays(form, ['2026-12-22'])
  expect([form.isUncounted, form.amount]).toEqual([false, later])
})

test.each([
  ['33.333', undefined],
  ['33.334', 'amount'],
  ['33.33', undefined],
])('where 33.333 is stored, %s can be sent but for %s', (amount, field) => {
  // The trip has the same days as the cost and the standard is still offered, so that only the
  // amount can raise an objection.
  const standing = { ...days, trip: days, standard: standard(100, 2), standards: [standard(100, 2)] }
  const form = formOf({ type: 'foodSubsidy', ...standing, amount, storedAmount: '33.333' })
  expect(objectionTo(form)?.field).toBe(field)
})

test.each([
  [false, '出差3天，每天50元，共50×3=150元'],
  [true, '新增伙食补助默认按自然日计算，共150元。如不符合实际情况可手动修改。'],
])('days with a car of the company are taken off; straight to the accounts: %s', (isDirect, remark) => {
  // Of 5 days 2 were driven in a company car, which leaves 3×50=150. That holds with direct
  // reimbursement too, where the form doesn't show the car days.
  const form = formOf({
    type: 'transportationSubsidy',
    isDirect,
    days: 5,
    carDays: 2,
    standard: standard(50, 2),
  })
  priceAnew(form)
  expect([form.amount, form.remark]).toEqual(['150', remark])
  // Another standard changes the price, not who has driven.
  Object.assign(form, { startDate: '2026-11-02', endDate: '2026-11-06', standard: standard(60, 2) })
  // Five days from 2 to 6 November, less the 2 car days, make 3×60=180. `countAnew` counts the
  // days again but must leave `carDays` alone.
  countAnew(form)
  expect(form.amount).toBe('180')
  // Car days can't outnumber the days: with one day left the 2 shrink to 1, and nothing remains to
  // be paid.
  form.days = 1
  priceAnew(form)
  expect([form.carDays, form.amount]).toEqual([1, '0'])
})

test.each([
  ['as before', [standard(100, 2)], '300', undefined],
  ['less', [standard(80, 2)], '240', undefined],
  ['by another standard', [{ ...standard(80, 2), id: '2' }], '0', 'standard'],
])('an allowance that was kept while the company came to grant it %s', (_, standards, amount, field) => {
  // The draft was worked out as 3×100=300. If the standard with the same id now costs 80, the
  // amount becomes 240. If only a standard with another id is offered, the old one is dropped, the
  // amount falls to 0 and the person has to choose.
  const kept = { ...days, days: 3, trip: days, standard: standard(100, 2), amount: '300' }
  const form = formOf({ type: 'foodSubsidy', ...kept, standards })
  renewStandard(form)
  expect([form.amount, objectionTo(form)?.field]).toEqual([amount, field])
})

/**
 * The id, price and rule differ in type from those in the record, number against text, as they may
 * when they come from the platform. Matching them must not depend on that.
 */
const offered = { id: 1, typeName: '标准', price: '80.00', dayRuleType: '2' }
const told = { objTypeName: '标准', servicesFee: 80, dayRuleType: 2 }
// In the second row the record lacks name, price and rule, so they come from the offered standard.
// Its remark says 240.00 and must still be recognised as the app's own, or it wouldn't follow the
// amount down to 160. The third remark is somebody's own and stays.
test.each([
  ['with its standard', told, '出差3天，每天80元，共80×3=240元', '出差2天，每天80元，共80×2=160元'],
  ['whose standard only the company knows', {}, '出差3天，每天80.00元，共80.00×3=240.00元', '160元'],
  ['with words of its own', told, '会议供餐', '会议供餐'],
])('a stored allowance %s, one day shorter', (_, known, remark, shorter) => {
  const form = formOf({ type: 'foodSubsidy' })
  const subsidyTypeInfoMap = { subsidyTypeSettings: [offered] }
  const stored = { ...days, objTypeId: '1', totalAmount: '240.00', liveCount: 3, remark }
  // Loading fills `days` from `liveCount`. One day fewer then gives 2×80=160.
  fillStored(form, { ...stored, ...known, subsidyTypeInfoMap })
  form.days = 2
  priceAnew(form)
  expect([form.amount, form.remark]).toEqual(['160', expect.stringContaining(shorter)])
  expect(recordOf(form)).toMatchObject({ objTypeName: '标准', dayRuleType: form.standard?.dayRuleType })
})

const plane = { toolTypeCode: 'flight', toolTypeName: '飞机', saveId: 3 }
const invoice = (typeName: string) => ({ invoice: { id: '1', typeName } })
// The tax is contained in the amount: 109 at 9% holds 109÷1.09×0.09=9.00. For a plane the fund is
// taken off first, so 1100−50=1050 holds 86.70. The last two rows differ in the invoice alone: for
// this type of travel the ordinary one gives no tax, the special one 6.00 out of 106.
test.each<[string, Case, tax: string]>([
  ['what is in it', { amount: '109', taxRate: '9%' }, '9.00'],
  ['exempt', { amount: '109', taxRate: '免征' }, '0'],
  [
    'without the fund of planes',
    { type: 'trainNotCommonSeat', isDirect: true, amount: '1100', fund: '50', taxRate: '9%', tool: plane },
    '86.70',
  ],
  [
    'lost with an ordinary invoice',
    {
      type: 'accommodationFee',
      isDirect: true,
      travelType: '福利费（疗养等）',
      amount: '106',
      taxRate: '6%',
      ...invoice('增值税普通发票'),
    },
    '0',
  ],
  [
    'kept with a special one',
    {
      type: 'accommodationFee',
      isDirect: true,
      travelType: '福利费（疗养等）',
      amount: '106',
      taxRate: '6%',
      ...invoice('增值税专用发票'),
    },
    '6.00',
  ],
])('tax: %s', (_, values, tax) => {
  const form = formOf(values)
  taxAnew(form)
  expect(form.taxAmount).toBe(tax)
})

/**
 * Trips may end with a time behind the day, such as 24:00, which must not make the last day fall
 * outside.
 */
const tripUntil = (endDate: string) => ({ startDate: '2026-12-14', endDate })
const way = { startPoint: '机场', endPoint: '酒店' }
const stay = { area: { categoryId: '1', categoryName: '一线城市' }, personNum: '1', dayNum: '2' }
const receipt = { amount: '50', taxRate: '6%', ...invoice('其他') }
// The cost is dated 21 December unless a case says otherwise. An expected `undefined` means that
// it can be sent.  The nat test fails by its own bounds: a trip until the 19th admits it up to the
// 20th. '12.' passes because digits behind the point are optional. The train case also lacks its
// fund, but the seat is checked earlier and is the one reported.
test.each<[string, Case, field: string | undefined]>([
  ['a whole taxi receipt', { ...way, amount: '46.35' }, undefined],
  ['nobody', { ...way, amount: '5', members: [] }, 'members'],
  ['no way', { amount: '5' }, 'startPoint'],
  [
    'a day after the trip',
    { ...way, amount: '5', isBound: true, trip: tripUntil('2026-12-20 24:00') },
    'date',
  ],
  ['its last day', { ...way, amount: '5', isBound: true, trip: tripUntil('2026-12-21 24:00') }, undefined],
  ['a test long after the trip', { type: 'natFee', amount: '5', trip: tripUntil('2026-12-19') }, 'date'],
  ['no amount', way, 'amount'],
  ...['0', '0.00', '-5', '012', '1.234', 'abc', '1e3'].map((amount): [string, Case, string] => [
    `the amount ${amount}`,
    { ...way, amount },
    'amount',
  ]),
  ['no standard chosen', { type: 'foodSubsidy', amount: '5', standards: [standard(1, 2)] }, 'standard'],
  ['a test, which leads nowhere', { type: 'natFee', amount: '12.' }, undefined],
  ['the accounts want an invoice', { type: 'car', isDirect: true, ...way, amount: '5' }, 'invoice'],
  ['and its rate', { type: 'shuttleSubsidy', isDirect: true, ...way, ...receipt, taxRate: '' }, 'taxRate'],
  [
    'half a person',
    { type: 'accommodationFee', isDirect: true, ...receipt, ...stay, personNum: '1.5' },
    'personNum',
  ],
  ['a stay', { type: 'accommodationFee', isDirect: true, ...receipt, ...stay }, undefined],
  ['a stay without its hotel', { type: 'accommodationFee', hasHotels: true, amount: '5' }, 'hotelName'],
  ['no class', { type: 'trainNotCommonSeat', isDirect: true, ...way, ...receipt, tool: plane }, 'seat'],
  [
    'a refund fee without its reason',
    {
      type: 'otherFee',
      isDirect: true,
      ...receipt,
      expense: { expenseTypeCode: '1', expenseTypeName: '退票费' },
    },
    'files',
  ],
])('%s', (_, values, field) => expect(objectionTo(formOf(values))?.field).toBe(field))

test('what is sent of a cost', () => {
  // The hotel fields say 9 nights and 9 guests, yet 2 and 1 are sent: where the stay is asked for,
  // `dayNum` and `personNum` count. The rate of 6% goes out as 0.060.
  const both = { type: 'accommodationFee', isDirect: true, hasHotels: true, ...stay, ...receipt } as const
  expect(recordOf(formOf({ ...both, hotelName: '江畔', nights: '9', guests: '9' }))).toMatchObject({
    hotelName: '江畔',
    liveCount: '2',
    livePersonCount: '1',
    amountTaxRate: '0.060',
  })
  const two = [person, { userId: '2002', userCnName: '王建业' }]
  // Several people travel in one record, ids and names joined by commas in the same order. The
  // point left hanging in '12.' is removed, the exempt rate becomes 0, and the end of the way is
  // sent as `aCityName`.
  expect(recordOf(formOf({ ...way, amount: '12.', members: two, taxRate: '免征' }))).toMatchObject({
    replaceUserId: '2001,2002',
    userCnName: '李岚,王建业',
    totalAmount: '12',
    amountTaxRate: 0,
    aCityName: '酒店',
  })
})

test('costs lie some months around the trip', () => {
  // From June four months back is February, and from January four months on is May; both bounds
  // widen to whole months, across the turn of the year. For a nat test it is one day on either
  // side.
  const trip = { startDate: '2026-06-30', endDate: '2027-01-31' }
  expect(boundsOf(formOf({ trip }))).toEqual({ first: '2026-02-01', last: '2027-05-31' })
  expect(boundsOf(formOf({ trip, type: 'natFee' }))).toEqual({ first: '2026-06-29', last: '2027-02-01' })
})
