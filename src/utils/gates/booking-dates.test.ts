import { afterEach, expect, it } from 'vitest'
import { dialogState } from '@/platform/dialogs'
import { admitDates, applyStronlyRelateJudge } from './booking-dates'

const judge = (relation: number | string, mode: 'order' | 'subsidy' | 'search', dates: string[]) =>
  applyStronlyRelateJudge(
    relation,
    mode === 'order',
    2,
    '1',
    '2024-05-03',
    '2024-05-10',
    dates,
    mode === 'subsidy',
  )

it.each([
  [['2024-05-01', '2024-05-11'], true],
  [['2024-04-30'], false],
  [['2024-05-05', '2024-05-12'], false],
  [['not a date'], true],
  [[], true],
])('days %j lie within the widened range: %s', (dates, isWithin) => {
  expect(judge(2, 'order', dates).msg === '').toBe(isWithin)
})

it('rolls over the end of a year, and takes missing days for none', () => {
  const within = (after: number | undefined, date: string) =>
    applyStronlyRelateJudge(2, true, '', after, '2024-12-30', '2025-01-02', [date]).msg === ''
  expect([within(3, '2025-01-05'), within(3, '2025-01-06'), within(undefined, '2025-01-03')]).toEqual([
    true,
    false,
    false,
  ])
})

it.each([
  ['2', 'order', '您提交的订单超出申请单可订日期范围（5月1日-5月11日），请重新选择', true],
  [1, 'order', '您提交的订单超出申请单可订日期范围（5月1日-5月11日），是否继续预订？', false],
  [2, 'subsidy', '您选择的费用补录日期超出', true],
  [1, 'subsidy', '您选择的费用补录记录日期超出', false],
  [2, 'search', '您所选的日期不在申请单可订日期范围', true],
  [1, 'search', '', false],
  [0, 'order', '', false],
] as const)('relation %s in an %s says "%s"', (relation, mode, part, isAlert) => {
  const verdict = judge(relation, mode, ['2024-06-01'])
  expect(verdict.msg).toMatch(part || /^$/)
  expect(verdict.isAlert).toBe(isAlert)
})

it.each([
  ['passing dates', { msg: '', isAlert: false }, true, undefined, true],
  ['forbidden dates of an order', { msg: 'no', isAlert: true }, true, undefined, false],
  ['forbidden dates of a search, accepted', { msg: 'later', isAlert: true }, false, true, true],
  ['unusual dates of an order, given up', { msg: 'sure?', isAlert: false }, true, false, false],
])('%s', async (_, verdict, isBinding, confirms, expected) => {
  const answer = admitDates(verdict, isBinding)
  const [dialog] = dialogState.modals
  expect(dialog?.options.content).toBe(verdict.msg || undefined)
  expect(dialog?.options.showCancel ?? false).toBe(confirms !== undefined)
  if (confirms !== undefined) dialog!.settle({ confirm: confirms, cancel: !confirms })
  expect(await answer).toBe(expected)
})
afterEach(() => {
  dialogState.modals = []
})
