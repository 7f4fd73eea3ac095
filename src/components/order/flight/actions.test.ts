/*
 * Checks what a viewer is offered on a flight order, and what happens on the way into a return
 * trip, a refund and the result of a payment. The server is replaced by one shared mock, whose
 * fixed answers raise no objection from the platform but let the supplier refuse. Each case builds
 * its order from the same issued ticket and changes only the fields that matter. Navigation is
 * spied on, so a form counts as opened once navigateTo is called.
 */
import { expect, test, vi } from 'vitest'

/**
 * vi.mock is moved above the imports, so the object it hands out has to be hoisted as well; a
 * plain constant would not exist yet when the mocked module is loaded.
 */
const server = vi.hoisted(() => ({
  queryFlightOrderDetails: vi.fn(),
  getTravelApplyById: vi.fn(),
  getSystemParam: async () => ({ code: 0, data: null }),
  getSystemParameters: async () => ({ code: 0, data: [] }),
  getBatchParamSetting: async () => ({ code: 0, data: [] }),
  getApplyUsersByRank: async () => ({ code: 0, data: [] }),
  checkChangeOrRefund: async () => ({ code: 200 }),
  // '0000' means that the supplier has answered, while a flag other than 1 means that it refuses.
  // Any refund that gets as far as asking therefore ends without a form.
  checkFlightOrderRefund: async () => ({ returnCode: '0000', flag: 0 }),
  getTravelApplyListWithParam: async () => ({ code: 0, data: { rows: [], total: 0 } }),
}))
vi.mock('@/api', () => ({ default: server }))

import type { FlightOrder } from '@/api/records/flight-order'
import { pageNav } from '@/platform/navigation'
import type { QuickBooking } from '@/utils/start-booking'
import type { OrderViewer } from '../viewer'
import { orderActions } from './actions'
import { openRefund } from './change-and-refund'
import { flightResult } from './result'

const ME = 7
/**
 * Without overrides this is a company ticket, issued, far ahead in time, with the viewer as its
 * traveller. It has no applyId, so isTripClosed returns false for it without asking the server.
 */
const order = (special: Partial<FlightOrder> = {}): FlightOrder => ({
  id: 1,
  typeId: 0,
  orderType: 'O',
  orderStatus: '40000',
  startDate: '2099-05-10',
  takeoffTime: '08:30',
  replaceUserId: ME,
  ...special,
})
/**
 * The labels are compared in sequence, so moving a rule in actions.ts can fail rows even though
 * the same buttons are offered.
 */
const offered = (given: FlightOrder, viewer: Partial<OrderViewer> = {}) =>
  orderActions(given, { userId: ME, ...viewer }).map(({ text }) => text)
const askWhy = async () => undefined
const flown = { startDate: '2024-05-10' }

// A row holds its name, the expected labels, what differs in the order and, optionally, in the
// viewer. Statuses and type ids come as numbers in some rows and as strings in others, since both
// have to be understood.
test.each<[string, string[], Partial<FlightOrder>, Partial<OrderViewer>?]>([
  ['an issued ticket', ['我要退票', '我要改签'], {}],
  ['one among the trips', ['我要退订', '我要改签'], {}, { from: 'schedule' }],
  ['one that is checked in', ['我要退票', '我要改签'], { ticketStatus: '_40_CHECK_IN' }],
  ['one that was flown', [], { ticketStatus: '_50_USED_FLOWN' }],
  ['one that the airline handles itself', [], { typeId: '5' }],
  ['a changed one', ['查看改签'], { orderStatus: 50302, changeOrderId: 2 }],
  ['its change', ['查看原单', '我要退票'], { orderType: 'G', originalOrderCreate: { id: 2 } }],
  ['a cancellation under way', ['我要退票'], { orderStatus: 31000 }],
  ['a refund under way', [], { orderStatus: 50201 }],
  ['a refund under review', ['查看退票'], { orderStatus: 50201 }, { areRefundsApproved: true }],
  ['the refund itself', [], { orderStatus: 50202, orderType: 'T' }],
  ['an own booking that waits', ['取消订单'], { orderStatus: '20000', userId: String(ME) }],
  ["a colleague's booking that waits", [], { orderStatus: '20000', userId: 8 }],
  ['one that the traveller pays', [], { orderStatus: 20000, userId: ME, corpPersonType: 1 }],
  ['a private one, without a way back', ['我要退票', '我要改签'], { corpPayType: 1 }, { canReturn: true }],
  ['one that stays as it is, which has no way back either', [], { typeId: 5 }, { canReturn: true }],
  [
    'one that a trip calls private',
    ['我要退票', '我要改签'],
    { corpPayType: '因私', corpPersonType: '否' },
    { canReturn: true },
  ],
  [
    'a trip, to which a car can be called',
    ['接送机', '我要退票', '我要改签'],
    {},
    { callCar: async () => {} },
  ],
  [
    'a private one, to which none can',
    ['我要退票', '我要改签'],
    { corpPayType: 1 },
    { callCar: async () => {} },
  ],
  ['a private one to be paid', ['取消订单', '我要支付'], { orderStatus: 70000, corpPayType: 1, userId: ME }],
  ['an archived one', ['查看退票'], { orderStatus: 50202 }, { archiveYear: 2024 }],
  ['one that is only read', [], {}, { isReader: true }],
  [
    'a flight after take-off',
    ['我有异议', '确认入账'],
    { ...flown, ticketStatus: '_50_USED_FLOWN' },
    { askWhy },
  ],
  [
    'a private flight after take-off',
    [],
    { ...flown, ticketStatus: '_50_USED_FLOWN', corpPayType: 1 },
    { askWhy },
  ],
  [
    'one that was objected to',
    ['确认入账'],
    { ...flown, ticketStatus: '_50_USED_FLOWN', orderCreateDetails: { consumeConfirmFlag: '2' } },
    { askWhy },
  ],
  [
    "a colleague's flight after take-off",
    [],
    { ...flown, ticketStatus: '_50_USED_FLOWN', replaceUserId: 8 },
    { askWhy },
  ],
])('%s offers %j', (_, texts, special, viewer) => {
  expect(offered(order(special), viewer)).toEqual(texts)
})

test('the way back of a ticket is for its traveller, whoever booked it and whoever flies, too', async () => {
  const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
  const travelApplyUsers = [{ userId: ME }, { userId: 8 }]
  // The booking data names user 8 as booker and both users as passengers, while the ticket's
  // replaceUserId is 7. Only the latter may reach the new booking.
  const orderData = JSON.stringify({ userId: 8, passengerList: travelApplyUsers })
  const ticket = order({ applyId: 9, orderData })
  server.queryFlightOrderDetails.mockResolvedValue({ code: 0, data: ticket })
  server.getTravelApplyById.mockResolvedValue({ code: 0, data: { id: 9, state: 1, travelApplyUsers } })
  const actions = orderActions(ticket, { userId: ME, canReturn: true })
  await actions.find(({ text }) => text === '订返程')!.run()
  const { fastBook } = navigateTo.mock.lastCall![0].params as { fastBook: QuickBooking }
  expect(fastBook.travelApply.travelApplyUsers).toEqual([{ userId: ME }])
})

// The first ticket is refused by the supplier, so no form opens. The second skips that question
// and opens one. The third has the same source but is private, so it is asked about after all and
// refused.
test.each<[string, Partial<FlightOrder>, number]>([
  ['a ticket', {}, 0],
  ['one whose supplier isn’t asked before', { source: '5-diz' }, 1],
  ['a private one of that supplier', { source: '5-diz', corpPayType: 1 }, 0],
])(
  '%s opens the form of a refund, where the supplier has refused it, so often: %i',
  async (_, special, forms) => {
    const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
    // Spying again on a method that is already spied on keeps the calls recorded so far. Without
    // clearing them, the count would include earlier cases.
    navigateTo.mockClear()
    await openRefund(order(special))
    expect(navigateTo).toHaveBeenCalledTimes(forms)
  },
)

test.each([
  ['on its way to the airline', 70002, true],
  ['at the bank', 70001, false],
  ['cancelled, since no money came', 30000, false],
])('whoever has paid reads so of an order %s: %i, %s', async (_, orderStatus, isPaid) => {
  // The rows differ only in the status of the fetched order, so isPaid has to follow from that:
  // 70002 counts as paid, 70001 and 30000 don't.
  server.queryFlightOrderDetails.mockResolvedValue({ code: 0, data: order({ orderStatus }) })
  expect((await flightResult.read!(1)).isPaid).toBe(isPaid)
})
