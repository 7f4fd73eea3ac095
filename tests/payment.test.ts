/*
 * Pays through the payment app or the cashier and checks that the app believes the order's state,
 * not just the answer it gets. `setMood` decides how the payment app behaves, and `payments`
 * counts how often it was opened. The mood lives in the page's globals, so it is set once the page
 * is open and would be lost in a reload. Changes from elsewhere go through a client or `demand` on
 * the same platform.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { payButton, paymentApp, payments, setMood, type Mood } from './payment-app'
import { usePhone } from './phone'
import { chooseDearRoom, demand, goOn, onTop, order, readMessage, sees, setParameters, tap } from './steps'

const { meet, open } = usePhone('generous', paymentApp)

it('a guest pays what a room costs above the standard, and the room is confirmed', async () => {
  const { phoneOf, add } = meet()
  const trip = { state: 1, endCity: '上海', startDate: dayFromNow(5), endDate: dayFromNow(8) } as const
  await add({ applications: [{ ...trip, reason: '客户验收' }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { IS_OVER_STANDARD_SELF_PAY: 'true' })
  await chooseDearRoom(page)
  await onTop(page).locator('[name=payer]').tap()
  await page.getByRole('radio', { name: /个人支付/ }).tap()
  await order(page)
  await payButton(page).waitFor()
  await setMood(page, { payMode: 'cancelled' })
  await payButton(page).tap()
  await sees(page, '支付失败')
  // `Object.assign` copies `undefined` too, so this ends the cancelled mood, while the count goes
  // on.
  await setMood(page, { payMode: undefined })
  await payButton(page).dblclick()
  await sees(page, '支付成功')
  // The cancelled attempt is one and the double click must add just one more, which makes 2.
  expect(await payments(page)).toBe(2)
  expect(await page.evaluate(() => 'travel:payments' in localStorage)).toBe(false)
  await goOn(page)
  await sees(page, '待确认')
})

const room = {
  typeId: 1,
  orderStatus: '3',
  payStatus: '0',
  personPayAmount: 220.5,
  hotelName: '江畔酒店',
} as const

/** From what the home page says of it. */
async function openPayment(page: Page): Promise<void> {
  await page.getByRole('button', { name: /去处理/ }).tap()
  await tap(page, '我要支付')
}

it.each<[string, Mood, string]>([
  ['goes through although it broke off', { payMode: 'broken' }, '支付成功'],
  ['is known late, and not asked for again', { payMode: 'late' }, '等待支付结果'],
])('a payment that %s', async (_, mood, end) => {
  const { phoneOf, add } = meet()
  await add({ orders: [room] })
  const page = await phoneOf('lilan')
  await openPayment(page)
  await setMood(page, mood)
  await payButton(page).tap()
  await sees(page, end)
  // In this mood the payment app returns without telling the sandbox, so the order still waits for
  // its money. Cancelling must be refused, and paying again must lead back to the waiting page.
  if (mood.payMode === 'late') {
    await goOn(page)
    await tap(page, '取消订单')
    expect(await readMessage(page)).toContain('您已付款')
    await tap(page, '我要支付')
    await sees(page, end)
  }
  // Holds for both moods: a broken payment is reported before the error is thrown, so it needs no
  // second attempt.
  expect(await payments(page)).toBe(1)
})

it('whoever pays for an order that has been cancelled meanwhile is told', async () => {
  const { phoneOf, clientOf, add } = meet()
  const { orders } = await add({ orders: [room] })
  const page = await phoneOf('lilan')
  await openPayment(page)
  // `isBusy` keeps the payment app open, which leaves time to cancel the order from elsewhere.
  await setMood(page, { isBusy: true, payMode: 'late' })
  await payButton(page).tap()
  await sees(page, '支付中')
  await (await clientOf('lilan')).post('/travel/orderCreate/cancelOrderBillPerson', { id: orders[0]!.id })
  // Only this entry changes; the mood stays `late`, so the payment is never reported to the
  // sandbox.
  await setMood(page, { isBusy: false })
  expect(await readMessage(page)).toContain('付款时订单已取消')
  await sees(page, '已取消')
})

it('whoever was sent to the cashier is led back once it is paid, and finds the way there again', async () => {
  const { platform, clientOf, add } = meet()
  const fee = {
    typeId: 6,
    orderType: 'T',
    orderStatus: '5',
    checkRefundFee: 120,
    corpPersonStatus: 0,
  } as const
  const { orders } = await add({ orders: [fee] })
  const client = await clientOf('lilan')
  const due = { payWay: 'DVPAY', outTradeNoList: [orders[0]!.id] }
  // The server's address for paying holds the code by which both the cashier page and the sandbox
  // know this payment.
  const { result } = (await client.post('/travel/rest/v1/pay/app', due)).data
  const code = new URL(result.h5PayUrl).searchParams.get('code')!

  const page = await open(`#/cashier/index?code=${code}`, platform)
  await onTop(page).getByRole('button', { name: '确认支付：￥120' }).waitFor()
  // The payment is reported from outside, without a tap on the page, which has to notice it by
  // itself.
  await demand(page, 'paid', { code })
  // A locator looks anew each time it is used, so this one also serves after the way back.
  const shop = onTop(page).locator('iframe').contentFrame().getByText('已支付')
  await shop.waitFor()
  // Back at the cashier, the paid order must offer a way to the shop instead of asking for money
  // again.
  await page.goBack()
  await tap(page, '支付成功，返回商家')
  await shop.waitFor()
})
