/*
 * Checks which buttons a train order offers, when a change or refund is refused, and for whom the
 * way back is booked. The clock stands still, since all of this depends on the day or the minute
 * of departure. Each case changes a few fields of one default order, and the table of buttons may
 * also change who is looking. The platform's answers are replaced, so nothing is sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/**
 * Must exist before the imports are run, as the mock of '@/api' hands it out. The two `vi.fn()`
 * get their answers in the last test; the others answer with nothing found.
 */
const server = vi.hoisted(() => ({
  queryOrderDetails: vi.fn(),
  getTravelApplyById: vi.fn(),
  getSystemParam: async () => ({ code: 0, data: null }),
  getSystemParameters: async () => ({ code: 0, data: [] }),
  getBatchParamSetting: async () => ({ code: 0, data: [] }),
  getApplyUsersByRank: async () => ({ code: 0, data: [] }),
  getTravelApplyListWithParam: async () => ({ code: 0, data: { rows: [], total: 0 } }),
}))
vi.mock('@/api', () => ({ default: server }))

import type { TrainOrder } from '@/api/records/train-order'
import { setClock } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import type { QuickBooking } from '@/utils/start-booking'
import { trainActions, type TrainViewer } from './actions'
import type { TicketWish } from '../ticket/kind'
import { objectionOf } from './change-and-refund'

// An hour after the default order's train has left, but still on its day: a ticket may then be
// open for one wish and closed for the other.
beforeEach(() => setClock(new Date('2024-05-10T09:30+08:00')))
// Called without a date, so that the fixed time doesn't outlast the test.
afterEach(() => setClock())

const ME = 7
/**
 * Booked by 8, while the viewer travels on it. His id is text here and a number in the viewer, so
 * the comparison has to be loose.
 */
const order = (special: Partial<TrainOrder> = {}): TrainOrder => ({
  id: 1,
  orderType: 'O',
  orderStatus: '1',
  startDate: '2024-05-10',
  takeoffTime: '08:30',
  userId: 8,
  replaceUserId: String(ME),
  ...special,
})
/**
 * Tomorrow by the fixed clock, for cases in which the train hasn't left.
 */
const later = { startDate: '2024-05-11' }
const askWhy = async () => undefined
const callCar = async () => {}

// A row gives the name, the expected buttons in their order, the fields of the order and those of
// the viewer. Objecting and confirming appear only for a viewer with `askWhy`, and only once the
// train has left. On the day of departure they stand beside change and refund; a day later they
// stand alone.
test.each<[string, string, Partial<TrainOrder>, Partial<TrainViewer>?]>([
  ['a ticket', '我要改签 我要退票 订返程', later, { canReturn: true }],
  ['one among the trips', '我要改签 我要退订', later, { from: 'schedule' }],
  ['one to whose station a car can be called', '我要改签 我要退票 接送站', later, { callCar }],
  ['a private one, to which none can', '我要改签 我要退票', { ...later, corpPayType: 1 }, { callCar }],
  ['one whose train has left today', '我要改签 我要退票 我有异议 确认入账', {}, { askWhy }],
  ['one of yesterday', '我有异议 确认入账', { startDate: '2024-05-09' }, { askWhy }],
  ['one of yesterday, where nobody confirms', '', { startDate: '2024-05-09' }],
  ['a changed one', '查看改签', { orderStatus: 14, changeOrderId: 2 }],
  ['its change', '查看原单 我要退票', { ...later, orderType: 'G', originalOrderCreate: { id: 2 } }],
  ['a refund', '查看原单', { orderStatus: '5', orderType: 'T', originalOrderCreate: { id: 2 } }],
  ['a refund that is still on its way', '', { ...later, orderType: 'T' }, { canReturn: true }],
  ['one for a train that has left', '', { orderType: 'T' }, { askWhy }],
  ['a ticket given back', '查看退单', { orderStatus: 5, refundOrderId: 2 }],
  ['an own booking under review', '取消订单', { orderStatus: 6, aprvStatus: '2', userId: ME }],
  ["a colleague's booking under review", '', { orderStatus: 6, aprvStatus: 2 }],
  ['a seat that one holds', '取消订单 立即确认', { orderStatus: '0', userId: ME }],
  ['a seat in a list that names no booker', '取消订单 立即确认', { orderStatus: 0, userId: undefined }],
  ['a seat that a colleague holds', '', { orderStatus: 0 }],
  ['an archived refund that nobody knows', '查看退单', { orderStatus: 5 }, { archiveYear: 2023 }],
  ['one that is only read', '', { ...later, userId: ME }, { isReader: true }],
  ['one of others', '', { ...later, replaceUserId: 9 }],
])('%s offers: %s', (_, expected, special, viewer) => {
  // The row's viewer is spread last, so that it can add to the defaults or replace them.
  const actions = trainActions(order(special), { userId: ME, remind: async () => true, ...viewer })
  expect(actions.map(({ text }) => text).join(' ')).toBe(expected)
})

// Buttons go by the day, these refusals are finer. At 09:30 a train of 09:31 can still be given
// back and one of 08:30 can't, though both can be changed until the day is over. A ticket that was
// confirmed or objected to is refused even if its train leaves tomorrow.
test.each<[TicketWish, string, Partial<TrainOrder>, string | undefined]>([
  ['refund', 'before its train leaves', { takeoffTime: '09:31' }, undefined],
  ['refund', 'after that', {}, '已过列车发车时间，不允许退票'],
  ['change', 'on the same day', {}, undefined],
  ['change', 'a day later', { startDate: '2024-05-09' }, '您的车次已过发车时间，无法改签。'],
  [
    'change',
    'once it is in the accounts',
    { comfirmStatus: '1' },
    '该订单已确认，暂不可操作改签，请联系客服处理！',
  ],
  [
    'refund',
    'that was objected to',
    { ...later, comfirmStatus: 2 },
    '该订单有异议，暂不可操作退订，请联系客服处理！',
  ],
])('a %s %s', (wish, _, special, text) => expect(objectionOf(order(special), wish)?.text).toBe(text))

// Both the viewer and the booker are on the application, so taking over all its users would book
// the way back for two.
test('the way back of a ticket is for its traveller, not for all who are on the application', async () => {
  // Keeps the page from opening and records what it would have been given.
  const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
  // This `userId` is the booker's. The traveller's id has to replace it, or the way back would be
  // booked for 8.
  const orderData = JSON.stringify({
    userId: 8,
    passengerList: [{ userCnName: '李岚', seatNo: '05车厢,12F' }],
  })
  const ticket = order({ ...later, applyId: 9, orderData })
  server.queryOrderDetails.mockResolvedValue({ code: 0, data: ticket })
  const travelApplyUsers = [{ userId: ME }, { userId: 8 }]
  server.getTravelApplyById.mockResolvedValue({ code: 0, data: { id: 9, state: 1, travelApplyUsers } })
  const actions = trainActions(ticket, { userId: ME, remind: async () => true, canReturn: true })
  // The viewer's `canReturn` makes the button available; if it were missing, `find` would give
  // nothing and the test would fail here.
  await actions.find(({ text }) => text === '订返程')!.run()
  const { fastBook } = navigateTo.mock.lastCall![0].params as { fastBook: QuickBooking }
  // Only the traveller is left of the two, with the id as the application writes it: a number, not
  // the ticket's text.
  expect(fastBook.travelApply.travelApplyUsers).toEqual([{ userId: ME }])
})
