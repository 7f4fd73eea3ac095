/*
 * Tests the list's rows, filter and chips on four trains that cover the edges: a departure a
 * minute before a quarter ends, seat counts given as text, a seat without a price, and a train
 * without seats.
 */
import { expect, it } from 'vitest'
import type { Train } from '@/api/records/train'
import { chipsFor, filterGroups, filterRows, isChipOn, tapChip, toRows } from './rows'

const seat = (code: string, price: number | undefined, count: number | string) => ({
  code,
  name: code,
  price,
  count,
})
const train = (trainNo: string, startTime: string, from: string, seats: ReturnType<typeof seat>[] | null) =>
  ({
    trainNo,
    startDate: '20270105',
    startTime,
    arriveTime: '12:00',
    lastTime: '02:00',
    fromStation: { name: from, code: from },
    toStation: { name: '上海', code: 'SHH' },
    trainSeatList: seats,
  }) as Train

/**
 * G1 has 0 and '3' left, which makes 3. K3 has 7 and 2, which makes 9, and its price is 156
 * because the unpriced seat sorts last. C4 has null for seats and ends with no price and 0 left.
 */
const rows = toRows([
  train('G1', '05:59', '北京南', [seat('O', 553.5, 0), seat('M', 933, '3')]),
  train('D2', '06:00', '北京', [seat('O', 300, '0')]),
  train('K3', '18:00', '北京', [seat('1', undefined, 7), seat('3', 156, 2)]),
  train('C4', '23:00', '北京南', null),
])
const numbers = (all: readonly Train[]) => all.map(({ trainNo }) => trainNo).join()

it('rows know their cheapest seat, and what is left', () => {
  expect(rows.map(({ price, left }) => [price, left])).toEqual([
    [553.5, 3],
    [300, 0],
    [156, 9],
    [undefined, 0],
  ])
})

// Values within one group are alternatives, while groups must be met together. An empty list, as
// for end, asks nothing.
it.each([
  [{ time: ['0'] }, 'G1'],
  [{ time: ['1'] }, 'D2'],
  [{ type: ['G', 'C', 'D'] }, 'G1,D2,C4'],
  [{ left: ['1'] }, 'G1,K3'],
  [{ start: ['北京南'], end: [] }, 'G1,C4'],
  [{ seat: ['O'], left: ['1'] }, 'G1'],
])('%o lets %s through', (choices, expected) => {
  expect(numbers(filterRows(rows, choices))).toBe(expected)
})

it('trains without a letter are of one type', () => {
  const trains = ['1461', '6063', 'K3'].map((number) => train(number, '08:00', '北京', null))
  const types = filterGroups(toRows(trains), [{ typeCode: 'K', typeName: '快速' }]).find(
    ({ name }) => name === 'type',
  )!
  // 1461 and 6063 share one option, so the three trains give two.
  expect(types.options.map(({ text }) => text)).toEqual(['其他', '快速'])
  const [{ value } = { value: '' }] = types.options
  expect(numbers(filterRows(toRows(trains), { type: [value] }))).toBe('1461,6063')
})

it('a chip sets the filter’s choices, and shows what the filter has set', () => {
  // The skipped second chip is the one for trains with seats left; the last two are the Beijing
  // stations.
  const [fast, , first, second] = chipsFor(rows) as [never, never, never, never]
  const chosen = tapChip({ type: ['K'] }, fast)
  expect(chosen).toEqual({ type: ['G', 'C', 'D'] })
  expect(tapChip(chosen, fast)).toEqual({ type: [] })
  // D alone lights the chip and so do G with C, but G alone doesn't.
  expect([['G', 'C'], ['D'], ['G']].map((type) => isChipOn({ type }, fast))).toEqual([true, true, false])
  expect(tapChip(tapChip({}, first), second)).toEqual({ start: ['北京南', '北京'] })
  // There is one station to arrive at: nothing to choose.
  expect(chipsFor(rows)).toHaveLength(4)
})
