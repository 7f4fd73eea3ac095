/*
 * Checks what `costLine` makes of a cost's kind and state, and how `toTheHundredth` writes
 * amounts. Rows are matched partially, so a field that a row leaves out is not checked.
 */
import { expect, test } from 'vitest'
import type { TripCost } from '@/api/records/push'
import { toTheHundredth } from '../amount'
import { costLine } from './cost-line'

const year = new Date().getFullYear()
const way = { startCity: '北京', endCity: '上海', startDate: `${year}-03-02`, takeOffTime: '08:20' }

// Both timed rides end as 18:05: one has the minute in `startDate`, the other has a bare day,
// which reads as midnight and so takes `takeOffTime`. Kind 99 has no entry and falls back to empty
// texts.
test.each<[string, Partial<TripCost>, object]>([
  ['a flight', { typeId: 0, ...way }, { title: '北京 → 上海', date: '03月02日 08:20' }],
  ['a changed train', { typeId: '6', orderType: 'G', ...way }, { mark: { text: '改', badge: 'badge-c1' } }],
  [
    'a room given back',
    { typeId: 1, orderType: 'T', hotelName: '江畔', startDate: `${year}-03-02`, endDate: `${year}-03-04` },
    { title: '江畔', date: '03月02日 - 03月04日', mark: { text: '退', badge: 'badge-c3' } },
  ],
  [
    'a receipt',
    { typeId: 2, costType: '打车', startDate: `${year}-03-02` },
    { title: '打车', date: '03月02日' },
  ],
  ['a ride', { typeId: 7, ...way, startDate: `${year}-03-02 18:05:00` }, { date: '03月02日 18:05' }],
  [
    'a ride, its time apart',
    { typeId: 7, startDate: `${year}-03-02`, takeOffTime: '18:05' },
    { date: '03月02日 18:05' },
  ],
  ['a ride to nowhere', { typeId: 7, startCity: '北京', endCity: '' }, { title: '北京' }],
  ['a kind that nobody knows', { typeId: 99, ...way }, { icon: undefined, title: '', date: '' }],
])('%s', (_, cost, line) => {
  expect(costLine({ id: 1, ...cost } as TripCost)).toMatchObject(line)
})

// Numeric text counts as a number, null as zero, and a minus sign goes before the currency sign.
test.each([
  [553.5, '￥553.50'],
  ['980', '￥980.00'],
  [-490, '-￥490.00'],
  [null, '￥0.00'],
])('%s reads %s', (amount, text) => {
  expect(toTheHundredth(amount)).toBe(text)
})
