import { afterEach, beforeEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { setClock } from '@/platform/clock'
import { hotelActions, type BookedStay } from './actions'

const { customer } = sysConfigTravel
beforeEach(() => {
  setClock(new Date(2024, 2, 6, 15))
  sysConfigTravel.customer = 'qz'
})
afterEach(() => {
  setClock()
  sysConfigTravel.customer = customer
})

const stay: BookedStay = {
  id: 1,
  userId: 1,
  replaceUserId: 2,
  source: '1',
  corpPayType: 0,
  orderStatus: '5',
  hotelRoomType: 0,
  startDate: '2024-03-08',
  endDate: '2024-03-10',
}

test.each<[string, Partial<BookedStay>, string]>([
  ['ahead', {}, '再次预订 我要退订'],
  ['under way', { startDate: '2024-03-05' }, '原房续住 我要退订'],
  ['ending today', { startDate: '2024-03-05', endDate: '2024-03-06' }, '原房续住 我要退订'],
  ['by the hour, today', { startDate: '2024-03-06', hotelRoomType: '1' }, '再次预订 我要退订'],
  ['that is over', { startDate: '2024-03-01', endDate: '2024-03-05' }, '再次预订'],
  ['from nowhere', { source: '' }, '我要退订'],
  ['in review', { orderStatus: 2 }, '再次预订'],
  ['in review, paid by its guest', { orderStatus: 2, corpPayType: 1 }, ''],
  ['of others', { userId: 3, replaceUserId: 4 }, ''],
])('a stay %s', (_, special, expected) => {
  const actions = hotelActions({ ...stay, ...special }, { userId: '2' })
  expect(actions.map(({ text }) => text).join(' ')).toBe(expected)
})
