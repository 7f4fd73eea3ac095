/*
 * Runs the date picker from its modes up to the rendered views. The first groups build modes
 * directly, turn their wheels and check how bounds, defaults and faults are handled. The later
 * ones cover the end proposed for a range, the conversion of a page's value, and what the views
 * show when their settings are faulty.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { createSSRApp, type Component } from 'vue'
import { renderToString } from 'vue/server-renderer'
import { setClock } from '@/platform/clock'
import { formatDate, readDate } from '@/utils/date-format'
import { readValue } from './host-values'
import RangeView from './kvx-datetime-picker-range-view.vue'
import View from './kvx-datetime-picker-view.vue'
import { checkCls, getCls, iPickerMode, type PickerMode } from './picker-modes'
import { endAfter } from './range-end'

// Default values and the ten-year bounds derive from the current time, so the expected 2024, 2014
// and 2034 hold only with a fixed clock.
beforeEach(() => setClock(new Date(2024, 4, 1, 10, 30, 20)))
afterEach(() => setClock())

const Day = getCls('day')!

/** Turns the wheel that has the label to it. */
function turnTo(mode: iPickerMode, label: string) {
  // setIdx wants an index for every column, so the current ones are read first and a single one is
  // replaced. A label that no wheel offers gives column -1, and the lookup then throws.
  const rows = mode.getIdx()
  const column = mode.getCols().findIndex((labels) => labels.includes(label))
  rows[column] = mode.getCols()[column]!.indexOf(label)
  mode.setIdx(rows)
}

describe('the wheels', () => {
  // Wheels are clamped from coarse to fine, each against the units already settled. Turning
  // 2024-05-20 to June keeps day 20 at first; then the end bound 2024-06-05 applies, as year and
  // month now stand at it, and the day becomes 5.
  it.each([
    ['day', '2024-01-31', '', '', '2月', '2024-02-29'],
    ['day', '2024-05-20', '2024-05-10', '2024-06-05', '6月', '2024-06-05'],
    ['day', '2025-01-05', '2024-10-20', '2025-03-01', '2024年', '2024-10-20'],
    ['minute', '2024-05-11 08:05', '2024-05-10 08:15', '', '10日', '2024-05-10 08:15'],
    ['timeMinute', '08:30', '08:15', '18:00', '18时', '18:00'],
  ])('%s %s within "%s" and "%s", turned to %s: %s', (name, value, start, end, label, expected) => {
    const Mode = getCls(name)!
    const mode = new Mode(value, start, end)
    // The bounds must not have moved the value yet, so that the later change comes from the turn
    // alone.
    expect(Mode.format(mode.value)).toBe(value)
    turnTo(mode, label)
    expect(Mode.format(mode.value)).toBe(expected)
  })

  // A single fault makes setData drop all three entries: with crossed bounds the value 2024-07-01
  // goes, too, and today takes its place.
  it.each([
    ['nothing given', [], ['2024-05-01', '2014-01-01', '2034-12-31']],
    [
      'bounds alone move the value',
      ['', '2024-06-01', '2024-06-30'],
      ['2024-06-01', '2024-06-01', '2024-06-30'],
    ],
    [
      'bounds that cross are ignored',
      ['2024-07-01', '2024-06-30', '2024-06-01'],
      ['2024-05-01', '2014-01-01', '2034-12-31'],
    ],
  ])('%s', (_, given, expected) => {
    const { value, start, end } = new Day(...given)
    expect([value, start, end].map((date) => formatDate(date))).toEqual(expected)
  })
})

// Unreadable dates end the check before any order is compared. A text must equal its own formatted
// form, so 2024-5-7 fails for want of zeros.
it.each([
  [[undefined, '', undefined], []],
  [['2024-05-07', '2024-05-07', '2024-05-07'], []],
  [['/Date(1714492800000+0800)/', new Date(2020, 0, 1), ''], []],
  [
    ['2024-5-7', '', '2024-02-30'],
    ['value 不是合法的日期格式', 'end 不是合法的日期格式'],
  ],
  [
    ['2024-05-07', '2024-05-10', '2024-05-05'],
    ['可选结束时间早于可选开始时间', '选中时间早于可选开始时间', '选中时间晚于可选结束时间'],
  ],
])('checkData of %j', (given, faults) => {
  expect(Day.checkData(...(given as [string, string, string]))).toEqual(faults)
})

// A mode must extend the base directly, so even a subclass of a complete mode is refused. The
// unfinished class inherits all eight placeholders and gets the same message for each, which the
// Set folds into one.
it('only direct and complete modes pass', () => {
  class Grandchild extends Day {}
  class Unfinished extends iPickerMode {}
  expect(checkCls(Day)).toEqual([])
  expect(checkCls('week')).toEqual(['无此模式'])
  expect(checkCls(Grandchild)).toEqual(['当前模式未继承自 iPickerMode'])
  expect(new Set(checkCls(Unfinished as PickerMode))).toEqual(new Set(['方法未定义']))
})

// Without a bound the end is a day or an hour after the start, but 23:40 stays put instead of
// passing midnight. In these cases a bound at or after the start becomes the end.
it.each([
  ['day', '2024-05-10', '', '2024-05-11 00:00'],
  ['day', '2024-05-10', '2024-05-10', '2024-05-10 00:00'],
  ['minute', '2024-05-10 20:00', '2024-05-11 08:00', '2024-05-11 08:00'],
  ['timeMinute', '2024-05-10 22:15', '', '2024-05-10 23:15'],
  ['timeMinute', '2024-05-10 23:40', '', '2024-05-10 23:40'],
  ['timeMinute', '2024-05-10 17:30', '2024-05-10 18:00', '2024-05-10 18:00'],
])('%s: after a start at %s with the bound "%s" the end is %s', (mode, start, bound, end) => {
  const moment = endAfter(readDate(start), mode, bound ? readDate(bound) : undefined)
  expect(formatDate(moment, 'yyyy-MM-dd HH:mm')).toBe(end)
})

const moment = new Date(2024, 4, 1, 10, 30)
// Texts pass through the mode's parse and format, which cuts 10:30 off a day. For "1 May" the
// format yields an empty text, so the value stays as given.
it.each([
  ['string', 'day', '2024-05-01 10:30', '2024-05-01'],
  ['string', 'minute', '2024-05-01 10:30', '2024-05-01 10:30'],
  ['', 'timeMinute', '08:05', '08:05'],
  ['string', 'timeMinute', moment, '10:30'],
  ['string', 'day', '1 May', '1 May'],
  ['kvxDate', 'day', `/Date(${+moment}+0000)/`, `/Date(${+moment}+0800)/`],
  ['date', 'minute', '2024-05-01 10:30', moment],
  [undefined, 'day', '2024/5/1', '2024/5/1'],
])('type "%s", mode %s reads %s as %s', (type, mode, value, expected) => {
  expect(readValue(value, type, getCls(mode))).toEqual(expected)
})

it.each<[string, Component, Record<string, unknown>, string[]]>([
  ['wheels', View, { type: 'time', mode: 'week' }, ['无此模式', 'type 错误']],
  ['wheels', View, { type: 'date', value: '2024-05-01' }, ['value 格式错误']],
  ['wheels', View, { value: '2024-05-01', start: '2024-05-02' }, ['选中时间早于可选开始时间']],
  [
    'a range',
    RangeView,
    { startValue: '2024-05-02', endValue: '2024-05-01' },
    ['选中结束日期在选中开始日期之前'],
  ],
  ['a range', RangeView, { type: 'date', startValue: '2024-05-02' }, ['startValue 格式错误']],
  ['a range', RangeView, { mode: Day, endTxt: '止' }, ['范围开始 需要自定义文本']],
])('%s in place of which faults stand (%#)', async (_, view, props, faults) => {
  const report = vi.fn()
  const html = await renderToString(createSSRApp(view, { ...props, onChange: report }))
  // The alerts are collected in page order, so a missing, extra or misplaced fault fails the case.
  expect([...html.matchAll(/role="alert"[^>]*>([^<]*)</g)].map(([, text]) => text)).toEqual(faults)
  // With faults no wheels may appear, and the page must not be told of a change.
  expect(html).not.toContain('listbox')
  expect(report).not.toHaveBeenCalled()
})
