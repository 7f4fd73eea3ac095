/*
 * What happens to train orders after booking: refunds, held seats that are confirmed, run out or
 * are given up elsewhere, and an approver's refusal. Each test puts its orders in with `add`
 * before the phone is opened, then works from the home page or from 火车订单. Several of them set the
 * page against a platform that has moved on, through a lost answer, a deadline or a second client,
 * and expect the order's card to end in the platform's state.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { chooseIn, demandFaults, onTop, readMessage, sees, tap } from './steps'

const { meet } = usePhone('terse')

const TRAIN = 6 as const
const [DAY, SECOND] = [86_400_000, 1000]
/**
 * The Swedish format gives year, month and day with hyphens. The time zone is fixed so that the
 * day does not depend on the machine: at 20:00 UTC on 1 March it is already 2 March in Shanghai.
 */
const dayFromNow = (days: number): string =>
  new Date(Date.now() + days * DAY).toLocaleDateString('sv', { timeZone: 'Asia/Shanghai' })
/**
 * Takes the first amount after the sign, so `￥ 553.00` gives 553; a text without one gives NaN,
 * not 0.
 */
const amountIn = (text: string): number => Number(/￥\s*([\d.]+)/.exec(text)?.[1])

test('a train ticket is given back once over a lost answer, for the fee that was said', async () => {
  const { phoneOf, clientOf, add } = meet()
  await add({
    orders: [{ typeId: TRAIN, startDate: dayFromNow(5), aCityName: '上海', totalAmount: 553 }],
  })
  const page = await phoneOf('lilan')
  await tap(page, '我的')
  await tap(page, '火车订单')
  await onTop(page).getByRole('button', { name: '我要退票' }).waitFor()
  // Not knowing whether the company wants people told, the app tells them.
  await demandFaults(page, { kind: 'refused', path: 'getSystemParameters', times: 2 })
  await tap(page, '我要退票')
  await tap(page, '我知道了')
  // The form is submitted incomplete twice: first without a reason, then with 其它原因, which calls
  // for an explanation. 行程取消 needs none, so the third attempt goes through.
  await tap(page, '提交')
  await sees(page, '请选择退票原因')
  await chooseIn(page, 'reason', '其它原因')
  await tap(page, '提交')
  await sees(page, '退票说明不能为空')
  await chooseIn(page, 'reason', '行程取消')

  await demandFaults(page, { kind: 'lostAnswer', path: 'refundOrder' })
  await tap(page, '提交')
  // The fee has to be read while the confirmation is open. The refund is checked against it: a fee
  // of 50 would leave 553 − 50 = 503.
  const fee = amountIn(await page.locator('.refund-confirm .pair').nth(1).innerText())
  await tap(page, '确定退票')
  await sees(page, '退票申请成功')
  await tap(page, '查看我的订单')
  const refund = onTop(page).locator('.order-card').filter({ hasText: '实退金额' })
  await expect.poll(async () => amountIn(await refund.innerText())).toBe(553 - fee)
  await refund.locator('.order-facts').tap()
  await sees(page, '退票原因')
  await tap(page, '查看原单')
  await onTop(page).getByRole('button', { name: '查看退单' }).waitFor()

  const list = { cid: '1001', userId: '2001', pageNum: 0, pageSize: 20 }
  const period = { startDate: dayFromNow(-30), endDate: dayFromNow(0) }
  const { data } = await (
    await clientOf('lilan')
  ).post('/travel/train/getTrainOrderHistoryList', { ...list, ...period })
  // One row is the ticket and the other its refund; a refund made twice over the lost answer would
  // add a third.
  expect((data as { rows: object[] }).rows).toHaveLength(2)
})

test('held seats are confirmed for all who travel together, and are lost when nobody does', async () => {
  const { phoneOf, add } = meet()
  const held = { typeId: TRAIN, orderStatus: '0', startDate: dayFromNow(5) }
  // 1500 seconds are 25 minutes. By the time the timer is read it may have dropped to 24, so the
  // pattern below takes either. The shared `bookingNum` is what joins the two orders as one
  // journey.
  const together = { ...held, bookingNum: 'TB1', aCityName: '上海', payLastTimeSec: 1500 * SECOND }
  await add({
    orders: [together, { ...together, replaceUserId: '2003' }],
  })
  const page = await phoneOf('lilan')
  await page.getByText('您有一条北京至上海的火车订单已占座待确认').first().tap()
  await page
    .getByRole('timer')
    .getByText(/剩余2[45]分/)
    .waitFor()
  await tap(page, '立即确认')
  expect(await readMessage(page, '确认出票')).toContain('同行人')
  await sees(page, '已出票')

  // Twelve seconds must be long enough to reach the list and see the seat still waiting, yet short
  // enough to run out while the test looks on. Steps added in between use up that time.
  await add({ orders: [{ ...held, aCityName: '天津', payLastTimeSec: 12 * SECOND }] })
  await page.goBack()
  await tap(page, '我的')
  await tap(page, '火车订单')
  const cards = onTop(page).locator('.order-card')
  await cards.filter({ hasText: '天津' }).getByText('前确认').waitFor()
  // One confirmation covered both orders of the shared booking, so two cards have their tickets.
  expect(await cards.filter({ hasText: '已出票' }).count()).toBe(2)
  await cards.filter({ hasText: '天津' }).locator('.order-facts').tap()
  await sees(page, '超时未确认，该订单已自动取消')
  await cards.filter({ hasText: '天津' }).getByText('已取消').waitFor()
})

test('a seat that was given up on another phone shows as lost to whoever still wants it', async () => {
  const { phoneOf, clientOf, add } = meet()
  const held = { typeId: TRAIN, orderStatus: '0', startDate: dayFromNow(5), payLastTimeSec: 1500 * SECOND }
  const { orders } = await add({ orders: [held] })
  const page = await phoneOf('lilan')
  await tap(page, '我的')
  await tap(page, '火车订单')
  await sees(page, '前确认')
  // Cancelled past the page, which still offers 立即确认; that tap is where it learns of the loss.
  await (await clientOf('lilan')).post('/travel/train/cancelOrderForTmc', { id: orders[0]!.id })
  await tap(page, '立即确认')
  await sees(page, '该订单已超时或已处理')
  await onTop(page).getByText('已取消').waitFor()
})

test('whoever turns a dearer seat down has read why it was wanted', async () => {
  const { phoneOf, add } = meet()
  // The reason holds two things: words that the approver reads as they stand, and
  // `strictTrainCity`, which appears to them as a sentence about the cities of the application.
  await add({
    orders: [
      {
        typeId: TRAIN,
        startDate: dayFromNow(5),
        aCityName: '上海',
        cabinName: '一等座',
        aprvStatus: 2,
        overproofReason: '标准内席位已售完 strictTrainCity',
      },
    ],
  })
  const boss = await phoneOf('wangjianye')
  await boss.getByText(/火车/).filter({ hasText: '李岚' }).first().tap()
  await sees(boss, '标准内席位已售完')
  await sees(boss, '此订单超出申请单可预订城市范围')
  await tap(boss, '驳回')
  await boss.getByRole('dialog').getByRole('textbox').fill('请改乘二等座')
  await tap(boss, '确定')
  await sees(boss, '操作成功')

  // This phone is opened only after the decision, so the words of the refusal must have come by
  // way of the platform.
  const traveller = await phoneOf('lilan')
  await tap(traveller, '我的')
  await tap(traveller, '火车订单')
  await onTop(traveller).locator('.order-facts:visible').tap()
  await sees(traveller, '请改乘二等座')
})
