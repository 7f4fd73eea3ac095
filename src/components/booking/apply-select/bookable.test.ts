/*
 * Checks which travel applications are offered for a booking and why others are not: dates,
 * states, ranks, credit, the means of transport and recuperation stays. The server is mocked and
 * the clock is set by the tests that depend on the day, so every date is reckoned from a fixed
 * "today". Most cases start from the same `trip` and `rules` and override only what they are
 * about.
 */
import { afterEach, expect, it, vi } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { setClock } from '@/platform/clock'
import { checkAllUsersCreditAuditControl } from '@/utils/gates/booking-rules'
import { toolRefusal, type BookingKind } from '@/utils/gates/travel-tools'
import { checkIsExistRecuperationOrder, onlyBookable } from './bookable'

/**
 * Hoisted because the mock of the API below refers to it before the module's own constants exist.
 */
const server = vi.hoisted(() => ({ recuperationOrderListOfApply: vi.fn(), getTravelApply: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
// Puts the clock back, so that a day set in one test doesn't reach the next.
afterEach(() => setClock())

/**
 * Nothing is bound to dates and no flight has to be asked for, so a case that fails does so by
 * what it overrides.
 */
const rules = {
  isBound: false,
  control: '2',
  daysBefore: 0,
  daysAfter: 3,
  isFlightAskedFor: false,
  hasCreditControl: false,
  isEmergencyOpen: false,
}
/**
 * Ends on May 10; with three days after, May 13 is the last day for a bound booking and May 14 is
 * too late.
 */
const trip: TravelApply = {
  applyType: '0',
  endDate: '2047-05-10',
  travelApplyUsers: [{ userId: 1, rankName: '其他员工' }],
}

/** On its last day from 22:00 to 02:00. */
const nightRide = { id: 7, applyType: 1 }
/**
 * The end lies before the start on the clock, so it belongs to the next day: the ride of May 10
 * lasts until 02:00 on May 11. At 01:30 it is still offered, at 02:00 no longer.
 */
const hours = { id: 7, startTime: '22:00', endTime: '02:00' }

// The columns are the case, what is to be booked, today, the changed rules, the changed
// application and whether it is offered.
it.each<[string, BookingKind, string, Partial<typeof rules>, TravelApply, boolean]>([
  ['the last of the days after', 'train', '2047-05-13', { isBound: true }, {}, true],
  ['a day later', 'train', '2047-05-14', { isBound: true }, {}, false],
  ['whenever it is weakly bound', 'train', '2047-05-14', { isBound: true, control: '1' }, {}, true],
  ['a car in any case', 'useCar', '2047-05-14', { isBound: true, control: '' }, {}, false],
  ['an application for a car, for a car', 'useCar', '2047-05-01', {}, { applyType: 1 }, true],
  [
    'a night ride after midnight',
    'useCar',
    '2047-05-11T01:30',
    { isBound: true, daysAfter: 0 },
    nightRide,
    true,
  ],
  [
    'a night ride that is over',
    'useCar',
    '2047-05-11T02:00',
    { isBound: true, daysAfter: 0 },
    nightRide,
    false,
  ],
  ['an application for a car, for a flight', 'flight', '2047-05-01', {}, { applyType: 1 }, false],
  [
    'a rank that has not asked to fly',
    'flight',
    '2047-05-01',
    { isFlightAskedFor: true },
    { openBookFlight: 0 },
    false,
  ],
  ['one that has', 'flight', '2047-05-01', { isFlightAskedFor: true }, { openBookFlight: '1' }, true],
  ['a trip that was refused', 'hotel', '2047-05-01', {}, { state: '3' }, false],
  ['a trip that was cancelled', 'hotel', '2047-05-01', {}, { state: 1, isCanceledTrip: 1 }, false],
  ['a hotel, without asking to fly', 'hotel', '2047-05-01', { isFlightAskedFor: true }, {}, true],
])('is offered or not: %s', async (_, kind, today, special, application, isOffered) => {
  server.getTravelApply.mockResolvedValue({ code: 0, data: hours })
  // A day without a time means nine in the morning, and both forms are read as local time.
  setClock(() => new Date(today.includes('T') ? today : `${today}T09:00`).getTime())
  // One application goes in, so the length of the result is 1 or 0, just what `Number` makes of
  // the flag.
  expect(await onlyBookable([{ ...trip, ...application }], kind, { ...rules, ...special })).toHaveLength(
    Number(isOffered),
  )
})

// A row may lack `openBookFlight`, and the application is then read for it. If that reading fails,
// the row stays on offer: only an answer that doesn't ask for flights removes it.
it.each<[string, object, boolean]>([
  ['asks for flights', { code: 0, data: { id: 7, openBookFlight: '1' } }, true],
  ['says nothing of them either', { code: 0, data: { id: 7 } }, false],
  ['can’t be read now', { code: 503, data: null, message: 'busy' }, true],
])('where a row says nothing of flights, the application counts: it %s', async (_, answer, isOffered) => {
  server.getTravelApply.mockResolvedValue(answer)
  // The row has an id but no word on flights, which is what leads to the further reading.
  const found = await onlyBookable([{ ...trip, id: 7 }], 'flight', { ...rules, isFlightAskedFor: true })
  expect(found).toHaveLength(Number(isOffered))
})

// In state 2, credit counts only under control. One traveller with 5 is enough even beside one
// with 4, given as number or text; a row that tells no credit passes, and before the first
// approval even 9 doesn't help.
it.each<[string, boolean, TravelApply, boolean]>([
  ['in effect', false, { state: 1 }, true],
  [
    'in review without control',
    false,
    { state: '2', travelApplyUsers: [{ userId: 1, creditFraction: 9 }] },
    false,
  ],
  [
    'one traveller with enough credit',
    true,
    {
      state: 2,
      travelApplyUsers: [
        { userId: 1, creditFraction: 4 },
        { userId: 2, creditFraction: '5' },
      ],
    },
    true,
  ],
  ['a row that tells no credit', true, { state: 2, travelApplyUsers: [{ userId: 1 }] }, true],
  ['nobody with enough', true, { state: 2, travelApplyUsers: [{ userId: 1, creditFraction: 4 }] }, false],
  [
    'nobody has agreed yet',
    true,
    { state: 2, unFirstApproved: true, travelApplyUsers: [{ userId: 1, creditFraction: 9 }] },
    false,
  ],
])('can be used or not: %s', (_, hasControl, application, isUsable) => {
  expect(checkAllUsersCreditAuditControl(hasControl, application)).toBe(isUsable)
})

// The columns are the kind of booking, the transport that the application names and the refusal,
// which is empty where booking is allowed. The same "特殊" lets a flight pass but not a hotel.
it.each<[BookingKind, string, string]>([
  ['flight', '火车', '资源未选择，不可预订飞机。'],
  ['flight', '特殊', ''],
  ['train', '火车', ''],
  ['hotel', '特殊', '资源未选择，不可预订酒店。'],
  ['useCar', '火车', '资源未选择，不可预订用车。'],
])('a %s for an application that names "%s"', (kind, transportation, refusal) => {
  // The label opens the refusal, and the names stand in the order of flight, train, hotel and car.
  const tools = { label: '资源', names: ['飞机', '火车', '酒店', '用车'] }
  expect(toolRefusal({ transportation }, kind, tools)).toBe(refusal)
  // An application of type 1 lets a car be booked whatever transport it names, so even the cases
  // refused above give an empty text here.
  expect(toolRefusal({ transportation, applyType: 1 }, 'useCar', tools)).toBe('')
})

// One stay that counts is enough. Status 14 doesn't count, and 10 counts only if its check-in has
// already passed, as in the last case.
it.each<[string, object[], boolean]>([
  ['none', [], false],
  ['booked', [{ orderStatus: 3 }], true],
  ['cancelled', [{ orderStatus: 14 }], false],
  ['given back', [{ orderStatus: '10' }], false],
  ['given back, and another one booked', [{ orderStatus: 10 }, { orderStatus: 5 }], true],
  ['given back by somebody who is there', [{ orderStatus: 10, checkinDate: '2047-05-09 00:00:00' }], true],
])('the way to a recuperation follows its stay: %s', async (_, stays, isThere) => {
  setClock(new Date('2047-05-10T08:00+08:00'))
  // Check-in is tomorrow by the clock set above unless a case says otherwise; only the last one,
  // on May 9, has already begun.
  const rows = stays.map((stay) => ({ checkinDate: '2047-05-11', ...stay }))
  server.recuperationOrderListOfApply.mockResolvedValue({ code: 0, data: { rows } })
  expect(await checkIsExistRecuperationOrder({})).toBe(isThere)
})
