/*
 * Checks who may see and change orders, and which lists an order appears in. Each test plants its
 * orders with add, logs in and then compares what the routes return. Since the orders are planted
 * with a chosen status, no booking has to be played through first.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { startSandbox } from './test-client.ts'

// One test replaces the clock, and the real one must be back before the next begins, even after a
// failure.
afterEach(() => void vi.useRealTimers())

test('whoever approves a trip sees its orders, and changes nothing about them', async () => {
  const { phone } = await startSandbox()
  const [traveller, approver] = [phone(), phone()]
  const { orders } = await traveller.add({
    applications: [{ id: '8001', state: 2 }],
    orders: [{ applyId: '8001', travelTypeId: '' }],
  })
  const { id } = orders[0]!
  await traveller.logIn('lilan')
  await approver.logIn('wangjianye')
  expect((await approver.post('/travel/orderCreate/findOrder', { id })).data).toMatchObject({ id })

  const change = { cid: '1001', id, travelTypeId: '3002', travelType: '项目实施' }
  const path = '/travel/home/updateOrderTravelType'
  // The approver's attempt comes first and the traveller then sends the very same request with
  // success. So the refusal depends on who asks, not on what is asked.
  expect((await approver.post(path, change)).data).toMatchObject({ code: 500 })
  expect((await traveller.post(path, change)).data).toMatchObject({ code: 200 })
})

test('a stay is given back free of charge until the day before, by the calendar of the platform', async () => {
  // Four in the morning of the second.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2026-05-01T20:00:00Z') })
  // The sandbox starts after the clock has been set, so that it knows only the false date.
  const traveller = (await startSandbox()).phone()
  const { orders } = await traveller.add({
    orders: ['2026-05-02', '2026-05-03'].map((startDate) => ({ typeId: 14, startDate })),
  })
  await traveller.logIn('lilan')
  const check = async ({ orderNum }: { orderNum: string }) =>
    (await traveller.post('/travel/recuperation/refundOrderCheck', { orderNum })).data.result.canCancel
  // The clock stands at 20:00 UTC on 1 May, which is already 2 May in China. The first stay begins
  // that same day and is refused, the second begins the next day and is allowed. Counted by UTC
  // dates, both would pass.
  expect(await Promise.all(orders.map(check))).toEqual(['F', 'T'])
})

test('only what its traveller still has counts as a trip, and only what waits for money as unpaid', async () => {
  const traveller = (await startSandbox()).phone()
  const [flight, hotel, train] = [0, 1, 6]
  const unpaid = { payStatus: '0', personPayAmount: 180 }
  // Each row gives the kind, the status and sometimes further fields. Hotel rows repeat a status
  // with different fields, because status alone does not decide there.
  const orders: [kind: number, status: string, more?: object][] = [
    [flight, '40000'],
    [flight, '30000'],
    [hotel, '2', { aprvStatus: 2 }],
    [hotel, '3'],
    [hotel, '3', unpaid],
    [hotel, '6'],
    [hotel, '10', { refundType: 'partRefund' }],
    [hotel, '10', { refundType: 'allRefund' }],
    [hotel, '14', unpaid],
    [train, '0'],
    [train, '1'],
    ...['3', '5', '7', '9', '14', '15', '17'].map((status): [number, string] => [train, status]),
  ]
  // The home page lists what others have booked for somebody.
  const booked = { userId: '2002', replaceUserId: '2001' }
  // Orders are added from last to first, and the lists below are expected in the order of the
  // table.
  const added = await traveller.add({
    orders: orders
      .toReversed()
      .map(([typeId, orderStatus, more]) => ({ ...booked, typeId: typeId as 0, orderStatus, ...more })),
  })
  await traveller.logIn('lilan')
  const whose = { cid: '1001', userId: '2001' }
  const named = (rows: { typeId: number; orderStatus: string }[]) =>
    rows.map(({ typeId, orderStatus }) => [typeId, orderStatus])
  const ahead = { ...whose, pageNum: 0, pageSize: 50 }
  // A partly refunded stay is still a trip, a fully refunded one is not. A stay that waits for
  // payment appears here and among the unpaid as well.
  expect(named((await traveller.post('/travel/home/getUnTravelOrder', ahead)).data.rows)).toEqual([
    [flight, '40000'],
    [hotel, '2'],
    [hotel, '3'],
    [hotel, '3'],
    [hotel, '10'],
    [train, '0'],
    [train, '1'],
  ])
  const home = { userParams: whose, parametersList: [] }
  const { data } = (await traveller.post('/travel/home/getHomeUserInfo', home)).data
  const unpaidIds = data.userPendingPaymentOrders.map(({ id }: { id: string }) => id)
  // Of the two stays with money owing, only the one in status '3' counts as unpaid. The train in
  // status '0' counts without any payment fields.
  expect(named(unpaidIds.map((id: string) => added.orders.find((order) => order.id === id)))).toEqual([
    [hotel, '3'],
    [train, '0'],
  ])
})

test('a private flight lacks no application, and stands only in the list of those that people pay', async () => {
  const traveller = (await startSandbox()).phone()
  const { orders } = await traveller.add({ orders: [{ corpPayType: 1, travelTypeId: '' }] })
  await traveller.logIn('lilan')
  const rowsOf = async (path: string, more = {}) => {
    const query = { cid: '1001', userId: '2001', pageNum: 1, pageSize: 20, ...more }
    const { data } = await traveller.post(path, query)
    // Some routes wrap the list in rows and others return it bare; both are read here.
    return (data.rows ?? data).map(({ id }: { id: string }) => id)
  }
  const flights = '/travel/flight/getFlightOrderList'
  // The flight has no travel type and no application, yet it must not be reported as lacking one.
  expect(await rowsOf('/travel/home/getNoTravelApplyOrder')).toEqual([])
  // The two queries differ only in corpPayType, so the pair shows that the list itself keeps
  // private flights apart.
  expect(await rowsOf(flights, { corpPayType: 0 })).toEqual([])
  expect(await rowsOf(flights, { corpPayType: 1 })).toEqual([orders[0]!.id])
})
