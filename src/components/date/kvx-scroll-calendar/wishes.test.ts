/*
 * Runs `faultsIn` over a table of wishes and compares the whole list of messages, so that their
 * wording and their order both count.
 */
import { expect, test } from 'vitest'
import { faultsIn, type Wishes } from './wishes'

/**
 * Each row spreads this first, so that it can override one end, as `startValue: ''` does.
 */
const range = { range: true, startValue: '2024-05-07', endValue: '2024-05-09' }

test.each<[Wishes, string[]]>([
  [{}, []],
  [{ ...range, start: '2024-05-01', end: '2024-05-31' }, []],
  [{ mode: 'minute', type: 'text' }, ['type 错误', '无此模式']],
  [{ type: 'date', value: '2024-05-07' }, ['value 格式错误']],
  [{ start: '2024-02-30' }, ['可选开始时间 不是合法的日期格式']],
  [{ start: '2024-05-10', value: '2024-05-07' }, ['选中时间 早于 可选开始时间']],
  [{ ...range, end: '2024-05-08' }, ['可选结束时间 早于 选中结束时间']],
  [{ ...range, startValue: '' }, ['仅有选中结束时间，无选中开始时间']],
  [{ ...range, start: '2024-05-07', end: '2024-05-07', endValue: '' }, ['可选区间最少2天']],
])('%o: %j', (wishes, faults) => expect(faultsIn(wishes)).toEqual(faults))
