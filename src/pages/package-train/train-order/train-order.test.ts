/*
 * Tests the steps that a train order passes through, with the server and the login replaced and
 * the rest of the modules real. newForm builds the form that the cases alter, and they then look
 * at the order record made from it, at the verdicts of the steps before sending, or at the form
 * after the train was read again. The login has rank r1, so rules filed under r1 are those of
 * whoever books.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { Train, TrainSeat } from '@/api/records/train'
import { Refused } from '@/api/refusal'
import { dialogState } from '@/platform/dialogs'
import { doPost } from '@/request'
import { trainBooking } from './kind'
import { refreshTrain } from './load'
import { newOrderForm } from './order-form'
import { toOrder } from './record'
import { holdsTooMany, isRefusedBefore } from './steps'

// It answers nothing by itself: a case that reaches the server sets the answer first.
vi.mock('@/request', () => ({ doPost: vi.fn() }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1', rankId: 'r1' }),
}))

const second: TrainSeat = { code: 'O', name: '二等座', count: 5, price: 553 }
const first: TrainSeat = { code: 'M', name: '一等座', count: 5, price: 930 }
const train = {
  trainNo: 'G107',
  startDate: '20270105',
  startTime: '08:05',
  arriveTime: '13:38',
  lastTime: '05:33',
  fromStation: { name: '北京南', code: 'VNP' },
  toStation: { name: '上海虹桥', code: 'AOH' },
  trainSeatList: [second, first],
} satisfies Train

const newForm = (seat: TrainSeat) =>
  newOrderForm({
    search: {
      from: { city: '北京' },
      to: { city: '上海' },
      date: '2027-01-05',
      passengers: [{ userId: '1', userCnName: '李岚' }],
      isBookOther: false,
      applyOrder: { id: '9' },
    },
    train,
    seat,
  })

it('a reason counts for a seat above the standard only: within it nobody is asked to approve', async () => {
  const form = newForm(first)
  form.settings.isAuditsetTypeControl = true
  // Only seat O is within the standard of r1, so the form's first seat, M, is above it.
  form.rules = { r1: [{ seatCode: 'O', seatName: '二等座', last: '1_0_0' }] }
  form.overReason = '二等座无票'
  const judge = async () => {
    const order = toOrder(form)
    return [order.overproofReason, await trainBooking(form).needsApproval(order)]
  }
  expect(await judge()).toEqual(['二等座无票', true])
  // The form still holds overReason here; the empty reason in the second result comes from the
  // seat alone.
  form.seat = second
  expect(await judge()).toEqual(['', false])
})

it.each<[string, string[], boolean[]]>([
  ['alone goes by the rank of whoever books', ['2'], [false]],
  ['among others has no seat within the standard', ['1', '2'], [false, true]],
])('a colleague without a rank who travels %s', (_, ids, expected) => {
  const form = newForm(second)
  // Passenger 1 is the one who books and passenger 2 has no rank here. Alone, 2 is measured by r1
  // and seat O is allowed; beside 1, the same seat counts as over.
  form.rules = { r1: [{ seatCode: 'O', seatName: '二等座' }] }
  form.travelApplyUsers = ids.map((userId) => ({ userId }))
  expect(toOrder(form).passengerList.map(({ isOver }) => isOver)).toEqual(expected)
})

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it.each<[string, unknown, unknown]>([
  ['refuses', { code: '500', msg: '车次已停运' }, { text: '车次已停运', field: 'seat' }],
  ['asks, and the person thinks better of it', { code: 501, msg: '仍要预订？' }, 'told'],
  ['has nothing to say', '', undefined],
  ['says so in a code of its own', { code: 201, msg: '无数据' }, undefined],
])('before an order goes out, the platform %s', async (_, answer, verdict) => {
  vi.mocked(doPost).mockResolvedValue(answer)
  const step = isRefusedBefore(newForm({ ...second, source: '12306' }))
  await vi.runAllTimersAsync()
  // The timers have to run first, so that a question is open by now. Cases that ask nothing have
  // no modal, hence the optional call.
  dialogState.modals[0]?.settle({ confirm: false, cancel: true })
  expect(await step).toEqual(verdict)
})

it.each<[string, unknown, unknown]>([
  ['holds a seat', { code: '200', data: { 1: 1 } }, { text: expect.stringContaining('李岚') }],
  ['holds none', { code: '200', data: {} }, false],
  ['may hold one, which a busy platform cannot say', { code: 1, message: '繁忙' }, new Refused('繁忙')],
])('whoever wants a seat %s', async (_, held, verdict) => {
  // Two questions share this mock: the path with countUsers gets the case's answer, any other path
  // a plain zero.
  vi.mocked(doPost).mockImplementation(async (path) =>
    String(path).includes('countUsers') ? held : { code: '200', data: 0 },
  )
  const form = newForm(second)
  form.settings.isHeldFirst = true
  const step = holdsTooMany(form)
  // The catch is attached before the timers run; a rejection during them would otherwise be
  // reported as unhandled. It also turns the failure into a value that can be compared.
  const answer = Promise.resolve(step).catch((failure) => failure)
  await vi.runAllTimersAsync()
  expect(await answer).toEqual(verdict)
})

it('whoever was refused a seat stays with the stations that were chosen: a train may call at two of a city', async () => {
  // Both entries are G107, and the one to the other station comes first. Taking the first match
  // would give SHH and 5 seats instead of AOH and 2.
  const toOther = { ...train, toStation: { name: '上海', code: 'SHH' }, trainSeatList: [second] }
  const current = { ...train, trainSeatList: [{ ...second, count: 2 }] }
  vi.mocked(doPost).mockResolvedValue({ trainList: [toOther, current] })
  const form = newForm(second)
  await refreshTrain(form)
  expect([form.train.toStation.code, form.seat.count]).toEqual(['AOH', 2])
})
