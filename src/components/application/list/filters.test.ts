/*
 * Checks which filters and options the bar offers, how choosing a kind rewrites the condition, and
 * how a span of dates is worded.
 */
import { expect, test } from 'vitest'
import { setClock } from '@/platform/clock'
import { filtersFor, nameOf, recentSpans, withOption } from './filters'

const titlesOf = (offer: Parameters<typeof filtersFor>[0]) => filtersFor(offer).map(({ title }) => title)
const optionsOf = (offer: Parameters<typeof filtersFor>[0], title: string) =>
  filtersFor(offer)
    .find((filter) => filter.title === title)!
    .options.map(({ text }) => text)

test('people choose among what they can have', () => {
  expect(titlesOf({ kinds: [0] })).toEqual(['状态', '出发时间'])
  expect(titlesOf({ kinds: [0, 4], hasReimbursement: true })).toEqual([
    '类型',
    '状态',
    '报销状态',
    '出发时间',
  ])
  // Kind 4 gets its option because kinds names it. The names come from applicationKinds, not from
  // the caller.
  expect(optionsOf({ kinds: [0, 4] }, '类型')).toEqual(['全部', '出差申请', '疗休养申请'])
  expect(optionsOf({ kinds: [], isRelevance: true }, '状态')).toEqual(['全部', '审核中', '已生效', '已关闭'])
})

test('one kind takes the place of all, and back', () => {
  // applyTypeIn is emptied once applyType names one kind, and gets the whole list back with ''.
  // The state filter is untouched either way.
  const cars = withOption({ state: '1' }, 'applyType', 1, [0, 1])
  expect(cars).toEqual({ state: '1', applyType: 1, applyTypeIn: [] })
  expect(withOption(cars, 'applyType', '', [0, 1])).toEqual({
    state: '1',
    applyType: '',
    applyTypeIn: [0, 1],
  })
})

test('the last week ends yesterday', () => {
  setClock(new Date(2024, 4, 10))
  const [week] = recentSpans()
  const [, startDate] = filtersFor({ kinds: [0] })
  // Month 4 is May: 7 days before the 10th is the 3rd, 1 day before is the 9th.
  expect(nameOf(startDate!, week!.dates)).toBe('2024-05-03至\n2024-05-09')
  setClock()
})
