/*
 * Pins down the texts that approvers read on decided and waiting bills: flight and hotel
 * standards, travellers and waiting time. The expected values are the Chinese texts themselves, so
 * a change in the language files can break these tests, too.
 */
import { expect, test, vi } from 'vitest'
import type { WaitingBill } from '@/api/records/approval'
import * as clock from '@/platform/clock'
import { timeWaited } from './time-waited'
import { decidedRow, firstTraveller, flightStandard } from './decided-row'

test.each<[WaitingBill, string]>([
  [{ chaibiaodiscount: 10, cabinName: '豪华头等舱' }, '差标：头等舱 | 全价'],
  [{ chaibiaodiscount: '8.5', cabinName: '超级经济舱' }, '差标：经济舱 | 8.5折'],
  [{ chaibiaodiscount: 9, cabinName: '公务舱' }, '差标：商务舱 | 9折'],
  [{ chaibiaodiscount: '全价', cabinName: '经济舱' }, '差标：经济舱 | 全价'],
  [{ chaibiaodiscount: 'null', cabinName: '经济舱' }, '差标：-'],
])('the flight standard of %o', (bill, text) => expect(flightStandard(bill)).toBe(text))

test('hotels name their average night and what is beyond the standard', () => {
  const hotel = { totalAmount: 900, liveCount: 2, startDate: '2024-03-01 08:00', endDate: '2024-03-03 20:00' }
  expect(decidedRow('10002', { ...hotel, chaibiaodiscount: 400 })).toMatchObject({
    price: '均价 ￥450',
    hint: '超出差标 ￥50',
  })
  // An average of exactly the standard, 900 / 2 = 450, gives no hint at all rather than one of 0.
  expect(decidedRow('10002', { ...hotel, chaibiaodiscount: 450 }).hint).toBeUndefined()
  // Both the first and the last day count; in an array, `toContain` wants a whole line, not a part
  // of one.
  expect(decidedRow('10001', hotel).lines).toContain('共3天')
})

test('travellers of a cost confirmation', () => {
  const people = ['李岚', '陈屿', '孙淼'].map((userCnName) => ({ userCnName }))
  expect([3, 1, 0].map((count) => firstTraveller({ travelApplyUsers: people.slice(0, count) }))).toEqual([
    '李岚等3人',
    '李岚',
    '',
  ])
})

// Units are rounded down, so 90 minutes are one hour. Below a minute, or with a clock that runs
// behind, the date stands instead.
test.each([
  [90, '已停留1小时'],
  [8 * 24 * 60, '已停留1周'],
  [45 * 24 * 60, '已停留1月'],
  [400 * 24 * 60, '已停留1年'],
  [0.5, '2031年03月03日\u{A0}08:00传递'],
  [-5, '2031年03月03日\u{A0}08:00传递'],
])('after %d minutes a bill shows %s', (minutes, text) => {
  // The offset is written out here but not in the bill's time, so `timeWaited` has to read that as
  // +08:00 wherever the test runs.
  vi.spyOn(clock, 'timestamp').mockReturnValue(Date.parse('2031-03-03T08:00+08:00') + minutes * 60_000)
  expect(timeWaited('2031-03-03 08:00:00')).toBe(text)
})
