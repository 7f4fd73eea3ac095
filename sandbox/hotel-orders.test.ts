/*
 * Books hotel rooms in a fresh sandbox for each test and follows them through approval, payment,
 * refund and opinion. Rates come from the real search, and orderFor turns one into a request by
 * laying the few fields that matter over filler made from the shapes the routes check. As with
 * flights, nothing is confirmed, refused or repriced until market says so, so a list read before a
 * demand and one read after it differ on purpose. Most refusals come back as code 500 in the data,
 * but a malformed request gets status 400.
 */
import { expect, test } from 'vitest'
import type { Shape } from './area.ts'
import { accounts, companyBooking } from './shapes/hotels.ts'
import { dayFromNow } from './state/clock.ts'
import { decision, startSandbox, type Phone } from './test-client.ts'

const TRIP = '8001'
/**
 * Two nights, which the sums below count on: liveCount is 2 and the standard for the stay is twice
 * that of a night.
 */
const stay = { checkinDate: dayFromNow(5), checkoutDate: dayFromNow(7) }
const cid = '1001'
const self = { cid, userId: '2001' }

interface Product {
  productId: string
  totalAmount: number
  avgPrice: number
  cancelType: string
}

/** A record that has something in each field, whatever it is. */
const filled = (shape: Shape): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(shape).map(([name, kind]) => {
      // A kind may stand alone or in an array; its first entry decides. So 'value' gives '1',
      // ['text'] gives [''], and an object is filled field by field in turn.
      const [one] = [kind].flat()
      const value = typeof one === 'object' ? filled(one) : { value: '1', text: '', flag: 0, list: [] }[one!]
      return [name, Array.isArray(kind) ? [value] : value]
    }),
  )
/**
 * Enough to pass the check of the fields, without listing here the many that no test cares about.
 */
const said = filled({ ...companyBooking, ...accounts }) as Record<
  'hotelOrderData' | 'orderCreate' | 'orderCreateDetails',
  object
>
const checkiners = [{ id: '2001', checkinerName: '李岚', checkinerPhone: '13800002001', idNumber: '1' }]

/** 李岚 has a trip to 上海 with 孙淼, and looks for a room; 王建业 and 周青 approve. */
async function start() {
  const { phone } = await startSandbox()
  const [maker, first, second] = [phone(), phone(), phone()]
  // The trip covers two people, 2001 and 2005. That is why these two can be guests below and 2007
  // can't.
  await maker.add({
    applications: [{ id: TRIP, travelApplyUsers: [{ userId: '2001' }, { userId: '2005' }] as never }],
  })
  await Promise.all([maker.logIn('lilan'), first.logIn('wangjianye'), second.logIn('zhouqing')])
  const ask = async (path: string, query: object, who: Phone = maker) =>
    (await who.post(`/travel/${path}`, query)).data
  const market = (demand: object) => maker.demand('hotels', demand)

  /** All rates of hotels that have rooms, the cheapest first. */
  async function rates(): Promise<Product[]> {
    // Pages are counted from 1 here, whereas the order lists for travel count pageIndex from 0.
    const query = { cityId: '310100', ...stay, pageIndex: 1, pageSize: 40 }
    const { hotels } = (await ask('hotel/searchHotel', query)).data
    const details = await Promise.all(
      hotels.map(({ hotelId }: { hotelId: string }) =>
        ask('hotelDetail/getHotelDetail', { hotelId, ...stay }),
      ),
    )
    const rooms = details.flatMap((detail) => detail.rooms as { products: Product[] }[])
    // Hotels, rooms and products become one flat list by price a night, so the first is the
    // cheapest and the last the dearest.
    return rooms.flatMap(({ products }) => products).toSorted((a, b) => a.avgPrice - b.avgPrice)
  }
  // Guests with the same roomNo are meant for one room; by default none is given.
  const guest = (userId: string, roomNo = '') => ({ userId, userCnName: '入住人', roomNo })
  // data and create are spread last, so a test can replace any default. A field set to undefined
  // there overrides the filler too, which is how a test leaves one out.
  const orderFor = ({ productId, totalAmount }: Product, data: object = {}, create: object = {}) => ({
    hotelOrderData: {
      ...said.hotelOrderData,
      cid,
      productId,
      totalAmount,
      personPayAmount: 0,
      hotelRoomType: 0,
      checkiners,
      ...stay,
      ...data,
    },
    orderCreate: {
      ...said.orderCreate,
      cid,
      applyId: TRIP,
      liveCount: 2,
      passengerList: [guest('2001')],
      billCostCenters: [{ costCenterId: '100101', costCenterDxmc: '研发部', percentage: 100 }],
      ...create,
    },
    orderCreateDetails: said.orderCreateDetails,
  })
  const list = async () =>
    (await ask('orderCreate/hotelorderlist', { ...self, pageNum: 1, pageSize: 20 })).rows
  return { ask, market, rates, guest, orderFor, list, maker, first, second }
}

test('a room within the standard is confirmed, then given back night by night', async () => {
  const { ask, market, rates, orderFor, list } = await start()
  // A rate with free cancellation, so that the refund below can expect a fee of 0.
  const rate = (await rates()).find(({ cancelType }) => cancelType === '免费退订')!
  const order = orderFor(rate)
  expect((await ask('hotel/hotelOrderCheck', order)).code).toBe(200)
  const { code, data: id } = await ask('hotel/submitOrderBatch', order)
  // Taken but not confirmed: the status is '3' until the market issues, then '5'.
  expect([code, (await list())[0]]).toMatchObject([200, { id, orderStatus: '3', liveCount: 2 }])
  await market({ issue: true })
  const [booked] = await list()
  expect(booked).toMatchObject({ orderStatus: '5', totalAmount: rate.totalAmount, passengerName: '李岚' })

  const check = await ask('orderCreate/changeRefundCheck', {
    typeId: 1,
    orderNum: booked.orderNum,
    orderType: 'O',
    handleType: 0,
  })
  // The nights are those of day 5 and day 6; day 7 is the day of leaving and can't be given back.
  const nights = [stay.checkinDate, dayFromNow(6)]
  expect(check).toMatchObject({
    code: '200',
    data: { refundType: 'partRefund', partialRefundDate: nights.map((date) => ({ date })) },
  })
  const why = { refundReason: '行程变更', refundReasonCode: '', refundRcExplain: '' }
  // Gives back the second night alone.
  const last = { id, orderNum: booked.orderNum, ...why, refundDate: nights[1] }
  await market({ refusal: '酒店系统维护' })
  expect((await ask('hotel/refundHotel', last)).code).toBe(200)
  await market({ issue: true })
  // The hotel refused, so the order is simply confirmed again and the same request can be
  // repeated.
  expect((await list())[0]).toMatchObject({ orderStatus: '5' })
  await market({ refusal: '' })
  await ask('hotel/refundHotel', last)
  // The refund is under way at '8' and done at '10', once the market has issued it.
  expect((await list())[0]).toMatchObject({ orderStatus: '8' })
  await market({ issue: true })
  const [{ refundOrderId, orderStatus }] = await list()
  expect(orderStatus).toBe('10')
  const refund = await ask('orderCreate/findOrder', { id: refundOrderId })
  expect(refund).toMatchObject({
    orderType: 'T',
    refundDayCount: 1,
    refundDate: nights[1],
    checkRefundFee: 0,
  })
  // The amount of a refund is negative. For two nights at 300 with one given back, 300 - (-300) is
  // the 600 first paid.
  expect(refund.happenedFee - refund.totalAmount).toBe(rate.totalAmount)
  expect(await ask('orderCreate/findOOrderbyRefundId', { id: refundOrderId })).toMatchObject({ id })
  // The same night can't be given back again.
  expect((await ask('hotel/refundHotel', last)).code).toBe(500)
})

test('a room above the standard waits for its approvers, or its guest pays the difference', async () => {
  const { ask, market, rates, orderFor, list, maker, first, second } = await start()
  // The dearest rate, which must lie above the standard of 400 a night for the order to need
  // approval.
  const dear = (await rates()).findLast(({ avgPrice }) => avgPrice > 400)!
  await ask('hotel/submitOrderBatch', orderFor(dear))
  const [{ id, orderStatus, aprvStatus }] = await list()
  expect([orderStatus, aprvStatus]).toEqual(['2', 2])
  const agree = (who: Phone, aprvUser: string) =>
    ask('orderCreate/aprvBill', decision({ billId: id, billTypeID: '10002', aprvUser }), who)
  const [row] = await ask('approverLog/getWaitApproverList', { cid: '1001', aprvUser: '2002' }, first)
  expect(row).toMatchObject({ type: '10002', cid: id, passengerName: '李岚', chaibiaodiscount: 400 })
  // By now it has become dearer, and that is what they agree to.
  await market({ raise: 10 })
  // Looked up by productId, as the same room has a new total after the raise.
  const { totalAmount } = (await rates()).find(({ productId }) => productId === dear.productId)!
  expect(totalAmount).toBeGreaterThan(dear.totalAmount)
  expect([await agree(first, '2002'), await agree(second, '2003')]).toEqual(['', ''])
  // The raise is taken back together with the issue, yet the order keeps the total its approvers
  // agreed to.
  await market({ issue: true, raise: 0 })
  expect((await list())[0]).toMatchObject({ orderStatus: '5', aprvStatus: 1, totalAmount })

  // The company covers 400 for each of two nights; the guest pays the rest. For a total of 1100
  // that is 300.
  const personPayAmount = dear.totalAmount - 800
  const { data: shared } = await ask('hotel/submitOrderBatch', orderFor(dear, { personPayAmount }))
  await market({ issue: true })
  // Issuing doesn't confirm the room while the guest's share is unpaid.
  expect((await list())[0]).toMatchObject({ id: shared, orderStatus: '3', payStatus: '0', personPayAmount })
  const payment = await ask('rest/v1/pay/app', { outTradeNo: shared, payWay: 'wxpay' })
  // The guest is asked for the difference alone, not for the whole total.
  expect(JSON.parse(payment.result.info)).toMatchObject({ amount: personPayAmount })
  await market({ issue: true })
  // The payment that was started goes through with the next issue.
  expect((await list())[0]).toMatchObject({ orderStatus: '3', payStatus: '5' })

  const { data: unwanted } = await ask('hotel/submitOrderBatch', orderFor(dear, { personPayAmount }))
  expect(await ask('orderCreate/cancelOrderBillPerson', { id: unwanted })).toBe('')
  // An order whose guest hasn't paid yet can still be called off.
  expect((await list())[0]).toMatchObject({ id: unwanted, orderStatus: '14' })

  // With this parameter, an order over the standard goes to the approvers even though its guest
  // offers to pay the difference.
  const rule = { cid: '1001', paramName: 'SELECT_OVER_STANDARD_SELF_PAY', paramValue: '1' }
  await maker.demand('parameter', rule)
  const { data: asked } = await ask(
    'hotel/submitOrderBatch',
    orderFor(dear, { personPayAmount }, { overproofReason: '会议酒店' }),
  )
  const waiting = await ask('orderCreate/findOrder', { id: asked })
  expect(waiting).toMatchObject({ orderStatus: '2', aprvStatus: 2, overproofReason: '会议酒店' })
})

test('each guest has an order, and two who share a room have one', async () => {
  const { ask, market, rates, guest, orderFor, list } = await start()
  const rate = (await rates()).find(({ cancelType }) => cancelType === '免费退订')!
  // Both have roomNo '0' and split the cost 60 to 40. The same list serves twice: first for
  // separate orders, then for a shared room.
  const two = {
    passengerList: [
      { ...guest('2001', '0'), costPercentage: 60 },
      { ...guest('2005', '0'), costPercentage: 40 },
    ],
  }
  await ask('hotel/submitOrderBatch', orderFor(rate, {}, two))
  // Two orders under one number. Which comes first isn't settled, so the names are compared as a
  // set.
  const [one, other] = await list()
  expect([one.orderNum, new Set([one.passengerName, other.passengerName])]).toEqual([
    other.orderNum,
    new Set(['李岚', '孙淼']),
  ])
  await market({ issue: true })
  const again = { typeId: 1, orderNum: one.orderNum, orderType: 'O', handleType: 0 }
  const why = { refundReason: '行程变更', refundReasonCode: '', refundRcExplain: '', refundDate: '' }
  // An empty refundDate gives back the whole stay. Afterwards it asks whether the number has
  // anything left to refund and whether a similar order remains.
  const afterRefundOf = async ({ id }: { id: string }) => {
    await ask('hotel/refundHotel', { id, orderNum: one.orderNum, ...why })
    const others = await ask('orderCreate/countOtherSimilarOrder', { id, userId: '2001' })
    return [(await ask('orderCreate/changeRefundCheck', again)).code, others.data.hotel]
  }
  // 李岚's order has to go first: after it the colleague's is still there (200, true), and after
  // that nothing is (500, false).
  const [own, colleagues] = one.passengerName === '李岚' ? [one, other] : [other, one]
  expect([await afterRefundOf(own), await afterRefundOf(colleagues)]).toEqual([
    ['200', true],
    ['500', false],
  ])

  await ask('hotel/submitOrderBatch', orderFor(rate, { isChummage: 1 }, two))
  // One new order for both guests this time; the row after it is one from before.
  const [room, before] = await list()
  expect([room.passengerName, before.id]).toEqual(['李岚,孙淼', one.id])
  const order = await ask('orderCreate/findOrder', { id: room.id })
  // Two guests at 400 each make a standard of 800 for the shared room.
  expect(order).toMatchObject({ chaibiaoDiscount: 800 })
  expect(JSON.parse(order.orderData).checkiners).toMatchObject([
    { costPercentage: 60 },
    { costPercentage: 40 },
  ])
})

test('nobody books what is gone, dearer, in the past, or outside the trip', async () => {
  const { ask, market, rates, guest, orderFor, list } = await start()
  const [rate] = (await rates()) as [Product]
  const past = dayFromNow(-2)
  const [dearer, full, uncovered] = ['酒店房价已变动', '该房型已订完', '入住人没有可用的出差申请']
  // Each order differs from a good one in one respect. The stay cut to one night still carries the
  // total of two, so it is refused as a changed price.
  const wrong: [order: object, reason: string | undefined][] = [
    [orderFor(rate, { totalAmount: 1 }), dearer],
    [orderFor(rate, { checkinDate: past, checkoutDate: stay.checkinDate }), full],
    [orderFor(rate, { checkoutDate: dayFromNow(6) }), dearer],
    [orderFor(rate, {}, { applyId: '' }), uncovered],
    [orderFor(rate, {}, { passengerList: [guest('2007')] }), uncovered],
    [
      orderFor(rate, {}, { passengerList: [{ ...guest('2001'), chaibiaoDiscount: '经济舱' }] }),
      '入住人的差旅标准有误',
    ],
    [orderFor(rate, { isChummage: 1 }, { passengerList: [guest('2001', '0')] }), '合住房须有两位入住人'],
  ]
  const submit = (order: object) => ask('hotel/submitOrderBatch', order)
  // Sent one after another, so that a failure belongs to the order at hand.
  for (const [order, message] of wrong) expect(await submit(order)).toMatchObject({ code: 500, message })
  const order = orderFor(rate)
  // The second demand also takes the raise back, leaving the sold-out product as its one cause.
  // The check before booking and the booking itself must agree.
  for (const demand of [{ raise: 10 }, { raise: 0, soldOut: [rate.productId] }]) {
    await market(demand)
    expect((await ask('hotel/hotelOrderCheck', order)).code).toBe(500)
    expect((await submit(order)).code).toBe(500)
  }
  await market({ soldOut: [], refusal: '酒店系统维护' })
  expect(await submit(order)).toMatchObject({ code: 500, message: '酒店系统维护' })
  // None of the refusals left an order behind.
  expect(await list()).toEqual([])
})

test('an order without what its hotel, or the accounts, need is refused by the name of the field', async () => {
  const { ask, rates, orderFor, list, maker } = await start()
  const [rate] = (await rates()) as [Product]
  // The keys are the fields the answer must name. An empty list of cost centres and a whole
  // missing part count as missing, too.
  const wrong = {
    'hotelOrderData.rateplanCode': orderFor(rate, { rateplanCode: undefined }),
    'orderCreate.billCostCenters': orderFor(rate, {}, { billCostCenters: [] }),
    'orderCreateDetails.costItemID': { ...orderFor(rate), orderCreateDetails: undefined },
    'hourlyRoomDetail.startTime': orderFor(rate, { hotelRoomType: 1, hourlyRoomDetail: {} }),
  }
  for (const [field, order] of Object.entries(wrong)) {
    // Posted directly rather than through ask, because the status of the answer is needed and not
    // its data.
    const answer = await maker.post('/travel/hotel/submitOrderBatch', order)
    // Comparing the pair shows the whole answer when a check fails.
    expect([answer.status, JSON.stringify(answer)]).toEqual([400, expect.stringContaining(field)])
  }
  // These hours began at midnight today, so the request is well formed but its start is past: it
  // gets code 500, not status 400.
  const hours = { checkinDate: dayFromNow(0), hourlyRoomDetail: { startTime: '00:00', endTime: '04:00' } }
  const late = orderFor(rate, { hotelRoomType: 1, ...hours })
  expect((await ask('hotel/submitOrderBatch', late)).code).toBe(500)
  expect(await list()).toEqual([])
})

test('a guest gives one opinion of a stay that is over', async () => {
  const { ask, maker } = await start()
  // One stay is over and one is still to come; they come back in the order they were added.
  const [ended, ahead] = (
    await maker.add({
      orders: [
        { typeId: 1, startDate: dayFromNow(-4), endDate: dayFromNow(-2) },
        { typeId: 1, startDate: dayFromNow(2), endDate: dayFromNow(3) },
      ],
    })
  ).orders
  const imageData = Buffer.from('picture').toString('base64')
  // The address of the stored picture is returned in message.
  const { message: imageUrl } = (await ask('hotelEvaluate/uploadPic', { imageData, sort: 0 })).data
  const opinion = { appraise: '安静', score: 5, imagesList: [{ imageUrl, sort: 1 }] }
  const say = async (orderNum: string) =>
    (await ask('hotelEvaluate/addEvaluate', { ...opinion, orderNum })).message
  // Any message is a refusal and an empty one a success: too early for the stay ahead, fine for
  // the ended one, and refused the second time.
  expect(await say(ahead!.orderNum)).not.toBe('')
  expect(await say(ended!.orderNum)).toBe('')
  expect(await say(ended!.orderNum)).not.toBe('')
  // Pictures are sent as objects with an address and a place, but read back as plain addresses.
  expect((await ask('hotelEvaluate/getEvaluate', { orderNum: ended!.orderNum })).data).toMatchObject({
    appraise: '安静',
    imagesList: [imageUrl],
  })
  const states = await ask('hotelEvaluate/getEvaluateByOrderNums', {
    orderNums: [ended!.orderNum, ahead!.orderNum],
  })
  // The answers follow the order of the numbers asked for; 1 marks a stay that has its opinion.
  expect(states.data.map(({ isReview }: { isReview: number }) => isReview)).toEqual([1, 0])
  // Content that says it is HTML isn't taken as a picture.
  expect(
    (await ask('hotelEvaluate/uploadPic', { imageData: 'data:text/html;base64,AAAA', sort: 0 })).code,
  ).toBe(500)
})
