/*
 * Books train tickets over HTTP against a sandbox of each test's own and follows the orders
 * through payment, approval, change and refund. Five of the tests get their helpers from `start`:
 * `orderFor` searches for a train and builds an order, `book` sends it, `railway` steers the
 * simulated railway, and `list` reads back what became of the order. Booking alone doesn't finish
 * an order: it stays pending until `railway({ issue: true })`, so the tests look at states before
 * and after that call. The last test puts a finished change on the platform directly and only
 * gives it back.
 */
import { expect, test } from 'vitest'
import { dayFromNow } from './state/clock.ts'
import type { Train } from './state/trains.ts'
import { decision, startSandbox, type Phone } from './test-client.ts'

const TRIP = '8001'
/**
 * Counted from today, so that the trains haven't left yet whenever the tests run.
 */
const trainDate = dayFromNow(5)
/**
 * The travellers differ in `userId` alone. Name, phone and identity number are the same for all of
 * them, so a test that has to tell them apart must go by the id.
 */
const travellersOf = (...ids: string[]) =>
  ids.map((userId) => ({
    userId,
    userName: '李岚',
    mobilePhone: '13800002001',
    idNumber: '110101199003072009',
    idType: 1,
    idTypeName: '二代身份证',
    piaoType: 1,
    piaoTypeName: '成人',
    zwCode: 'O',
    zwName: '二等座',
    price: 553,
    rankId: '1',
    costCenterId: '100101',
    isOver: false,
  }))
/**
 * These two are on the trip. 2102 isn't, which a later test uses for a traveller who can't be
 * booked on it.
 */
const travellers = [
  { userId: '2001', userCnName: '李岚', travelApplyId: '' },
  { userId: '2101', userCnName: '赵晓宁', travelApplyId: '' },
]

/** 李岚 has a trip to 上海 and looks for a train; 王建业 and 周青 approve. */
async function start() {
  const { phone } = await startSandbox()
  // Each phone keeps cookies of its own, so the traveller and both approvers stay logged in side
  // by side.
  const [maker, first, second] = [phone(), phone(), phone()]
  await maker.add({ applications: [{ id: TRIP, travelApplyUsers: travellers }] })
  await Promise.all([maker.logIn('lilan'), first.logIn('wangjianye'), second.logIn('zhouqing')])
  const ask = async (path: string, query: object, who: Phone = maker) =>
    (await who.post(`/travel/${path}`, query)).data
  const railway = (demand: object) => maker.demand('trains', demand)
  const logIn = async (more: object = {}) => {
    const sent = {
      userId: '2001',
      account: 'lilan',
      pwd: 'Rail*Seat1357',
      idCard: '2009',
      verificationCode: '',
      ...more,
    }
    // The answer's `data` is itself JSON text and has to be parsed once more. The tests see "0"
    // for success, "1" for a wrong password or code, "-1" when a code is asked for and "-2" when a
    // face is.
    return JSON.parse((await ask('train/saveTrainAccount', sent)).data).stauts
  }

  /** What the order page sends for a seat of this kind: the train at this place among those that have one left. */
  async function orderFor(code: string, at = 0, dptime = trainDate) {
    const query = { cid: '1001', dptCode: 'BJP', eptCode: 'SHH', dptime }
    const trains: Train[] = (await ask('train/getTrainSearch', query)).trainList
    // More than one seat must be left, so a train with a count of 1 is passed over. That leaves
    // enough for the orders with two passengers.
    const seatOf = (train: Train) => train.trainSeatList.find((seat) => seat.code === code && seat.count > 1)
    // `at` counts only the trains that passed the filter. If there are too few of them this is
    // undefined, and the next line throws.
    const flightdata = trains.filter(seatOf)[at]!
    const cabindata = seatOf(flightdata)!
    const { trainNo, startTime, arriveTime, lastTimeText, fromStation, toStation } = flightdata
    return {
      cid: '1001',
      userId: '2001',
      orderType: 'O',
      source: cabindata.source,
      flightdata,
      cabindata: { ...cabindata, seatAraeList: [{ name: ['F'] }] },
      autoPay: 1,
      ifRceiveWSeat: 0,
      totalAmount: cabindata.price,
      finallyPrice: cabindata.price,
      servicesFee: cabindata.serviceFee,
      trainNum: trainNo,
      cabinName: cabindata.name,
      startDate: dptime,
      endDate: dptime,
      takeoffTime: startTime,
      landingTime: arriveTime,
      lastTimeText,
      takeoffPort: fromStation.code,
      landingPort: toStation.code,
      departureStationName: fromStation.name,
      arrivalStationName: toStation.name,
      departureCityName: '北京',
      arrivalCityName: '上海',
      dCityId: '110100',
      aCityId: '310100',
      applyId: TRIP,
      reason: '新系统上线支持',
      remark: '',
      overproofReason: '',
      emergencyResaon: '',
      travelType: '项目实施',
      travelTypeId: '3002',
      reimburseType: '0',
      alipayType: '公司支付',
      isEmergency: 0,
      isDifferentCity: 0,
      isCostShare: 0,
      billCostCenters: [
        { costCenterId: '100101', costCenterDxmc: '市场部', userId: '2001', percentage: 100 },
      ],
      orderCreateDetails: { wbsId: 'W-01', costItemID: '', expenditureType: '' },
      replaceUserId: '2001',
      replaceRankId: '1',
      passengerName: '李岚',
      passengerMobile: '13800002001',
      idNumber: '110101199003072009',
      passengerList: travellersOf('2001'),
      bookedName: '李岚',
      bookedPhone: '13800002001',
      contactName: '李岚',
      contactPhone: '13800002001',
      userCnNameMobile: '13800002001',
    }
  }
  // 0 is accepted, 1 refused, and -1 means that the railway account has to log in first.
  const book = async (order: object) => (await ask('train/submitTrainOrder', order)).code
  // These are days of ordering, not of travel: the trains leave five days from now, yet their
  // orders are found.
  const window = { startDate: dayFromNow(-30), endDate: dayFromNow(0) }
  // The newest order comes first. Tests rely on that when they take `[0]` for what was just booked
  // and `[1]` for the one before.
  const list = async () =>
    (
      await ask('train/getTrainOrderHistoryList', {
        cid: '1001',
        userId: '2001',
        pageNum: 0,
        pageSize: 10,
        ...window,
      })
    ).rows
  return { ask, railway, logIn, orderFor, book, list, maker, first, second }
}

test('a ticket is booked by the railway account, changed to a later train, then given back', async () => {
  const { ask, railway, logIn, orderFor, book, list, maker } = await start()
  const sent = await orderFor('O')
  expect(await book(sent)).toBe(-1)
  expect([await logIn({ pwd: 'wrong' }), await logIn()]).toEqual(['1', '0'])
  expect(await ask('train/getTrainUserByUserId', { userId: '2001' })).toEqual({ account: 'lilan' })
  expect((await ask('train/idVerification', sent)).code).toBe(200)
  expect(await book({ ...sent, password: 'Rail*Seat1357' })).toBe(0)
  await railway({ issue: true })
  const [{ id, orderNum }] = await list()
  const ticket = await ask('orderCreate/findOrder', { id })
  const { finallyPrice } = JSON.parse(ticket.orderData)
  expect(ticket).toMatchObject({
    orderStatus: '1',
    applyId: TRIP,
    orderCreateDetails: { wbsId: 'W-01' },
  })
  expect(JSON.parse(ticket.orderData)).toMatchObject({
    orderStatus: '1',
    trainNum: sent.flightdata.trainNo,
    passengerList: [{ userCnName: '李岚', seatNo: expect.stringMatching(/^\d\d车厢,\d+F$/) }],
  })
  // The password went along with the booking, and must not come back with the stored order.
  expect(JSON.stringify(ticket)).not.toContain('Rail*Seat1357')
  expect((await ask('train/checkTrainCityBeforeSubmitOrder', sent)).returnCode).toBe('5001')
  expect(await book(sent)).toBe(1)

  // With the old order's id and number and type "G" this is a change, so the ticket that blocked a
  // second booking just above doesn't count as a clash here.
  const later = { ...(await orderFor('O', 4)), orderId: id, orderNum, orderType: 'G' }
  const why = { changeReason: '行程变更', rcExplain: '' }
  expect((await ask('train/checkTrainCityBeforeSubmitOrder', later)).data).toEqual([])
  expect((await ask('train/submitChangeTrainOrder', { ...later, ...why })).code).toBe(0)
  // The change stands at the head of the list, so the old ticket is second. It is "13" while the
  // change is pending and becomes "14", pointing to its successor, once that is issued.
  expect((await list())[1].orderStatus).toBe('13')
  await railway({ issue: true })
  const [changed, old] = await list()
  expect([changed.orderStatus, old.orderStatus, old.changeOrderId]).toEqual(['1', '14', changed.id])

  const given = { id: changed.id, orderNum: changed.orderNum }
  const giveBack = async () =>
    (await ask('train/refundOrder', { ...given, refundReason: '行程取消', refundRcExplain: '' })).code
  const fees = (await ask('train/checkTicketRefund', given)).data
  // The fee is 5 percent, rounded to half a unit: for a price of 553, 55.3 is rounded to 55 and
  // halved to 27.5, which leaves 525.5 to be returned. The original's price serves for the changed
  // ticket too, since the change cost nothing extra.
  expect(fees).toEqual({
    returnRate: 5,
    returnCost: Math.round(finallyPrice * 0.1) / 2,
    returnPrice: finallyPrice - Math.round(finallyPrice * 0.1) / 2,
  })
  expect(await giveBack()).toBe(200)
  await railway({ issue: true })
  const [refund, ticketGone] = await list()
  expect([refund.orderStatus, ticketGone.orderStatus]).toEqual(['5', '5'])
  expect(await ask('train/findByTidForTrain', { id: refund.id })).toEqual({
    totalAmountO: finallyPrice,
    haveGorder: true,
    totalAmountG: 0,
    changeFeeG: 0,
    checkRefundFeeT: fees.returnCost,
    totalAmountT: -fees.returnPrice,
  })
  expect(await giveBack()).toBe(500)
  await maker.add({ orders: [{ typeId: 1, applyId: TRIP }] })
  const others = (await ask('orderCreate/countOtherSimilarOrder', { id: changed.id, userId: '2001' })).data
  expect(others).toMatchObject({ hotel: true, train: false })
})

test('seats are held together until somebody confirms them, or their time is over', async () => {
  const { ask, railway, logIn, orderFor, book, list } = await start()
  await logIn()
  const passengerList = travellersOf('2001', '2101')
  const sendFor = async (at: number) => book({ ...(await orderFor('O', at)), autoPay: 0, passengerList })
  const states = async () => (await list()).map(({ orderStatus }: { orderStatus: string }) => orderStatus)
  const counts = async (path: string) =>
    (await ask(`train/${path}`, { cid: '1001', userId: '2001', passengerList })).data

  // Two passengers make two orders, and without automatic payment both begin as "20". They become
  // "0", held and payable, when the railway has answered.
  expect([await sendFor(0), await states()]).toEqual([0, ['20', '20']])
  await railway({ issue: true })
  const [{ id, orderStatus }] = await list()
  const { payLastTimeSec } = await ask('orderCreate/findOrder', { id })
  // Milliseconds, in spite of the field's name: 29 * 60_000 is 29 minutes, just under a hold of
  // 30.
  expect([orderStatus, payLastTimeSec > 29 * 60_000]).toEqual(['0', true])
  expect(await counts('countUsersWaitPayOrders')).toEqual({ 2001: 1, 2101: 1 })
  expect(await sendFor(2)).toBe(1)
  expect((await ask('train/countSupplierOriginalOrder', { id })).data).toBe(2)
  // Only one of the two is named, but both end as "7", and together they count as a single
  // cancellation for each day's limit.
  expect(JSON.parse((await ask('train/cancelOrderForTmc', { id })).data).status).toBe('0')
  expect([await states(), await counts('countTodayCancelTimes')]).toEqual([['7', '7'], 1])

  await sendFor(0)
  // A hold of no minutes is over at once. The orders lapse to "7" as well, but the count below
  // stays at 1: running out of time isn't cancelling.
  await railway({ issue: true, holdMinutes: 0 })
  expect((await states()).slice(0, 2)).toEqual(['7', '7'])
  expect(await counts('countTodayCancelTimes')).toBe(1)
  expect((await ask('train/payOrderForTmc', { id })).code).toBe('500')

  // The hold set above stays in force until it is changed, so without this line the next seats
  // would lapse too before they could be paid.
  await railway({ holdMinutes: 30 })
  await sendFor(0)
  await railway({ issue: true })
  // Paying for either order pays for both.
  await ask('train/payOrderForTmc', { id: (await list())[1].id })
  await railway({ issue: true })
  expect((await states()).slice(0, 2)).toEqual(['1', '1'])
  const [{ startDate, takeoffTime, orderData }] = await list()
  const clash = {
    trainDate: startDate,
    endDate: startDate,
    takeoffTime,
    landingTime: JSON.parse(orderData).landingTime,
    replaceUserIds: ['2101'],
  }
  // `[{}]` demands exactly one clash, whatever it contains, because `toMatchObject` compares the
  // length of arrays.
  expect(await ask('train/checkTrainDateBeforeSubmitOrder', clash)).toMatchObject({ code: '201', data: [{}] })
})

test('a seat that is gone, dearer or not theirs to book is refused, and the railway may ask for a code or a face', async () => {
  const { ask, railway, logIn, orderFor, book, list, maker } = await start()
  const order = await orderFor('O')
  const { trainNo } = order.flightdata
  await railway({ proof: 'code' })
  expect(await logIn()).toBe('-1')
  expect(await logIn({ verificationCode: '1' })).toBe('1')
  // The code is read only now, after the first attempt has made the railway ask for one.
  expect(await logIn({ verificationCode: await maker.readSms() })).toBe('0')
  await railway({ proof: 'face', isLoggedOut: true })
  expect([await book(order), await logIn()]).toEqual([-1, '-2'])
  const face = { userName: 'lilan', password: 'Rail*Seat1357', cid: '1001', faceImg: '' }
  const codes = [face, { ...face, faceImg: 'A'.repeat(200) }].map(
    async (sent) => (await ask('train/faceCheck', sent)).code,
  )
  expect(await Promise.all(codes)).toEqual(['500', '200'])

  const refused: [demand: object, change: object][] = [
    [{ soldOut: [`${trainNo}/O`] }, {}],
    [{ soldOut: [trainNo] }, { ifRceiveWSeat: 1 }],
    [{ raise: 10 }, {}],
    [{ refusal: '系统维护' }, {}],
    [{}, { applyId: '' }],
    [{}, { applyId: '', isEmergency: 1, travelTypeId: '3008' }],
    [{}, { totalAmount: 1 }],
    [{}, { passengerList: travellersOf('2102') }],
    [{}, { flightdata: { trainNo, startDate: dayFromNow(-1).replaceAll('-', '') } }],
  ]
  for (const [demand, change] of refused) {
    // The demands last from one round to the next, so each round first resets all three. Otherwise
    // a row could be refused for the reason of the row before.
    await railway({ soldOut: [], raise: 0, refusal: '', ...demand })
    expect(await book({ ...order, ...change }), JSON.stringify([demand, change])).toBe(1)
  }
  await railway({ soldOut: [`${trainNo}/O`] })
  // The list is read before the booking: none of the refusals has left an order behind. The
  // sold-out seat is now accepted because standing is allowed, which didn't help when the whole
  // train was sold out.
  expect([await list(), await book({ ...order, ifRceiveWSeat: 1 })]).toEqual([[], 0])
  await railway({ issue: true })
  expect(JSON.parse((await list())[0].orderData).passengerList).toEqual([{ seatNo: '无座' }])
})

test('a seat above the standard waits for its approvers, and can be given up until then', async () => {
  const { ask, railway, logIn, orderFor, book, list, first, second } = await start()
  await logIn()
  const above = await orderFor('9')
  await book({ ...above, aprvStatus: 1 })
  const [{ id, orderStatus, aprvStatus }] = await list()
  expect([orderStatus, aprvStatus]).toEqual(['6', 2])
  const waiting = await ask('approverLog/getWaitApproverList', { cid: '1001', aprvUser: '2002' }, first)
  expect(waiting).toMatchObject([{ type: '10004', cid: id, flightNum: above.flightdata.trainNo }])
  expect(await ask('orderCreate/cancelBill', { id })).toBe('')
  expect((await ask('orderCreate/cancelBill', { id })).message).toBeTruthy()

  await book(above)
  const [{ id: billId, orderNum }] = await list()
  const bill = { billId, billTypeID: '10004' }
  await ask('orderCreate/aprvBill', decision({ ...bill, aprvUser: '2002' }), first)
  await ask('orderCreate/aprvBill', decision({ ...bill, aprvUser: '2003' }), second)
  const check = async () =>
    (await ask('orderCreate/changeRefundCheck', { typeId: 6, orderNum, orderType: 'O', handleType: 1 })).code
  // Approved by both, the order is "2" but has no ticket yet, so it can't be changed or given back
  // until the railway issues it.
  expect([(await list())[0].orderStatus, await check()]).toEqual(['2', '500'])
  await railway({ issue: true })
  expect([(await list())[0].orderStatus, await check()]).toEqual(['1', '200'])
})

test('a colleague without a rank goes by that of whoever books, but not among others', async () => {
  const { logIn, orderFor, book, list, maker } = await start()
  await logIn()
  await maker.demand('staff', { userId: '2101', rankId: '' })
  const bookFor = async (at: number, ...ids: string[]) =>
    book({ ...(await orderFor('O', at)), isCostShare: 1, passengerList: travellersOf(...ids) })
  expect([await bookFor(0, '2101'), await bookFor(2, '2001', '2101')]).toEqual([0, 0])
  const approvals = (await list()).map((order: { aprvStatus: number }) => order.aprvStatus)
  // Newest first: the last 1 is the colleague travelling alone, within the standard by the
  // booker's rank. The other two belong to the shared booking, where one order has to be approved.
  expect(approvals).toEqual([2, 1, 1])
})

test('what was paid for a change says nothing of what it costs to give that ticket back', async () => {
  const phone = (await startSandbox()).phone()
  await phone.demand('parameter', {
    cid: '1001',
    paramName: 'ENABLE_OOTPF_REFUND_CHANGE',
    paramValue: 'true',
  })
  const {
    orders: [change],
  } = await phone.add({ orders: [{ typeId: 6, orderType: 'G', checkChangeFee: 20, corpPersonStatus: 5 }] })
  await phone.logIn('lilan')
  const said = { refundReason: '行程取消', refundRcExplain: '' }
  await phone.post('/travel/train/refundOrder', { id: change!.id, orderNum: change!.orderNum, ...said })
  await phone.demand('flights', { issue: true })
  const query = { cid: '1001', userId: '2001', pageNum: 1, pageSize: 10, searchType: 1 }
  const { data } = await phone.post('/travel/personalPay/converPrivateOrderlist', query)
  // Exactly one row may appear, the refund. The 20 paid for the change must not make the refund
  // look privately paid, hence `corpPersonType` 0.
  expect((data.data ?? data).rows).toMatchObject([{ orderType: 'T', corpPersonType: 0 }])
})
