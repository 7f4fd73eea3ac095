/*
 * Checks which objection, if any, meets a wish to book, with every server call replaced by a mock.
 * Before each test the mocks describe a company with its controls switched on and people with
 * nothing outstanding, so the basic `trip` passes. A test then changes part of the wish or single
 * answers, and `told` runs the same wish through `tripRules` and `bookingRules`.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * `vi.mock` is moved above the imports, so the object that its factory returns has to be hoisted
 * as well.
 */
const server = vi.hoisted(() => ({
  getSystemParameters: vi.fn(),
  getBatchParamSetting: vi.fn(),
  getConfirmOrderByLimitDay: vi.fn(),
  findAllByMobilePhones: vi.fn(),
  getOverTimeApplyByUserId: vi.fn(),
  getConfirmOrderByApplyId: vi.fn(),
  getUserByIdUser: vi.fn(),
  getUserForbiddenCondition: vi.fn(),
  filterConsumeUnConfirmUser: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import { bookingRules, objectionToBooking, tripRules, type Wish } from './booking-rules'

/**
 * Replaces the whole answer: a parameter that isn't named here is absent afterwards, not left as
 * it was.
 */
const set = (parameters: Record<string, string>) =>
  server.getSystemParameters.mockResolvedValue({
    code: 0,
    data: Object.entries(parameters).map(([paramName, paramValue]) => ({ paramName, paramValue })),
  })
const tools = {
  paramKey: 'IS_OPEN_TRATOOLS_CONTROL',
  paramValue: 'true',
  parameterSettingSubs: [{ paramKey: 'IS_OPEN_TRATOOLS_CONTROL_STRENDTH', paramValue: '1' }],
  parameterSubitems: [{ paramName: '飞机', paramValue: 'true' }],
}
/**
 * The credit differs on purpose: in review, 4 is too little for a flight, while 9 is enough for a
 * car.
 */
const staff = { userId: 1, userCnName: '甲', rankName: '其他员工', creditFraction: 4, mobilePhone: '130' }
const head = { userId: 2, userCnName: '乙', rankName: '部门经理', creditFraction: 9, mobilePhone: '131' }
const trip: Wish = {
  kind: 'flight',
  application: { state: 1, transportation: '飞机', openBookFlight: 1 },
  people: [staff, head],
}

beforeEach(() => {
  // `TRUE` in capitals has to count as switched on, too; the cases about `openBookFlight` depend
  // on it.
  set({
    CREDIT_AUDIT_CONTROL: 'true',
    IS_OPEN_BOOK_FLIGHT: 'TRUE',
    IS_OPEN_ORDER_CONFIRM: 'true',
    IS_OPEN_LIMITATION_CONTROL: 'true',
    IS_OPEN_APPLY_CONFIRM: 'true',
  })
  // Answers the same for any id, but `trip` has none. It therefore matters in the case that adds
  // id 7.
  server.getConfirmOrderByApplyId.mockResolvedValue({ code: '200', data: '1' })
  server.getBatchParamSetting.mockResolvedValue({ code: 0, data: [tools] })
  server.getConfirmOrderByLimitDay.mockResolvedValue({ code: 0, data: { total: '0' } })
  server.findAllByMobilePhones.mockResolvedValue({ code: 0, data: [] })
  server.getOverTimeApplyByUserId.mockResolvedValue({ code: 200, data: {} })
  server.filterConsumeUnConfirmUser.mockResolvedValue({ code: 0, data: [] })
})

/** What is told once a trip is chosen, and at its search. */
const told = async (wish: Wish) => {
  const answers = [tripRules, bookingRules].map(
    async (rules) => (await objectionToBooking(wish, rules))?.text,
  )
  return Promise.all(answers)
}

// Each row is spread over `trip` one level deep, so a row's `application` replaces the whole of
// it; rows that need the rest spread `trip.application` themselves. Without `openBookFlight`, the
// people decide when the objection comes: with 乙 among them it waits for the search, with 甲 alone
// it comes at once. A missing value counts like 0.
test.each<[string, Partial<Wish>, atFirst: string | undefined, atLast: string | undefined]>([
  ['a trip in effect', {}, undefined, undefined],
  ['one that was cancelled', { application: { isCanceledTrip: 1 } }, '已取消', '已取消'],
  ['one by train', { application: { transportation: '火车' } }, '不可预订飞机', '不可预订飞机'],
  [
    'a train without asking to fly',
    { kind: 'train', application: { openBookFlight: 0, transportation: '火车' } },
    undefined,
    undefined,
  ],
  [
    'a flight that only one may take',
    { application: { ...trip.application, openBookFlight: '0' } },
    undefined,
    '未申请预订机票',
  ],
  [
    'a flight of which the trip says nothing',
    { application: { state: 1, transportation: '飞机' } },
    undefined,
    '未申请预订机票',
  ],
  [
    'a flight that nobody may',
    { application: { ...trip.application, openBookFlight: 0 }, people: [staff] },
    '未申请预订机票',
    '未申请预订机票',
  ],
  [
    'little credit while in review',
    { application: { ...trip.application, state: '2' }, people: [staff] },
    '信誉分不足',
    '信誉分不足',
  ],
  [
    'credit that nobody tells while in review',
    { application: { ...trip.application, state: 2 }, people: [{ userId: 1 }] },
    '信誉分不足',
    '信誉分不足',
  ],
  [
    'a car while in review, by good credit',
    { kind: 'useCar', application: { state: 2, travelApplyUsers: [head] }, people: [head] },
    undefined,
    undefined,
  ],
  [
    'a car before anybody has agreed',
    { kind: 'useCar', application: { state: 2, unFirstApproved: true, travelApplyUsers: [head] } },
    '未审核通过',
    '未审核通过',
  ],
  [
    'a trip whose bookings were confirmed',
    { application: { ...trip.application, id: 7 } },
    '无法再次使用',
    '无法再次使用',
  ],
  ['no application at all', { application: undefined }, undefined, undefined],
])('%s', async (_, more, atFirst, atLast) => {
  const found = await told({ ...trip, ...more })
  // An expected undefined stays undefined, so a case without objection fails on any text at all.
  expect(found).toEqual([atFirst, atLast].map((text) => text && expect.stringContaining(text)))
})

test('who has orders to confirm is named, if the company insists on it, and the other reasons wait', async () => {
  // The count is the person's own id, 1 or 2, so both have orders to confirm.
  server.getConfirmOrderByLimitDay.mockImplementation(async ({ userId }) => ({
    code: 0,
    data: { total: userId },
  }))
  server.filterConsumeUnConfirmUser.mockResolvedValue({ code: 0, data: [1] })
  expect((await told(trip))[1]).toContain('【甲、乙】存在尚未确认的订单')
  // This drops the other switches, among them the one that insists on confirmed orders. The next
  // reason then comes up, which names only 甲, the user 1 reported above.
  set({ IS_OPEN_ORDER_CONFIRM: 'true' })
  expect((await told(trip))[1]).toContain('甲存在未确认的订单')
})

test('whoever is barred for earlier trips books nothing, whether the form knows his number or not', async () => {
  // The people in the wish carry no `dxid`, so it has to be looked up: user 2 becomes `D2`, the
  // one number that is barred.
  server.getUserByIdUser.mockImplementation(async ({ userId }) => ({
    code: 0,
    data: { cid: 1, dxid: `D${userId}` },
  }))
  server.getUserForbiddenCondition.mockImplementation(async ({ dxid }) => ({ code: 0, data: dxid === 'D2' }))
  // The bar has no effect yet, as `USER_FORBIDDEN` isn't among the parameters.
  expect(await told(trip)).toEqual([undefined, undefined])
  set({ USER_FORBIDDEN: 'true' })
  expect(await told(trip)).toEqual([undefined, expect.stringContaining('乙未在2个月内')])
})

test('a company whose settings nobody can read lets nobody pass', async () => {
  // The failure has to reach the caller. Swallowed, it would look like undefined, which means that
  // nothing stands against the booking.
  server.getSystemParameters.mockRejectedValue('lost')
  await expect(objectionToBooking(trip, bookingRules)).rejects.toBe('lost')
})
