/*
 * Checks that a reason typed for a dearer seat is neither sent nor causes approval once a seat
 * within the standard is chosen. The form comes from `newOrderForm`, and the settings and rules
 * that loading would bring are set by hand.
 */
import { expect, it, vi } from 'vitest'
import type { Train, TrainSeat } from '@/api/records/train'
import { trainBooking } from './kind'
import { newOrderForm } from './order-form'
import { toOrder } from './record'

// Vitest lifts this above the imports, so the modules under test get this login, too.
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

it('a reason counts for a seat above the standard only: within it nobody is asked to approve', async () => {
  const form = newOrderForm({
    search: {
      from: { city: '北京' },
      to: { city: '上海' },
      date: '2027-01-05',
      passengers: [{ userId: '1', userCnName: '李岚' }],
      isBookOther: false,
      applyOrder: { id: '9' },
    },
    train,
    seat: first,
  })
  form.settings.isAuditsetTypeControl = true
  // The traveller has no rank, but the login with the same user id has r1. That rank allows seat O
  // only, so M is over.
  form.rules = { r1: [{ seatCode: 'O', seatName: '二等座', last: '1_0_0' }] }
  form.overReason = '二等座无票'
  const judge = async () => {
    const order = toOrder(form)
    return [order.overproofReason, await trainBooking(form).needsApproval(order)]
  }
  expect(await judge()).toEqual(['二等座无票', true])
  // `overReason` keeps its text; only the seat changes.
  form.seat = second
  expect(await judge()).toEqual(['', false])
})
