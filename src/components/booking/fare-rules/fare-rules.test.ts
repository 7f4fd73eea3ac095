/*
 * Pins down how fees are read from policies and shown: `feeTable` gives rows only if changes and
 * refunds name the same periods, `feeText` tells a fee of zero from a missing one, and `ruleAt`
 * finds the rule for a moment.
 */
import { expect, it } from 'vitest'
import { feeTable, feeText, ruleAt } from './fare-rules'

const list = (...rules: [time: string, fee: number][]) =>
  JSON.stringify(rules.map(([time, fee]) => ({ time, fee })))

// In the first row the refunds come in another order than the changes: they are matched by `time`,
// not by position, and the rows keep the order of the changes.
it.each([
  [
    'fees of the same periods',
    { changePolicy: list(['A', 50], ['B', 100]), backPolicy: list(['B', 200], ['A', 90]) },
    [
      { time: 'A', change: 50, refund: 90 },
      { time: 'B', change: 100, refund: 200 },
    ],
  ],
  [
    'those of an order',
    { changePolicy: list(['A', 50]), backPolicy: '', refundPolicy: list(['A', 90]) },
    [{ time: 'A', change: 50, refund: 90 }],
  ],
  ['nothing of other periods', { changePolicy: list(['A', 50]), backPolicy: list(['B', 200]) }, undefined],
  [
    'nothing where one is told in words',
    { changePolicy: list(['A', 50]), backPolicy: '不得退票' },
    undefined,
  ],
  ['nothing of an empty list', { changePolicy: '[]' }, undefined],
])('the table of fees shows %s', (_, policy, rows) => {
  expect(feeTable(policy)).toEqual(rows)
})

it.each([
  [0, '￥0/人'],
  ['', '-'],
  [undefined, '-'],
])('a fee of %j reads %s', (fee, text) => expect(feeText(fee)).toBe(text))

// 08:30:00 is both the end of the first rule and the start of the second; an end is exclusive, so
// it costs 200. The last rule has no end and still holds on the 11th.
it.each([
  ['2027-05-08 08:29:59', 100],
  ['2027-05-08 08:30:00', 200],
  ['2027-05-11 00:00:00', 400],
])('at %s a ticket costs %d to give back', (time, fee) => {
  const rules = [
    { fee: 100, start: '', end: '2027-05-08 08:30:00' },
    { fee: 200, start: '2027-05-08 08:30:00', end: '2027-05-10 04:30:00' },
    { fee: 400, start: '2027-05-10 04:30:00', end: '' },
  ]
  expect(ruleAt(rules, time)?.fee).toBe(fee)
  expect(ruleAt([{ time: '起飞前', fee: 100 }], time)).toBeUndefined()
})
