/*
 * Checks which buttons a hotel stay offers, and in which order. Each row changes a few fields of
 * one base stay, `offered` asks `hotelActions` about it, and the button texts are compared as one
 * string. The clock is held at 6 March 2024 and a shared setting is switched on, because the rules
 * depend on both; afterwards both are put back.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { sysConfigTravel } from '@env/index'
import { setClock } from '@/platform/clock'
import { hotelActions } from './actions'
import type { OrderViewer } from '../viewer'
import type { HotelOrder } from './stay'

/**
 * Kept before a test runs, since the tests write to the shared config object itself.
 */
const { repeatsStaysFromTrips } = sysConfigTravel
beforeEach(() => {
  // Months count from zero, so 2 is March.
  setClock(new Date(2024, 2, 6, 15))
  // When this is off, nothing opened from 'schedule' can be repeated, and the row of the trip in
  // review would lose its button.
  sysConfigTravel.repeatsStaysFromTrips = true
})
afterEach(() => {
  setClock()
  sysConfigTravel.repeatsStaysFromTrips = repeatsStaysFromTrips
})

const stay: HotelOrder = {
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

// Extending takes the place of booking again: from 5 to 10 March today lies within the stay, so
// only the first is offered. The last day still counts, as 6 March <= 6 March. A room by the hour
// can't be extended and so is repeated, even today.
test.each<[string, Partial<HotelOrder>, string]>([
  ['ahead', {}, '再次预订 我要退订'],
  ['under way', { startDate: '2024-03-05' }, '原房续住 我要退订'],
  ['ending today', { startDate: '2024-03-05', endDate: '2024-03-06' }, '原房续住 我要退订'],
  ['by the hour, today', { startDate: '2024-03-06', hotelRoomType: '1' }, '再次预订 我要退订'],
  ['that is over', { startDate: '2024-03-01', endDate: '2024-03-05' }, '再次预订'],
  ['from nowhere', { source: '' }, '我要退订'],
  ['in a list', { source: undefined, orderData: '{"source":"1"}' }, '再次预订 我要退订'],
  ['in review, booked by the viewer', { orderStatus: '2', aprvStatus: 2, userId: 2 }, '取消订单'],
  [
    'in review, but paid by its guest now',
    { orderStatus: '2', aprvStatus: 2, userId: 2, corpPersonType: 1 },
    '',
  ],
  ['in review, booked by somebody else', { orderStatus: '2', aprvStatus: 2 }, ''],
  ['whose guest owes a part', { orderStatus: 3, payStatus: '0', personPayAmount: 80 }, '取消订单 我要支付'],
  ['given back', { orderStatus: 10, refundOrderId: 7 }, '查看退单 再次预订'],
  ['of others', { userId: 3, replaceUserId: 4 }, ''],
  ['that was given back', { orderType: 'T', orderStatus: 10 }, ''],
  ['to be reviewed', { endDate: '2024-03-05', isShowEvaluate: 'showEvaluate' }, '我要评价 再次预订'],
  ['paid by its guest', { corpPayType: 1 }, '我要退订'],
  [
    'paid by its guest, and over',
    { corpPayType: 1, endDate: '2024-03-05', isShowEvaluate: 'showEvaluate' },
    '',
  ],
])('a stay %s', (_, special, expected) => {
  expect(offered(special, {})).toBe(expected)
})

const askWhy = async () => undefined
// A stay is to be confirmed only once it is over: one that ended on 5 March is, one that ends
// today, 6 March, isn't yet. One given back counts only if it went back by nights.
test.each<[string, Partial<HotelOrder>, Partial<OrderViewer>, string]>([
  ['a trip in review', { orderStatus: 2 }, { from: 'schedule' }, '再次预订'],
  ['a trip in review, paid by its guest', { orderStatus: 2, corpPayType: 1 }, { from: 'schedule' }, ''],
  ['an archive', { orderStatus: 10, refundOrderId: 7 }, { archiveYear: 2023 }, '查看退单'],
  ['an approver', {}, { isReader: true }, ''],
  ['a stay to confirm', { endDate: '2024-03-05' }, { askWhy }, '再次预订 我有异议 确认入账'],
  ['a stay to confirm later', { endDate: '2024-03-06' }, { askWhy }, '再次预订 我要退订'],
  ['one that was given back', { endDate: '2024-03-05', orderStatus: 10 }, { askWhy }, '再次预订'],
  [
    'one of which some nights were given back',
    { endDate: '2024-03-05', orderStatus: 10, refundType: 'partRefund' },
    { askWhy },
    '再次预订 我有异议 确认入账',
  ],
])('%s has conditions of its own', (_, special, viewer, expected) => {
  expect(offered(special, viewer)).toBe(expected)
})

/**
 * The viewer '2' is the guest of the base stay, not the one who booked it, so cancelling in review
 * needs a row with `userId: 2`. The id is a string here and a number in the order, which the rules
 * must treat as equal.
 */
const offered = (special: Partial<HotelOrder>, viewer: Partial<OrderViewer>): string =>
  hotelActions({ ...stay, ...special }, { userId: '2', ...viewer })
    .map(({ text }) => text)
    .join(' ')
