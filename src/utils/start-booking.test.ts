/*
 * Drives `startBooking` from the first question to the page it opens, with stubbed answers from
 * the platform and the app's own dialogs and checks in between. A booking stops at its dialog
 * until that is settled in `dialogState`, so a test starts it, answers, and only then awaits it.
 * Navigation is replaced by a spy whose last call tells which page was reached. Dialogs and
 * recorded calls are shared by all tests: both are cleared after each one, and a test that starts
 * twice empties the dialogs itself in between.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'

const server = vi.hoisted(() => ({
  getSystemParameters: vi.fn(),
  getBatchParamSetting: vi.fn(),
  getSourcesCar: vi.fn(),
  getRankById: vi.fn(),
  getTravelApply: vi.fn(),
  getApplyUsersByRank: vi.fn(),
  getTravelApplyListWithParam: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import { dialogState } from '@/platform/dialogs'
import { pageNav } from '@/platform/navigation'
import { startBooking } from './start-booking'

const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
/**
 * What is set here lasts beyond the test, because `clearAllMocks` forgets calls but keeps answers.
 * `set({})` goes back to a company that has set nothing.
 */
const set = (parameters: Record<string, string>) =>
  server.getSystemParameters.mockResolvedValue({
    code: 0,
    data: Object.entries(parameters).map(([paramName, paramValue]) => ({ paramName, paramValue })),
  })
const staff = { userId: 1, rankName: '其他员工' }

// Some tests give these calls other answers, which would stay for the next test, so the plain ones
// are put back each time. The application comes back with its id alone; whatever else a test needs
// is taken from the row it passes in.
beforeEach(() => {
  server.getBatchParamSetting.mockResolvedValue({ code: 0, data: [] })
  server.getTravelApply.mockImplementation(async ({ id }) => ({ code: 0, data: { id } }))
  server.getApplyUsersByRank.mockResolvedValue({ code: 0, data: [] })
})
afterEach(() => {
  // `start` reads the first dialog in the list, so one left behind would pass for the answer to
  // the next booking.
  dialogState.modals = []
  vi.clearAllMocks()
})

/** What is said first, and where it leads once that has been read. */
async function start(...booking: Parameters<typeof startBooking>): Promise<[said: string, page: string]> {
  // Not awaited yet: a booking with a dialog wouldn't end before the dialog is settled below.
  const started = startBooking(...booking)
  // A timer runs after the promises that are already due, so the stubbed answers have been worked
  // through and the dialog is there to be read.
  await new Promise((done) => setTimeout(done))
  const [dialog] = dialogState.modals
  const { title = '', content = '' } = dialog?.options ?? {}
  dialog?.settle({ confirm: true, cancel: false })
  await started
  // '/src/pages/package-car/use-car/use-car?source=a' becomes 'use-car'. The last call may stem
  // from an earlier start in the same test, so a start that should open nothing has to come first.
  return [content || title, navigateTo.mock.lastCall?.[0].url.split('/').at(-1)?.split('?')[0] ?? '']
}

// The same two parameters silence the reminder for flights but not for trains: where tickets are
// kept, `startTrain` shows the rules for trains instead of the word on tickets.
it.each<[string, Parameters<typeof startBooking>[0], Record<string, string>, said: string, page: string]>([
  ['flights at once', 'flight', {}, '', 'book-flight'],
  ['flights after a word', 'flight', { FLIGHT_ORDER_RULE_REMIND: 'true' }, '请勿自取行程单', 'book-flight'],
  [
    'flights without it',
    'flight',
    { FLIGHT_ORDER_RULE_REMIND: 'true', MSG_NOT_REMIND_PICK_TICKET: 'false' },
    '',
    'book-flight',
  ],
  [
    'trains after their rules',
    'train',
    { ORDER_RULE_REMIND: 'true', MSG_NOT_REMIND_PICK_TICKET: 'false' },
    '报销凭证',
    'book-train',
  ],
  ['hotels after theirs', 'hotel', { HOTEL_ORDER_RULE_REMIND: 'true' }, '勤俭节约', 'book-hotel'],
  ['hotels that are booked elsewhere', 'hotel', { IF_CTRIP_H5: 'true' }, '', ''],
])('starts %s', async (_, kind, parameters, said, page) => {
  set(parameters)
  const [told, opened] = await start(kind)
  expect(told).toContain(said)
  // Every text contains '', so the line above can't prove silence; comparing both as booleans
  // does.
  expect([!!told, opened]).toEqual([!!said, page])
})

test('an application that asks for no flights serves only those who need not ask', async () => {
  set({ IS_OPEN_BOOK_FLIGHT: 'TRUE' })
  const travelApply = { id: 7, openBookFlight: 0, travelApplyUsers: [staff] }
  expect(await start('flight', { travelApply })).toEqual(['未申请预订机票，不可预订。', ''])
  dialogState.modals = []
  // One traveller of this rank is enough, though the other one is still ordinary staff.
  const withHead = { ...travelApply, travelApplyUsers: [staff, { userId: 2, rankName: '部门经理' }] }
  expect(await start('flight', { travelApply: withHead })).toEqual(['', 'book-flight'])
  expect(navigateTo.mock.lastCall?.[0].params?.fastBook).toMatchObject({
    isFastBook: true,
    travelApply: withHead,
  })
})

test.each([{ isCanceledTrip: 1 }, { state: 3 }])('nobody books or rides on %o', async (ended) => {
  const travelApply = { id: 7, state: 1, travelApplyUsers: [staff] }
  // The row passed in still has state 1 and no cancellation, so the refusal can only come from
  // what the platform answers now.
  server.getTravelApply.mockResolvedValue({ code: 0, data: { ...travelApply, ...ended } })
  expect(await start('useCar', { travelApply })).toEqual(['该申请单已取消或未生效，不能预订。', ''])
})

test('good credit gets nobody into a car from the card of a trip in review', async () => {
  set({ CREDIT_AUDIT_CONTROL: 'true' })
  const travelApply = { id: 7, state: 2, travelApplyUsers: [{ ...staff, creditFraction: 9 }] }
  expect(await start('useCar', { travelApply })).toEqual(['未审核通过的出差申请单无法用车', ''])
  dialogState.modals = []
  // The same application and the same credit get through for a train, so the refusal above belongs
  // to the car.
  expect(await start('train', { travelApply })).toEqual(['', 'book-train'])
})

test('a car comes from the first supplier, and only where there is one', async () => {
  // Anything but 0 counts as needing an application, which leads to the page for cars and not
  // straight to `bookRide`.
  server.getRankById.mockResolvedValue({ code: 0, data: { isApplyRelation: 1 } })
  server.getSourcesCar.mockResolvedValue({ code: 0, data: [] })
  expect(await start('useCar')).toEqual(['暂无资源', ''])
  dialogState.modals = []
  const tipsData = { title: '须知', data: ['请文明乘车'] }
  // With `isTips` 1 the supplier's rules are shown first, and only a confirmed dialog lets the
  // booking go on with that supplier.
  server.getSourcesCar.mockResolvedValue({ code: 0, data: [{ sourceCode: 'a', isTips: 1, tipsData }] })
  expect(await start('useCar')).toEqual(['请文明乘车', 'use-car'])
})

test('a car for a trip comes from the supplier that its traveller chooses', async () => {
  const data = [{ sourceCode: 'a' }, { sourceCode: 'b', sourceName: '美程出行' }]
  // The only traveller of an application is taken as the rider without being among `passengers`,
  // hence riderId=3 below.
  const travelApply = { id: 7, travelApplyUsers: [{ userId: 3, userCnName: '李岚', idNumber: '110' }] }
  server.getSourcesCar.mockResolvedValue({ code: 0, data })
  const book = async (tapIndex: number) => {
    const booking = startBooking('useCar', { travelApply, choosesSupplier: true })
    // The sheet opens after several awaited steps, so it is waited for. It takes both
    // `choosesSupplier` and more than one supplier to open it.
    await vi.waitFor(() => expect(dialogState.sheet).toBeDefined())
    dialogState.sheet!.settle(tapIndex)
    await booking
    return navigateTo.mock.lastCall?.[0].url.split('?')[1]
  }
  // -1 picks no supplier and ends the booking. This has to run before the other choice, while no
  // navigation has been recorded.
  expect(await book(-1)).toBeUndefined()
  // Names and papers of people stay out of the address.
  expect(await book(1)).toBe('source=b&applyId=7&riderId=3')
})

test('a booking knows all of its application, though the row that began it is short', async () => {
  set({})
  const record = {
    id: 7,
    billType: 1,
    endCity: '上海',
    travelApplyUsers: [{ userId: 3, costCenterId: '12' }],
  }
  // This id is text and the record's is a number, yet they are the same person. The result keeps
  // the record's 3 and gains the phone, the credit and the name of the rank.
  const travelApplyUsers = [{ userId: '3', mobilePhone: '138', creditFraction: 9 }]
  server.getTravelApply.mockResolvedValue({ code: 0, data: record })
  server.getApplyUsersByRank.mockResolvedValue({ code: 0, data: [{ name: '其他员工', travelApplyUsers }] })
  const row = { id: 7, reason: '会议', travelApplyUsers: [{ userCnName: '李岚' }] as never }
  await start('train', { travelApply: row })
  // The reason survives from the row, but the row's travellers give way to those of the record, so
  // the name is gone. `isCanceledTrip` is in none of the answers and comes out as 0.
  expect(navigateTo.mock.lastCall?.[0].params?.fastBook.travelApply).toEqual({
    ...record,
    reason: '会议',
    isCanceledTrip: 0,
    travelApplyUsers: [
      { userId: 3, costCenterId: '12', mobilePhone: '138', creditFraction: 9, rankName: '其他员工' },
    ],
  })
})

test('a trip that was given up on another phone is not booked for from a card that still shows it', async () => {
  set({})
  server.getTravelApply.mockResolvedValue({ code: 0, data: { id: 7, state: 1 } })
  // Only the list knows of the cancellation; the record above has state 1 and doesn't mention it.
  // The row is found although its id is text.
  const data = { rows: [{ id: '7', isCanceledTrip: 1 }], total: 1 }
  server.getTravelApplyListWithParam.mockResolvedValue({ code: 0, data })
  const [said, page] = await start('train', { travelApply: { id: 7 } })
  expect([said, page]).toEqual([expect.stringContaining('已取消'), ''])
})
