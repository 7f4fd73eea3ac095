/*
 * Runs `bookRide` against a faked platform and looks at how it ends: with a dialog in
 * `dialogState`, with one navigation to the supplier's page, or with a rejection. Objections come
 * first, then who is in and the rider's number, then as a rule the announcement by
 * `createApplyNew`, and then `bookCar`. Dialogs and call lists are shared by the tests and emptied
 * after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/**
 * `vi.mock` is moved above the imports, so the functions its factory hands out have to exist by
 * then, which a plain constant wouldn't.
 */
const server = vi.hoisted(() => ({
  getCarUsedTripCountByApplyId: vi.fn(),
  getLoginContext: vi.fn(),
  getInfoByUserIdAndCid: vi.fn(),
  createApplyNew: vi.fn(),
  bookCar: vi.fn(),
  getSystemParameters: vi.fn(),
  getUserForbiddenCondition: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import type { CarRule, CarScene } from '@/api/records/car'
import { dialogState } from '@/platform/dialogs'
import { pageNav } from '@/platform/navigation'
import { bookRide } from './book-ride'

const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
const done = { code: 0, data: { code: '200', data: 'https://cars.example/ride' } }
const refusal = { code: 0, data: { code: '500', message: '不在用车时间内' } }
const source = { sourceCode: 'a', sourceName: '青行专车' }
const rider = { userId: 3, userCnName: '李岚', cid: 1, dxid: 'DX3' }

beforeEach(() => {
  // Two rides are taken: a limit of 3 leaves room since 3 > 2, a limit of 2 doesn't.
  server.getCarUsedTripCountByApplyId.mockResolvedValue(2)
  server.getLoginContext.mockResolvedValue({ userVO: { userId: 3, cid: 1 } })
  server.getInfoByUserIdAndCid.mockResolvedValue({ code: 0, data: null })
  server.createApplyNew.mockResolvedValue(done)
  server.bookCar.mockResolvedValue(done)
  server.getSystemParameters.mockResolvedValue({ code: 0, data: [] })
})
afterEach(() => {
  dialogState.modals = []
  // Empties the call lists but keeps the implementations, so `navigateTo` stays stubbed.
  vi.clearAllMocks()
})

/**
 * Left out, the limit is undefined and means none; `null` becomes `Number(null)`, which is 0, and
 * allows no ride.
 */
const scene = (limitTimes?: number | null) => ({ id: 1, scenarioName: '接送机', limitTimes }) as CarScene

interface Case {
  /** The company bars people who have left trips unsettled for long, and the rider is one of them. */
  isBarred?: boolean
  /**
   * 1 makes `limitOf` read the rule instead of the scene; left out, it is 0.
   */
  applyType?: number
  scene?: CarScene
  rule?: CarRule
  booked?: object
  announced?: object
  /**
   * Part of the dialog's text. Without it the ride must reach the supplier's page and open no
   * dialog.
   */
  says?: string
}
test.each<[string, Case]>([
  ['room for one more', { scene: scene(3) }],
  ['as many rides as it may have', { scene: scene(2), says: '用车次数限制为：2次' }],
  ['no limit', { scene: scene() }],
  ['a rider who may not travel for the company', { isBarred: true, scene: scene(), says: '因出行人李岚未' }],
  ['a limit that is nothing', { scene: scene(null), says: '限制为：0次' }],
  ['a rule with room', { applyType: 1, rule: { dailyUseLimit: '4' } }],
  ['a rule that is gone', { applyType: 1, says: '限制为：0次' }],
  ['a supplier that refuses', { scene: scene(), booked: refusal, says: '不在用车时间内' }],
  [
    'an application that its supplier refuses',
    { scene: scene(), announced: refusal, says: '不在用车时间内' },
  ],
  [
    'a supplier without an address',
    { scene: scene(), booked: { code: 0, data: { code: 200, data: '' } }, says: '暂不支持' },
  ],
])(
  'an application with %s',
  async (_, { applyType = 0, rule, booked, announced, says, isBarred, ...given }) => {
    const data = [{ paramName: 'USER_FORBIDDEN', paramValue: String(!!isBarred) }]
    server.getSystemParameters.mockResolvedValue({ code: 0, data })
    // The same for every case, so the parameter above alone decides whether the rider is barred.
    server.getUserForbiddenCondition.mockResolvedValue({ code: 0, data: true })
    if (booked) server.bookCar.mockResolvedValue(booked)
    if (announced) server.createApplyNew.mockResolvedValue(announced)
    await bookRide(source, { application: { id: 7, cid: 1, applyType }, rider, ...given }, rule)
    expect(dialogState.modals[0]?.options.content ?? '').toContain(says ?? '')
    expect([!!dialogState.modals.length, navigateTo.mock.calls.length]).toEqual(says ? [true, 0] : [false, 1])
  },
)

test.each([
  ['of today', { mobilePhone: '13800002009' }, '13800002009'],
  ['of the application, where nobody knows the rider', null, '13800002001'],
])('the supplier calls the number %s', async (_, known, phone) => {
  server.getInfoByUserIdAndCid.mockResolvedValue({ code: 0, data: known })
  const application = { id: 7, cid: 1, applyType: 0 }
  await bookRide(source, { application, rider: { ...rider, mobilePhone: '13800002001' }, scene: scene() })
  expect(server.bookCar).toHaveBeenCalledWith(expect.objectContaining({ phone }))
  // `call` swaps in today's number before it builds either message, so announcement and booking
  // agree.
  const travelApplyUsers = [expect.objectContaining({ mobilePhone: phone })]
  expect(server.createApplyNew).toHaveBeenCalledWith(expect.objectContaining({ travelApplyUsers }))
})

test('a car that is only called comes, though its supplier would hear of no application', async () => {
  server.createApplyNew.mockResolvedValue(refusal)
  const application = { id: 7, cid: 1, applyType: 1, travelApplyNum: 'CA7' }
  // `createApplyNew` would refuse, but `call` returns the booking before it gets to the
  // announcement. The rule's 4 > 2 gets the ride past the limit.
  await bookRide(source, { application, rider, isUnannounced: true }, { dailyUseLimit: '4' })
  expect(server.bookCar).toHaveBeenCalledWith(expect.objectContaining({ travelApplyNum: 'CA7' }))
  expect([server.createApplyNew.mock.calls.length, navigateTo.mock.calls.length]).toEqual([0, 1])
})

test('not knowing how many rides there were, nobody gets into a car', async () => {
  server.getCarUsedTripCountByApplyId.mockResolvedValue('')
  // The limit matters here: without one the count isn't asked for. With it, an answer that gives
  // no number throws `Missing` before the booking starts.
  const ride = { application: { id: 7, cid: 1, applyType: 0 }, rider, scene: scene(3) }
  await expect(bookRide(source, ride)).rejects.toBeDefined()
  expect(server.bookCar).not.toHaveBeenCalled()
})

test('while the platform is too busy to say who is in, nobody calls a car', async () => {
  server.getLoginContext.mockResolvedValue({ code: 500, message: '系统繁忙' })
  const ride = { application: { id: 7, cid: 1, applyType: 0 }, rider, scene: scene() }
  // `call` waits for who is in before it sends anything, with an application or without one.
  for (const of of [undefined, ride]) await bookRide(source, of)
  expect(dialogState.modals.map(({ options }) => options.content)).toEqual(['系统繁忙', '系统繁忙'])
  expect([server.createApplyNew.mock.calls.length, server.bookCar.mock.calls.length]).toEqual([0, 0])
})

test('a supplier hears once of an application, though the answer is lost, and again where it knows of none', async () => {
  const ride = { application: { id: 7, cid: 1, applyType: 0 }, rider, scene: scene() }
  server.createApplyNew.mockRejectedValueOnce({ status: 0 })
  await expect(bookRide(source, ride)).rejects.toBeDefined()
  // The same ride gives the same digest, which was kept after the lost answer, so this goes
  // straight to `bookCar`. Its success clears the digest.
  await bookRide(source, ride)
  expect([server.createApplyNew.mock.calls.length, navigateTo.mock.calls.length]).toEqual([1, 1])

  server.bookCar.mockRejectedValueOnce({ status: 0 })
  await expect(bookRide(source, ride)).rejects.toBeDefined()
  server.bookCar.mockResolvedValueOnce(refusal)
  // `bookCar` was lost after the second announcement, so the ride is in doubt again. The refusal
  // brings the third announcement, and the booking after it succeeds: 3 announcements, 2 pages.
  await bookRide(source, ride)
  expect([server.createApplyNew.mock.calls.length, navigateTo.mock.calls.length]).toEqual([3, 2])
})
