/*
 * Checks which days may be booked against an application, and what the person is told or asked
 * about the others. The range itself is tested through `objectionToDates`, the dialogs through
 * `admitsDates`. Dialogs land in the shared `dialogState`, where a test answers them by hand, so
 * it is cleared after each case.
 */
import { afterEach, expect, it } from 'vitest'
import { dialogState } from '@/platform/dialogs'
import { admitsDates, objectionToDates, type DateRule } from './booking-dates'

const rule = (control: string, changes: Partial<DateRule> = {}): DateRule => ({
  isBound: true,
  control,
  daysBefore: 2,
  daysAfter: 1,
  ...changes,
})
const may = { startDate: '2024-05-03', endDate: '2024-05-10' }
const isWithin = (dates: string[], application = may, changes: Partial<DateRule> = {}) =>
  !objectionToDates(rule('2', changes), { application, dates, purpose: 'order' }).text

// 3 to 10 May, widened by 2 days before and 1 after, gives 1 to 11 May, both included. Text that
// isn't a date raises no objection.
it.each([
  [['2024-05-01', '2024-05-11'], true],
  [['2024-04-30'], false],
  [['2024-05-05', '2024-05-12'], false],
  [['not a date'], true],
  [[], true],
])('days %j lie within the widened range: %s', (dates, expected) => {
  expect(isWithin(dates)).toBe(expected)
})

it('the range rolls over the end of a year; a company that binds nobody admits every day', () => {
  const turn = { startDate: '2024-12-30', endDate: '2025-01-02' }
  expect(['2025-01-05', '2025-01-06'].map((day) => isWithin([day], turn, { daysAfter: 3 }))).toEqual([
    true,
    false,
  ])
  expect(isWithin(['2025-02-01'], turn, { isBound: false })).toBe(true)
  // With one day after, the range ends on 3 January. If 24:00 counted as the next day, the 4th
  // would pass.
  expect(isWithin(['2025-01-04'], { ...turn, endDate: '2025-01-02 24:00' })).toBe(false)
})

type Purpose = Parameters<typeof admitsDates>[1]['purpose']
it.each<[string, Purpose, string, boolean | undefined, boolean]>([
  ['2', 'order', '您提交的订单超出申请单可订日期范围（5月1日-5月11日），请重新选择', undefined, false],
  ['1', 'order', '您提交的订单超出申请单可订日期范围（5月1日-5月11日），是否继续预订？', false, false],
  ['1', 'order', '是否继续预订？', true, true],
  ['2', 'subsidy', '您选择的费用补录日期超出', undefined, false],
  ['1', 'subsidy', '您选择的费用补录记录日期超出', true, true],
  ['2', 'search', '您所选的日期不在申请单可订日期范围', true, true],
  ['1', 'search', '', undefined, true],
  ['0', 'order', '', undefined, true],
])(
  'under control %s, another day of an application in a %s: "%s"',
  async (control, purpose, text, answer, expected) => {
    // Handing over the rule itself spares the read of settings, so the dialog is already open on
    // the next line.
    const admitted = admitsDates(rule(control), { application: may, dates: ['2024-06-01'], purpose })
    const [dialog] = dialogState.modals
    // An empty string would match any content, so "no dialog" needs its own pattern.
    expect(dialog?.options.content ?? '').toMatch(text || /^$/)
    expect(dialog?.options.showCancel ?? false).toBe(answer !== undefined)
    // A mere notice is left open: the refusal doesn't wait for it.
    if (answer !== undefined) dialog!.settle({ confirm: answer, cancel: !answer })
    expect(await admitted).toBe(expected)
  },
)
afterEach(() => {
  dialogState.modals = []
})
