/*
 * Checks what a trip's related orders show: their line of text, the badge for their state, the
 * person they stand under, and who may see or open them. Most cases are tables of plain order
 * objects handed straight to the functions. The last two tests store a login context first,
 * because `isOwnRide` and `ordersFor` read the user id from it on each call. Ids and types come as
 * text in some places and as numbers in others, since they are compared loosely.
 */
import { expect, test } from 'vitest'
import { storeLoginContext } from '@/session'
import { badgeOf, groupByTraveller, isLeft, isOwnRide, ordersFor, textOf } from './related-orders'

/**
 * These must equal the numbers in `billTypeTravel`: the texts are looked up by them, and an
 * unknown type would show its days alone.
 */
const [hotel, flight, train, flightChange, car, subsidy] = [10002, 10003, 10004, 10005, 10006, 10007]
const days = { startDate: '2024-05-10 08:30:00', endDate: '2024-05-12' }

// May 10 to 12 lies in one month, so the end is just "12日"; June 2 doesn't, and names its month. A
// hotel's name is cut at its first full-width bracket, here index 4, but a bracket at index 0
// leaves it whole.
test.each([
  [{ type: flight, airlineName: '晴空航空', flightNum: 'QK1821' }, '2024年05月10日 晴空航空 QK1821'],
  [{ type: flightChange, airlineName: '晴空航空', flightNum: 'QK1821' }, '2024年05月10日 晴空航空 QK1821'],
  [{ type: hotel, orderTitle: '江畔酒店（会展店）(旧)' }, '2024年05月10日~12日 江畔酒店'],
  [{ type: hotel, orderTitle: '(原)江畔酒店' }, '2024年05月10日~12日 (原)江畔酒店'],
  [{ type: hotel, orderTitle: '江畔酒店', endDate: '2024-06-02' }, '2024年05月10日~06月02日 江畔酒店'],
  [{ type: car, startCity: '机场', endCity: '酒店' }, '2024年05月10日 机场 酒店'],
  [{ type: car, startCity: '北京', endCity: '北京' }, '2024年05月10日 北京'],
  [{ type: subsidy, costType: '伙食补助' }, '2024年05月10日 伙食补助'],
])('%o says %s', (order, text) => expect(textOf({ ...days, ...order })).toBe(text))

// A car's badge follows from its order state alone; for a stay in state 14, approval 1 or 3 makes
// the difference.
test.each([
  [hotel, 14, 1, 'color-state-c4'],
  [hotel, 14, 3, 'color-state-c3'],
  [hotel, 5, 1, 'color-state-c1'],
  [flight, '30000', 3, 'color-state-c4'],
  [flight, 20000, 2, 'color-state-c2'],
  [flightChange, '40000', 1, 'color-state-c1'],
  [train, 7, 3, 'color-state-c3'],
  [train, 2, 1, 'color-state-c2'],
  [car, 706, 1, 'color-state-c3'],
  [subsidy, 1, 1, undefined],
])('order of type %i in state %s, approval %i', (type, orderStatus, aprvStatus, className) => {
  expect(badgeOf({ type, orderStatus, aprvStatus })?.className[0]).toBe(className)
})

test('every order stands under a name, also that of who stays at home now', () => {
  const orders = [
    { billId: 1, replaceUserId: '7' },
    { billId: 2, replaceUserId: '8', userOtherId: 7 },
    { billId: 3, replaceUserId: '9', userCnName: '周青' },
  ]
  const travellers = [
    { userId: 7, userCnName: '李岚' },
    { userId: 8, userCnName: '陈屿' },
    { userId: 5, userCnName: '何琳' },
  ]
  // Order 2 names both 8 and 7, so it stands under two travellers. Order 3 matches nobody and
  // falls back to its own name, while 何琳, without orders, drops out.
  const people = groupByTraveller(orders, travellers)
  expect(people.map(({ name, orders: own }) => [name, ...own.map(({ billId }) => billId)])).toEqual([
    ['李岚', 1, 2],
    ['陈屿', 2],
    ['周青', 3],
  ])
})

test('a trip is only cancelled when nothing of it is left', () => {
  // Both stays are in state 10, and the partial refund keeps the second one counting. A subsidy
  // counts without any state.
  const left = [
    { type: flight, typeId: 0, orderStatus: 40000 },
    { type: flight, typeId: 0, orderStatus: 30000 },
    { type: hotel, typeId: 1, orderStatus: 10 },
    {
      type: hotel,
      typeId: 1,
      orderStatus: 10,
      refundType: 'partRefund',
      startDate: '2024-05-01',
      endDate: '2024-05-03',
      refundDate: '2024-05-01',
    },
    { type: subsidy, typeId: 2 },
  ]
  expect(left.map(isLeft)).toEqual([true, false, false, true, true])
})

test('a ride opens for whoever rode, where its supplier knows it', () => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  const ride = { type: car, orderNum: 'DD1', replaceUserId: 2001 }
  // Each of these breaks just one of the three conditions.
  const others = [{ replaceUserId: 2002 }, { orderNum: '' }, { type: flight }].map((one) => ({
    ...ride,
    ...one,
  }))
  expect([ride, ...others].map(isOwnRide)).toEqual([true, false, false, false])
})

test.each<[string, object, number[]]>([
  ['whoever recovers along, or approves it,', { applyType: '4', userId: 7 }, [1, 2]],
  ['the applicant', { applyType: 4, userId: '5' }, [1, 2, 3]],
  ['whoever travels along', { applyType: 0, userId: 7 }, [1, 2, 3]],
])('%s sees what was booked', (_, application, ids) => {
  storeLoginContext({ LoginContext: { userId: '5' } } as never)
  // For user 5, the first shows by its type and the second by its `userId`; the third concerns
  // only 9, so the filter drops it.
  const orders = [
    { billId: 1, type: 10017, replaceUserId: 9 },
    { billId: 2, type: flight, userId: 5, replaceUserId: 9 },
    { billId: 3, type: flight, replaceUserId: 9 },
  ]
  expect(ordersFor(orders, application).map(({ billId }) => billId)).toEqual(ids)
})
