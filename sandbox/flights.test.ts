/*
 * Plays the booking of flights from search to refund against a sandbox of its own for each test.
 * An order is built from what the search answers, as the order page would, then sent, and the
 * order list shows what became of it. The sandbox doesn't move on by itself: market tells it to
 * issue tickets, raise prices, sell out or refuse, and bank reports a payment. So the order of
 * these calls is the story each test tells, and a list read before a demand shows the state before
 * it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { dayFromNow } from './state/clock.ts'
import { decision, startSandbox, type Phone } from './test-client.ts'

const TRIP = '8001'
/**
 * Counted from today, so that the flights searched for still lie ahead whenever the tests run.
 */
const flightDate = dayFromNow(5)

const who = { userId: '2001', userCnName: '李岚' }
const booker = {
  ...who,
  cid: '1001',
  cname: '晨岭科技有限公司',
  passengerType: 'ADULT',
  orderMobile: '13800002001',
  email: 'lilan@chenling.example',
  idType: '0',
  idNumber: '110101199003072009',
}
const trip = { applyId: TRIP, travelType: '项目实施', travelTypeId: '3002', reason: '客户验收' }
const usual = { isEmergency: 0, isDifferentCity: 0, isCostShare: 0, isBuyInsure: 0, trainPriceCompare: true }

/** 李岚 has a trip to 上海 and looks for a flight; 王建业 and 周青 approve. */
async function start() {
  // Each call of phone() gives a client with a login of its own, which lets the maker and both
  // approvers act side by side in one sandbox.
  const { phone } = await startSandbox()
  const [maker, first, second] = [phone(), phone(), phone()]
  await maker.add({ applications: [{ id: TRIP }] })
  await Promise.all([maker.logIn('lilan'), first.logIn('wangjianye'), second.logIn('zhouqing')])
  // Speaks for the maker unless another phone is given, and returns just the data of the answer.
  const ask = async (path: string, query: object, who: Phone = maker) =>
    (await who.post(`/travel/${path}`, query)).data
  const market = (demand: object) => maker.demand('flights', demand)
  const bank = (payment: object) => maker.demand('paid', payment)

  /** What the order page sends for a seat of this class. */
  async function orderFor(cabin: string, at = 0) {
    // The position in the search result picks the flight; the tests take 0 for a first booking and
    // 3 for another flight to change to.
    const flight = (await ask('flight/flightlist', { fromCity: 'BJS', toCity: 'SHA', flightDate }))[at]
    const prices = { airportPrice: flight.adultAirportPrice, fuelPrice: flight.adultFuelPrice }
    const cabins = await ask('flight/queryFlightCabinlist', {
      ...flight,
      ...prices,
      cid: '1001',
      orderType: 'O',
    })
    // The class must be on sale on that flight, or reading the price of the seat below throws.
    const seat = cabins.find((one: { cabin: string }) => one.cabin === cabin)
    // Later spreads win, so the seat overrides the flight where both have a field. The total must
    // be the fare plus both fees, for example 600 + 50 + 30 = 680, because an order with another
    // total is refused. The discount is sent in tenths, 85 as 8.5.
    return {
      ...flight,
      ...seat,
      ...prices,
      ...booker,
      ...trip,
      ...usual,
      orderType: 'O',
      paymentFlag: 'N',
      corpPayType: 0,
      alipayType: '公司支付',
      totalAmount: seat.finallyPrice + prices.airportPrice + prices.fuelPrice,
      originPrice: seat.finallyPrice,
      cabinName: seat.cabinGrade,
      discount: seat.discount / 10,
      refundPolicy: '',
      changePolicy: '',
      luggagePolicy: '',
      landingDate: flightDate,
      startCity: flight.fromCityName,
      endCity: flight.toCityName,
      dCityId: flight.fromCity,
      aCityId: flight.toCity,
      ifInternational: 0,
      isInternational: 0,
      passengerList: [{ ...who, userName: '李岚' }],
      billCostCenters: [
        { costCenterId: '100101', costCenterDxmc: '研发中心', userId: '2001', percentage: 100 },
      ],
    }
  }
  /** What is sent for a ticket: whether it can be changed or given back, and then to do so. */
  const ofTicket = ({ orderNum: billNum, ticketNum, source, flightNum, ...order }: Row) => {
    // The cabin and the ports are stored inside orderData, a JSON string, and the check wants them
    // under other names. What is left goes back unchanged with the refund.
    const {
      cabin: classCode,
      takeoffPort: depCode,
      landingPort: arrCode,
      ...data
    } = JSON.parse(order.orderData)
    // The airline is the first two characters of the flight number: CA1501 gives CA.
    const ticket = { billNum, ticketNum, source, airlineCode: flightNum.slice(0, 2) }
    return {
      check: { ...ticket, depDate: order.startDate, classCode, depCode, arrCode, passengerName: '李岚' },
      change: {
        ...ticket,
        orderType: 'G',
        freeWillFlag: 'Y',
        explain: '行程变更',
        changeTypeVal: '自愿改签',
      },
      refund: {
        ...data,
        ...ticket,
        cid: '1001',
        refundReasonCode: '1',
        freewillFlag: 'Y',
        explain: '行程变更',
        rcExplain: '',
        supplierOrderNo: '',
        passengerUserId: '2001',
        totalAmount: order.totalAmount,
      },
    }
  }
  // Gives '0000' for an order that was taken and '9999' for one that was refused.
  const book = async (order: object) => (await ask('flight/getFlightSubmitOrder', order)).returnCode
  // The newest order comes first; the tests rely on this when they take the first row as the one
  // just made.
  const list = async () =>
    (await ask('flight/getFlightOrderList', { cid: '1001', userId: '2001', pageNum: 1, pageSize: 20 })).rows
  const whose = { cid: '1001', userId: '2001', travelerId: '2001' }
  // The answer groups orders by day; flattening them leaves one list of what is still to be
  // travelled.
  const toTravel = async (): Promise<object[]> =>
    (await ask('orderCreate/getUserTripPage', { ...whose, pageIndex: 0, pageSize: 20 })).result.rows.flatMap(
      (day: { tripOrderList: object[] }) => day.tripOrderList,
    )
  return { ask, market, bank, orderFor, ofTicket, book, list, toTravel, maker, first, second }
}
type Row = Record<'orderNum' | 'ticketNum' | 'source' | 'flightNum' | 'startDate' | 'orderData', string> & {
  totalAmount: number
}

test('a seat within the standard is booked at once, then changed, then given back', async () => {
  const { ask, market, orderFor, ofTicket, book, list, toTravel } = await start()
  expect(await book(await orderFor('R'))).toBe('0000')
  // The order is taken but has no ticket yet; it gets one when the market issues.
  expect(await list()).toMatchObject([{ orderStatus: '40100', applyId: TRIP, passengerName: '李岚' }])
  await market({ issue: true })
  const [ticket] = await list()
  const { ticketNum, originalPrice, id } = ticket

  const later = await orderFor('M', 3)
  // The earlier booking stands in the way of a second flight. Once its ticket number is sent
  // along, the request counts as a change of that ticket and nothing is in the way.
  expect((await ask('flight/checkFilghtCityBeforeSubmitOrder', later)).data).toMatchObject([{ id }])
  expect((await ask('flight/checkFilghtCityBeforeSubmitOrder', { ...later, ticketNum })).data).toEqual([])
  const request = { ...later, ...ofTicket(ticket).change }
  const { fee } = await ask('flight/flightChangeCheck', request)
  // This change costs 5% of the first ticket's price: 50 for a price of 1000.
  expect(fee).toBe(Math.round(originalPrice * 0.05))
  // The change is turned down, naming the missing field, until the fee just quoted is sent back
  // with it.
  expect((await ask('flight/saveflightChangeApplyData', request)).message).toContain('preChangeFee')
  await ask('flight/saveflightChangeApplyData', { ...request, preChangeFee: fee })
  await market({ issue: true })
  // A change is an order of its own, listed before the old one, which points to it through
  // changeOrderId.
  const [changed, old] = await list()
  expect([changed.orderStatus, old.orderStatus, old.changeOrderId]).toEqual(['40000', '50302', changed.id])
  // The amount of a change is the difference in fare plus the fee, not the price of the new
  // ticket.
  expect(changed.totalAmount).toBe(changed.addFee + fee)
  expect(await toTravel()).toMatchObject([{ id: changed.id }])

  const { refund, check: question } = ofTicket(changed)
  const check = await ask('flightOrder/checkFlightOrderRefund', question)
  expect(check).toMatchObject({ flag: '1', fee: Math.round(changed.originalPrice * 0.1) })
  // A refused refund leaves a failed refund order on top, while the ticket below it stays valid
  // and can be given back again.
  await market({ refusal: '航司系统维护' })
  await ask('flight/refundFlightOrder', refund)
  await market({ issue: true })
  expect((await list()).map((order: { orderStatus: string }) => order.orderStatus).slice(0, 2)).toEqual([
    '50203',
    '40000',
  ])
  await market({ refusal: '' })
  await ask('flight/refundFlightOrder', refund)
  await market({ issue: true })
  const [{ id: refundId, ...refunded }] = await list()
  expect(refunded).toMatchObject({ orderType: 'T', orderStatus: '50202' })
  const { totalAmount, checkRefundFee } = await ask('flight/queryFlightOrderDetails', { id: refundId })
  const prices = await ask('flight/queryFlightOrderRefundPrices', { id: refundId })
  // What comes back is the first fare, its two fees and the difference paid for the change, less
  // the refund fee. The fee of the change itself isn't in the sum. With 1100 paid and a fee of
  // 100, the refund has a total of -1000.
  const paid = prices.finallyPriceO + prices.fuelPriceO + prices.airportPriceO + prices.addFeeG
  expect([-totalAmount, checkRefundFee]).toEqual([paid - check.fee, check.fee])
  // A ticket can't be given back twice.
  expect((await ask('flight/refundFlightOrder', refund)).returnCode).toBe('9999')
  expect(await toTravel()).toEqual([])
})

test('what is attached to a flight can be read again, and a flight that has left is gone', async () => {
  const { ask, orderFor, book, list } = await start()
  const order = await orderFor('R')
  const pictureData = ['data:application/pdf;base64,JVBERg==']
  await book({ ...order, pictureData })
  const [{ id: expenseId, ...row }] = await list()
  // The list leaves the attachment out; it has to be asked for by the id of the order.
  expect(row).not.toHaveProperty('pictureData')
  expect(await ask('flight/queryAttachmentImage', { expenseId })).toMatchObject([{ url: pictureData[0] }])

  // Registered before the clock is changed, so that real time returns even if a check below fails.
  onTestFinished(() => void vi.useRealTimers())
  // Just Date is replaced. Real timers go on running, so requests that wait on them still finish.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse(`${flightDate}T21:00:00+08:00`) })
  const late = await ask('flight/flightlist', { fromCity: 'BJS', toCity: 'SHA', flightDate })
  const times = late.map(({ takeoffTime }: { takeoffTime: string }) => takeoffTime.slice(8, 10))
  // The hour is at positions 8 and 9 of a time such as 203005032130. The length is checked too, as
  // every() holds for an empty list.
  expect([times.length > 0, times.every((hour: string) => hour >= '21')]).toEqual([true, true])
  // The very order that was taken above is refused now that its flight has left.
  expect(await book(order)).toBe('9999')
})

test('a seat above the standard waits for its approvers, whatever the order says of itself', async () => {
  const { ask, market, orderFor, book, list, first, second } = await start()
  // The order claims to be approved and within the standard. The sandbox judges for itself and
  // lets it wait.
  await book({ ...(await orderFor('C')), aprvStatus: 1, isOver: false })
  const [{ id, orderStatus, aprvStatus }] = await list()
  expect([orderStatus, aprvStatus]).toEqual(['20000', 2])
  const agree = (who: Phone, aprvUser: string) =>
    ask('orderCreate/aprvBill', decision({ billId: id, billTypeID: '10003', aprvUser }), who)
  const waiting = await ask('approverLog/getWaitApproverList', { cid: '1001', aprvUser: '2002' }, first)
  expect(waiting).toMatchObject([{ type: '10003', cid: id, startCity: '北京', passengerName: '李岚' }])
  expect(await ask('flight/queryFlightOrderDetails', { id }, first)).toMatchObject({ id })
  // The awaits run from left to right, so the first approver has agreed before the second does. An
  // empty answer means it went well.
  expect([await agree(first, '2002'), await agree(second, '2003')]).toEqual(['', ''])
  await market({ issue: true })
  expect((await list())[0]).toMatchObject({ orderStatus: '40000', aprvStatus: 1 })
})

test('nobody pays another price, books without an application or takes a seat that is gone', async () => {
  const { ask, market, orderFor, book, list } = await start()
  const order = await orderFor('R')
  const check = (changes: object) => ask('flight/checkFlightOrderBeforeSubmit', { ...order, ...changes })
  expect([(await check({})).code, (await check({ applyId: '' })).code]).toEqual([200, 500])
  // Each refusal has a single cause: first the total, then the missing application, then a price
  // raised after the search, then a seat sold out.
  expect(await book({ ...order, totalAmount: 1 })).toBe('9999')
  expect(await book({ ...order, applyId: '' })).toBe('9999')
  await market({ raise: 10 })
  expect(await book(order)).toBe('9999')
  // raise goes back to 0 so that the sold-out seat is the one reason left. Its id is the second
  // part of zcid.
  await market({ raise: 0, soldOut: [order.zcid.split('/')[1]] })
  expect(await book(order)).toBe('9999')
  await market({ soldOut: [] })
  // The list is read before the last booking: no refused order was kept. That the same order then
  // succeeds shows it was sound all along.
  expect([await list(), await book(order)]).toEqual([[], '0000'])
})

test('for a trip in review a company lets people of good credit fly, once its first approver has agreed', async () => {
  const { ask, maker, orderFor, book, first } = await start()
  // This application is still in review, unlike the one that start() adds.
  const { applications } = await maker.add({ applications: [{ state: 2, startDate: dayFromNow(4) }] })
  const { id } = applications[0]!
  const order = { ...(await orderFor('R')), applyId: id }
  const agree = decision({ billId: id, billTypeID: '10001', aprvUser: '2002' })
  const trust = { cid: '1001', paramName: 'CREDIT_AUDIT_CONTROL', paramValue: 'true' }
  expect(await book(order)).toBe('9999')
  await maker.demand('parameter', trust)
  // The company's parameter alone isn't enough; the same order passes once the first approver has
  // agreed, with no need for the second.
  expect(await book(order)).toBe('9999')
  await ask('travelApply/aprvBill', agree, first)
  expect(await book(order)).toBe('0000')
})

test('a private seat is held until its traveller has paid, once; so is its change', async () => {
  const { ask, market, bank, orderFor, ofTicket, list } = await start()
  const pay = async (id: string) => (await ask('rest/v1/pay/app', { outTradeNo: id, payWay: 'wxpay' })).code
  const book = async (order: object) => (await ask('flight/submitPrivateOrderBatchFlight', order)).returnCode
  const seat = await orderFor('R')
  // A private order for somebody other than the person logged in is refused.
  expect(await book({ ...seat, passengerList: [{ ...who, userName: '王建业', userId: '2002' }] })).toBe(
    '9999',
  )
  const paper = { idType: '3', idNumber: 'EA1234567' }
  expect(
    await book({ ...seat, corpPayType: 0, passengerList: [{ ...who, userName: '李岚', ...paper }] }),
  ).toBe('0000')
  const [{ id }] = await list()
  // Sent with corpPayType 0 and an application, it is stored as paid by the traveller and without
  // one.
  expect((await list())[0]).toMatchObject({ orderStatus: '90001', corpPayType: 1, applyId: '' })
  // Payment can't start before the market has confirmed that the seat is held.
  expect(await pay(id)).toBe(500)
  await market({ issue: true })
  expect((await list())[0]).toMatchObject({ orderStatus: '70000', totalAmount: seat.totalAmount })
  expect(await pay(id)).not.toBe(500)
  await bank({ order: id })
  expect((await list())[0]).toMatchObject({ orderStatus: '70002' })
  // The seat is paid for, so a second payment is refused.
  expect(await pay(id)).toBe(500)
  // First the ticket is ordered, then it comes.
  await market({ issue: true })
  await market({ issue: true })
  const [ticket] = await list()
  expect(ticket.orderStatus).toBe('40000')

  // The fee is sent as 0 here, yet the order below is charged the real one.
  const dearer = { ...(await orderFor('M', 3)), ...ofTicket(ticket).change, preChangeFee: 0 }
  const { fee } = await ask('flight/flightChangeCheck', dearer)
  expect(await ask('flight/submitPrivateChangeOrderBatchFlight', dearer)).toMatchObject({
    returnCode: '0000',
  })
  await market({ issue: true })
  const [change] = await list()
  expect(change).toMatchObject({ orderStatus: '70000', totalAmount: change.addFee + fee })
  const { orderData } = await ask('flight/queryFlightOrderDetails', { id: change.id })
  // The new request doesn't carry this document, so it must have been taken over from the first
  // ticket.
  expect(JSON.parse(orderData)).toMatchObject(paper)
  expect(await ask('flightOrder/cancelFlightOrder', { id: change.id })).toEqual({})
  // Giving up an unpaid change leaves the first ticket as good as before.
  expect((await list())[1]).toMatchObject({ id, orderStatus: '40000' })
  // The airline has moved the flight.
  await ask('flight/submitPrivateChangeOrderBatchFlight', { ...dearer, freeWillFlag: 'N' })
  // A change the traveller didn't choose costs no fee, just the difference in fare.
  const [{ totalAmount, addFee }] = await list()
  expect(totalAmount).toBe(addFee)
})
