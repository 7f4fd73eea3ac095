/*
 * Follows orders on the waiting list from creation through payment to a ticket, a refund or a
 * cancellation. The setup sells out two trains and prepares a complete order for them, which the
 * tests send as it is or with one change. Time does not issue tickets here: the tests demand it of
 * the railway, and then read the order back by list or detail.
 */
import { expect, test } from 'vitest'
import { dayFromNow } from './state/clock.ts'
import type { Train } from './state/trains.ts'
import { startSandbox } from './test-client.ts'

const trainDate = dayFromNow(5)

/** 李岚 waits for two trains to 上海 that are sold out. */
async function start() {
  const phone = (await startSandbox()).phone()
  // The order needs the number of an existing application, so one is added first and its number
  // goes into applyNum below.
  const { applications } = await phone.add({ applications: [{}] })
  await phone.logIn('lilan')
  const ask = async (path: string, query: object) => (await phone.post(`/travel/train/${path}`, query)).data
  const railway = (demand: object) => phone.demand('trains', demand)
  const query = { cid: '1001', dptCode: 'BJP', eptCode: 'SHH', dptime: trainDate }
  const trains: Train[] = (await ask('getTrainSearch', query)).trainList.filter(({ trainNo }: Train) =>
    trainNo.startsWith('G'),
  )
  // A bare train number sells out the whole train, not one seat class. The list was read before
  // this, so its prices and counts are those from before the sale.
  await railway({ soldOut: trains.slice(0, 2).map(({ trainNo }) => trainNo) })
  const wishFor = (train: Train, cabin = 'O') => ({
    trainDate,
    endDate: trainDate,
    trainNum: train.trainNo,
    takeoffPort: train.fromStation.code,
    landingPort: train.toStation.code,
    cabin,
    cabinName: '二等座',
    takeoffTime: train.startTime,
    landingTime: train.arriveTime,
    takeOffName: train.fromStation.name,
    landingName: train.toStation.name,
  })
  const me = {
    cid: '1001',
    bookedName: '李岚',
    bookedPhone: '13800002001',
    bookedIdNumber: '110101199003072009',
  }
  const travellerOf = (userId: string) => ({
    userId,
    passengerName: '李岚',
    passengerMobile: '13800002001',
    idNumber: '110101199003072009',
    billCostCenters: [{ costCenterId: '100101', costCenterDxmc: '市场部', percentage: 100 }],
  })
  // The order that is accepted: one traveller and two wishes, of which one is to be fulfilled.
  // Tests spread it and replace single members, so a refusal can be traced to the member replaced.
  const sent = {
    ...me,
    source: '12306',
    applyReason: '新系统上线支持',
    userCnName: '李岚',
    userCnNameMobile: '13800002001',
    applyNum: applications[0]!.travelApplyNum,
    realizeLimitTimeType: '1d',
    ifRceiveWSeat: 0,
    tickets: trains.slice(0, 2).map((train) => wishFor(train)),
    passengers: [travellerOf('2001')],
  }
  const list = async () => (await ask('getHbOrderList', { ...me, pageNum: 1, pageSize: 10 })).data.rows
  return { phone, ask, railway, trains, wishFor, travellerOf, sent, list }
}

test('a wish that is paid becomes a ticket, and the others are dropped', async () => {
  const { phone, ask, railway, trains, sent, list } = await start()
  // The answer has one record for each wish, and both carry the same order number.
  const [first, second] = (await ask('createHbOrder', sent)).data
  const { orderNum, prepayAmount } = first
  // The deposit is the price of one seat on the first train, not the sum of both wishes, since
  // only one of them becomes a ticket.
  expect([second.orderNum, prepayAmount]).toEqual([orderNum, trains[0]!.trainSeatList[0]!.price])
  // Details are asked for by this id, while paying, moving the limit, refunding and cancelling go
  // by the order number.
  const [{ hbOrderId, orderStatus }] = await list()
  expect(orderStatus).toBe(1)
  expect((await ask('payHbOrder', { orderNum })).code).toBe(200)
  const move = async (realizeLimitTimeType: string) =>
    (await ask('updateHbOrderRealizeLimitTime', { orderNum, realizeLimitTimeType })).code
  // The calls run one after the other. The limit of 14 days is refused, as it is when an order is
  // created, and 2 hours are accepted.
  expect([await move('14d'), await move('2h')]).toEqual([500, 200])

  // Issued twice, so that a second round is shown not to fulfil the second wish too: the tickets
  // must still read 1 and 2.
  await railway({ issue: true })
  await railway({ issue: true })
  const { data } = await ask('getHbOrderDetail', { hbOrderId })
  expect(data).toMatchObject({ orderStatus: 7, tickets: [{ batchOrderStatus: 1 }, { batchOrderStatus: 2 }] })
  const mine = { cid: '1001', userId: '2001', travelerId: '2001', pageIndex: 0, pageSize: 10 }
  const { result } = (await phone.post('/travel/orderCreate/getUserTripPage', mine)).data
  const ticket = { orderStatus: '1', exDataMap: { flightNum: trains[0]!.trainNo } }
  // Arrays must match in length here, so this also proves that there is one trip with one order,
  // and no ticket for the second train.
  expect(result.rows).toMatchObject([{ tripOrderList: [ticket] }])
  // Once the ticket is issued, the deposit can no longer be refunded.
  expect((await ask('refundHbOrder', { orderNum })).code).toBe(500)
})

test('a place on the list is given up before and after it is paid; what nobody can wait for is refused', async () => {
  const { ask, railway, trains, wishFor, travellerOf, sent, list } = await start()
  const { orderNum } = (await ask('createHbOrder', sent)).data[0]
  // The order of the two calls matters: an unpaid order has nothing to refund, hence 500, but can
  // be cancelled, hence 200.
  const codes = [await ask('refundHbOrder', { orderNum }), await ask('cancelHbOrder', { orderNum })]
  expect(codes.map(({ code }) => code)).toEqual([500, 200])
  // The same wishes are accepted again, now that the first order is cancelled.
  const again = (await ask('createHbOrder', sent)).data[0].orderNum
  await ask('payHbOrder', { orderNum: again })
  expect((await ask('refundHbOrder', { orderNum: again })).code).toBe(200)
  // Neither order may be fulfilled any more, so both keep status 5, whether cancelled unpaid or
  // refunded.
  await railway({ issue: true })
  expect((await list()).map(({ orderStatus }: { orderStatus: number }) => orderStatus)).toEqual([5, 5])

  const [one] = sent.tickets
  // Each entry breaks one condition: a train that still has seats, a seat class 9, six wishes, a
  // limit of 14 days, an unknown application, and another traveller's id with the first one's name
  // and papers.
  const refused = [
    { tickets: [wishFor(trains.slice(2).find(({ trainSeatList: [seat] }) => seat!.count)!)] },
    { tickets: [wishFor(trains[0]!, '9')] },
    { tickets: Array.from({ length: 6 }, () => one) },
    { realizeLimitTimeType: '14d' },
    { applyNum: 'none' },
    { passengers: [travellerOf('2102')] },
  ]
  // The change is given as the message, so that a failure tells which entry was accepted.
  for (const change of refused)
    expect((await ask('createHbOrder', { ...sent, ...change })).code, JSON.stringify(change)).toBe(500)
})
