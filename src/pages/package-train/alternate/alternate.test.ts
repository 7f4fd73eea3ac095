/*
 * Checks the rules around waiting for a sold-out train: which deadlines are offered, how far apart
 * wished days may lie, how wishes are sorted, matched to a level and shown with their arrival, and
 * how the list of waits is gathered from its pages. Cases that depend on the present pin the clock
 * before they call anything. The list of waits is read through a spy that stands in for the
 * platform's call.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { allCalls } from '@/api/all-calls'
import type { User } from '@/api/records/people'
import type { Train } from '@/api/records/train'
import type { TrainSearch } from '@/api/records/train-booking'
import type { Wish } from '@/api/records/waitlist'
import { firstObjection } from '@/components/form/checks'
import { setClock } from '@/platform/clock'
import { newWaitForm, waitSteps } from '../alternate-order/form'
import { deadlinesFor } from './deadlines'
import { listWaits } from './waiting'
import { areDaysApart, inOrder, landingOf, levelOf } from './wishes'

// The clock is shared, so a moment pinned by one test would otherwise carry over into the next.
afterEach(() => setClock())

test.each([
  [
    '2 days and 5 hours',
    '2025-05-22 14:00',
    '开车前2天 开车前1天 开车前12小时 开车前6小时 开车前3小时 开车前2小时',
  ],
  ['exactly 1 day', '2025-05-21 09:00', '开车前12小时 开车前6小时 开车前3小时 开车前2小时'],
  ['2 hours', '2025-05-20 11:00', ''],
])('%s before the first train, the railway can look until %s', (_, first, offered) => {
  setClock(new Date('2025-05-20T09:00+08:00'))
  // The earlier departure counts, wherever it stands in the list. From 20 May 09:00 to 22 May
  // 14:00 are 53 hours: 2 days (48) fit, 3 days (72) don't. With exactly 24 hours left, 1 day is
  // gone too, as a lead must be strictly shorter than the time left.
  const names = deadlinesFor(['2025-06-20 09:00', first]).map(({ name }) => name)
  expect(names.join(' ')).toBe(offered)
})

test('a deadline that was chosen yesterday may be over by the time the form is sent', async () => {
  setClock(new Date('2025-05-20T09:00+08:00'))
  // Departure is 23 hours after the pinned moment, so the deadline of one day chosen below no
  // longer fits.
  const train = { startDate: '20250521', startTime: '08:00', fromStation: {}, toStation: {} } as Train
  const passengers = [
    { userId: 1, userCnName: '李岚', idNumber: '110101199003070000', mobilePhone: '13800002001' },
  ]
  const search = { passengers, applyOrder: { id: 1, reason: '拜访客户' } } as unknown as TrainSearch
  const form = newWaitForm([{ train, seat: { code: 'O', name: '二等座', count: 0 } }], search)
  Object.assign(form, {
    settings: { ...form.settings, isOpen: true },
    rank: { isApplyRelation: 1 },
    deadline: '1d',
  })
  expect(await firstObjection(form, waitSteps(vi.fn()))).toMatchObject({ field: 'deadline' })
})

test.each([
  [['20250531', '20250601', '20250531'], false],
  [['20250520', '20250522'], true],
  [['20250520', '20250521', '20250522'], true],
])('wishes for %s lie too far apart: %s', (days, expected) => {
  const seat = { code: 'O', name: '二等座', count: 0 }
  // The repeated 31 May collapses, which leaves two days, one apart, across the end of a month.
  expect(areDaysApart(days.map((startDate) => ({ train: { startDate } as Train, seat })))).toBe(expected)
})

const wish = (trainNum: string, trainDate: string, takeoffTime: string, batchOrderStatus = 2) =>
  ({ trainNum, trainDate, takeoffTime, cabin: 'O', batchOrderStatus }) as Wish

test('the wish that came true leads, the others follow by departure', () => {
  const wishes = [
    wish('G1', '2025-05-21', '18:00'),
    wish('G2', '2025-05-20 00:00:00', '09:00'),
    wish('G3', '2025-05-22', '07:00', 1),
    wish('G4', '2025-05-20', '07:30'),
  ]
  // G3 leads by its status 1 despite the latest date. G4 precedes G2 by 07:30 against 09:00, since
  // the midnight in G2's date is cut off before comparing.
  expect(inOrder(wishes).map(({ trainNum }) => trainNum)).toEqual(['G3', 'G4', 'G2', 'G1'])
})

test('a train is known by each of its numbers, on its own day', () => {
  const chances = [{ trainNum: 'G1/G4', cabin: 'O', trainDate: '2025-05-20 00:00:00', level: 2 }]
  const levels = ['2025-05-20', '2025-05-21'].map((day) => levelOf(chances, wish('G4', day, '09:00')))
  expect(levels).toEqual([2, undefined])
})

test.each([
  ['08:00', '12:30', undefined, '12:30'],
  ['22:10', '07:30', undefined, '次日07:30'],
  ['22:10', '23:30', '20250521', '次日23:30'],
  ['22:10', '07:30', '2025-05-22 00:00:00', '05月22日 07:30'],
])('a train that leaves at %s arrives at %s (day: %s): %s', (takeoffTime, landingTime, endDate, shown) => {
  setClock(new Date('2025-05-20T09:00+08:00'))
  // Without an end day, 07:30 is below 22:10 and so means the next day; 23:30 is not, and needs
  // the given day to say so.
  expect(landingOf({ ...wish('Z1', '2025-05-20', takeoffTime), landingTime, endDate })).toBe(shown)
})

test('a platform that counts more waits than it gives keeps nobody from those that it gives', async () => {
  const rows = [{ orderNum: 'HB1', orderStatus: '4' }]
  // The total promises two rows, but page 2 comes back empty.
  const answer = async ({ pageNum }: { pageNum: number }) =>
    ({ code: 200, data: { total: 2, rows: pageNum === 1 ? rows : [] } }) as never
  vi.spyOn(allCalls, 'getHbOrderList').mockImplementation(answer as never)
  expect(await listWaits({ userCnName: '李岚', mobilePhone: '13800002001' } as User)).toEqual(rows)
})
