/*
 * Pins which amount, state and dates an order shows, one branch at a time. The change and the
 * refund are spread from the same flight, so a row differs only in the fields its expectation
 * depends on.
 */
import { expect, it } from 'vitest'
import type { PrivateFee } from '@/api/records/private-fee'
import { datesOf, feeOf, feeState } from './fees'

const flight = { id: 1, typeId: 0, orderType: 'O', replaceUserId: 7, totalAmount: 860 } as const
/**
 * Fee and total differ, 30 and 90, so taking the wrong one cannot pass.
 */
const change = { ...flight, id: 2, orderType: 'G', checkChangeFee: 30, totalAmount: 90 } as const
const refund = { ...flight, id: 3, orderType: 'T', checkRefundFee: '20.5', totalAmount: -700 } as const

it.each<[string, PrivateFee, string | number]>([
  ['a booking its price', flight, 860],
  ['a change its fee', change, 30],
  ['a change that was taken over its price', { ...change, corpPersonType: '2' }, 90],
  ['a refund its fee', refund, '20.5'],
  ['a hotel refund its fee', { ...refund, typeId: '1' }, '20.5'],
])('the list asks of %s', (_, order, amount) => {
  expect(feeOf(order)).toBe(amount)
})

// Tab 1 looks at `aprvstatus`, tab 3 at `corpPersonStatus`; tab 2 looks at neither.
it.each<[PrivateFee, number, number]>([
  [{ id: 1 }, 1, 0],
  [{ id: 1, aprvstatus: '3' }, 1, 4],
  [{ id: 1 }, 2, 3],
  [{ id: 1, corpPersonStatus: 5 }, 3, 1],
  [{ id: 1, corpPersonStatus: 4 }, 3, 2],
])('%o in tab %i has the state %i', (order, tab, state) => {
  expect(feeState(order, tab)).toBe(state)
})

// From 1 to 3 May are two nights, not three days.
it('a room by the hour has its hours, others their nights', () => {
  const room = { id: 1, typeId: 1, startDate: '2027-05-01', endDate: '2027-05-03' }
  const hours = { hourRoomStartTime: '10:00', hourRoomEndTime: '14:00' }
  expect(datesOf({ ...room, ...hours, hotelRoomType: '1' })).toContain('10:00-14:00')
  expect(datesOf(room)).toContain('共2晚')
})
