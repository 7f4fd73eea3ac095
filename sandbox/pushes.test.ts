/*
 * Follows the costs of a trip from the list of what is still open to the list of what was handed
 * over, and back. The tests add trips and orders themselves, then play the outside systems through
 * phone.demand, which decides when a job is done or refused. A hand-over sends back the orders as
 * the open list gave them, so that list is read first.
 */
import { expect, test } from 'vitest'
import { dayFromNow } from './state/clock'
import { handedInBy, startSandbox, type Phone } from './test-client'

const who = { cid: '1001', userId: '2001' }
const part = { ...who, pageIndex: 0, pageSize: 10 }
const TRIP = { id: '1', state: 4, startDate: '2026-11-02', endDate: '2026-11-03' } as const
const train = { typeId: 6, startDate: TRIP.startDate } as const

const kinds = { loadOrderList: true, orderTypeIdList: [0, 1, 2, 6, 7] }
const open = async (phone: Phone, applyList?: object[]) =>
  (await phone.post('/travel/travelApply/getNoPushApplyPage', { ...part, ...kinds, applyList })).data.result
    .rows
const handedOver = async (phone: Phone) =>
  (await phone.post('/travel/reimburse/getPushedApplyPage', part)).data.data.rows
/**
 * The amount is a text with two decimals. What stands in more comes last and so replaces the usual
 * fields.
 */
const hand = (phone: Phone, applyId: string, orders: object[], pushAmount: string, more = {}) =>
  phone.post('/travel/reimburse/callPushOrder', {
    ...handedInBy('2001'),
    applyId,
    expenseAccountDVDetail: orders,
    pushAmount,
    ...more,
  })

/**
 * Turns the company's control of order pictures off, so that trips can be handed over without any.
 * The test of the pictures does without this function for that reason.
 */
async function start() {
  const phone = (await startSandbox()).phone()
  await phone.demand('parameter', {
    cid: '1001',
    paramName: 'IS_ORDER_SCREEN_SHOT_CONTROL',
    paramValue: 'false',
  })
  await phone.logIn('lilan')
  return phone
}

test('a trip is handed over once, and comes back whole', async () => {
  const phone = await start()
  // Only the first two orders count towards the trip; with all five, it would come to 200.3.
  await phone.add({
    applications: [TRIP],
    orders: [
      { ...train, applyId: '1', totalAmount: 0.1 },
      { ...train, applyId: '1', totalAmount: 0.2 },
      // Nobody has paid for what was never issued.
      { ...train, applyId: '1', totalAmount: 50, orderStatus: '3' },
      // Its traveller has paid for it.
      { ...train, applyId: '1', totalAmount: 70, corpPersonStatus: 5 },
      // Its traveller has taken it over, and is yet to pay.
      { ...train, applyId: '1', totalAmount: 80, corpPersonType: 2, corpPersonStatus: 0 },
    ],
  })
  const [row] = await open(phone)
  // In floating point 0.1 + 0.2 gives 0.30000000000000004, so this exact 0.3 holds only if the sum
  // is rounded.
  expect(row).toMatchObject({ applyId: '1', pushStatus: 0, totalAmount: 0.3 })
  const orders = row.applyUserList[0].orderList
  // One cent too much is refused. Neither this attempt nor the next may leave a trace, or the
  // third could not succeed.
  expect((await hand(phone, '1', orders, '0.31')).data.message).toBe('推单金额与订单金额不符')
  expect((await hand(phone, '1', orders, '0.30', { agentUserId: '' })).data.message).toBe('请选择报账岗')
  expect((await hand(phone, '1', orders, '0.30')).data.message).toBe('单据生成中，请稍等几分钟后查看结果')

  // While the job runs, the trip stays in the open list with status 1, and a second hand-over is
  // turned away. It changes lists once the job is done.
  expect(await open(phone)).toMatchObject([{ pushStatus: 1 }])
  expect((await hand(phone, '1', orders, '0.30')).data.message).toContain('已在推送中')
  await phone.demand('reimbursement', { done: true })
  expect(await open(phone)).toEqual([])
  const [pushed] = await handedOver(phone)
  expect(pushed).toMatchObject({ applyId: '1', totalAmount: 0.3, bzwc: '未完成' })

  // The list writes ywId, but the request to withdraw wants ywid.
  const { applyId, travelApplyNum, pushTime, ywId: ywid } = pushed
  const back = { ...who, replaceUserId: '2001', applyId, travelApplyNum, pushTime, ywid, push: '1' }
  const withdraw = () => phone.post('/travel/orderCreate/tuiHuiWoDeBaoXiaoYiTuiSongList', back)
  expect((await withdraw()).data.state).toBe(1)
  // The same request again finds nothing left to withdraw, and says so by state 0 instead of an
  // error.
  expect((await withdraw()).data.state).toBe(0)
  expect(await handedOver(phone)).toEqual([])
  expect(await open(phone)).toMatchObject([{ pushStatus: 0, totalAmount: 0.3 }])
})

test('what the reimbursement system refuses is told with the trip, and can be sent again', async () => {
  const phone = await start()
  await phone.add({ applications: [TRIP], orders: [{ ...train, applyId: '1', totalAmount: 5 }] })
  // Set before the hand-over, since the job that follows is to fail with it.
  await phone.demand('reimbursement', { refusal: '账期已关闭' })
  const [row] = await open(phone)
  await hand(phone, '1', row.applyUserList[0].orderList, '5.00')
  // Finishes the waiting job and lifts the refusal for later ones. The job still ends with the
  // reason that held when it was sent.
  await phone.demand('reimbursement', { done: true, refusal: '' })
  expect(await open(phone)).toMatchObject([{ pushStatus: 0, pushRejectReason: '账期已关闭' }])
  expect((await hand(phone, '1', row.applyUserList[0].orderList, '5.00')).data.code).toBe(200)
})

test('pictures are demanded once the orders are named', async () => {
  const phone = (await startSandbox()).phone()
  await phone.logIn('lilan')
  await phone.add({ applications: [TRIP], orders: [{ ...train, applyId: '1' }] })
  const [row] = await open(phone)
  const orderIdList = row.applyUserList[0].orderList.map(({ id }: { id: string }) => id)
  const verify = async (orders: string[]) =>
    (
      await phone.post('/travel/reimburse/getPushApplyVerify', {
        pushApplyVerifyList: [{ applyId: '1', orderIdList: orders }],
      })
    ).data.code
  // An empty list passes, as there is no order that could lack a picture. The same orders pass
  // further down, once their pictures were taken.
  expect([await verify([]), await verify(orderIdList)]).toEqual([200, 500])
  const job = { ...who, ...kinds, applyList: [{ applyId: '1', userIdList: [] }], uuid: 'any' }
  const taken = await phone.post('/travel/reimburse/getScreenShotOneKey', job)
  // The very first answer already reports the job as complete, so the test need not ask again.
  expect(taken.data.data.rows[0].shotPercentVo.percent).toBe(100)
  expect(await verify(orderIdList)).toBe(200)
})

test('a stay that was given back costs the company nothing, though its guest had paid a part', async () => {
  const phone = await start()
  // Counted from today, so that the stay still lies ahead on whichever day the test runs.
  const stay = { typeId: 1, cancelType: '免费退订', startDate: dayFromNow(3), endDate: dayFromNow(6) }
  const { orders } = await phone.add({
    applications: [{ ...TRIP, startDate: dayFromNow(3), endDate: dayFromNow(6) }],
    orders: [{ ...stay, applyId: '1', totalAmount: 1500, personPayAmount: 300 } as never],
  })
  const { id, orderNum } = orders[0]!
  const why = { refundReason: '行程变更', refundReasonCode: '', refundRcExplain: '' }
  await phone.post('/travel/hotel/refundHotel', { id, orderNum, ...why, refundDate: '' })
  await phone.demand('hotels', { issue: true })
  // The guest's 300 must not be taken off any more: from the full price that would leave 1200, and
  // from a returned stay -300.
  expect(await open(phone)).toMatchObject([{ totalAmount: 0 }])
})
