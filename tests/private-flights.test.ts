import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { payButton, paymentApp, payments, setMood, type Mood } from './payment-app'
import { usePhone } from './phone'
import { chooseIn, demand, demandFaults, onTop, readMessage, sees, tap } from './steps'

const { meet } = usePhone('generous', paymentApp)

/** What airlines still work at is done at once; what follows from it, too. */
const issue = async (page: Page) => {
  await demand(page, 'flights', { issue: true })
  await demand(page, 'flights', { issue: true })
}

/** From the private home to the form of a seat from 北京 to 上海. `narrow`: what somebody does with the list before. */
async function chooseSeat(page: Page, narrow = async () => {}): Promise<void> {
  await page.evaluate(() => (location.hash = '#/src/pages/package-private/private-home/private-home'))
  await tap(page, '确认授权')
  await tap(page, '因私机票')
  for (const [end, city] of [
    ['出发城市', '北京'],
    ['目的城市', '上海'],
  ]) {
    await tap(page, `${end} 请选择`)
    await onTop(page).getByRole('button', { name: city, exact: true }).first().tap()
  }
  await tap(page, '查询')
  await narrow()
  await onTop(page).locator('.journey-main').first().tap()
  await takeSeat(page)
}

/** The cheapest comes without luggage, and with a question. */
async function takeSeat(page: Page, form = '机票下单'): Promise<void> {
  await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
  await sees(page, form)
}

/** The strong button, and the last look, which takes three seconds; both by people who tap twice. */
async function order(page: Page): Promise<void> {
  await onTop(page).getByRole('button', { name: '提交订单' }).dblclick()
  await onTop(page)
    .getByRole('button', { name: '确定', exact: true })
    .and(page.locator(':enabled'))
    .dblclick()
}

it('a private flight is booked once though its answer is lost, and paid once', async () => {
  const { phoneOf, clientOf } = meet()
  const page = await phoneOf('lilan')
  await chooseSeat(page)
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitPrivateOrderBatchFlight' })
  await order(page)
  await sees(page, '预订成功')
  // Right after the other button in this place it would be the second half of a double tap.
  await page.waitForTimeout(600)
  await tap(page, '查看我的订单')
  // The list looks again by itself until the seat is held.
  await tap(page, '我要支付')
  await payButton(page).dblclick()
  await sees(page, '支付成功')
  expect(await payments(page)).toBe(1)
  await issue(page)
  await page.waitForTimeout(600)
  await tap(page, '查看我的订单')
  await sees(page, '已出票')
  const mine = { cid: '1001', userId: '2001', pageNum: 1, pageSize: 10 }
  const { data } = await (await clientOf('lilan')).post('/travel/flight/getFlightOrderList', mine)
  expect(data).toMatchObject({ total: 1, rows: [{ corpPayType: 1 }] })
})

it('whoever orders at an old price is told, and finds the new one', async () => {
  const page = await meet().phoneOf('lilan')
  await chooseSeat(page, async () => {
    const agreed = onTop(page).locator('.result-bar').getByRole('button', { name: '协议航司' })
    await agreed.tap()
    // That was chosen beside the filter, and outlives its reset.
    await tap(page, '筛选')
    await tap(page, '重置')
    await tap(page, '确定')
    expect(await agreed.getAttribute('aria-pressed')).toBe('true')
  })
  const price = () => onTop(page).locator('.price-bar .price').innerText()
  const old = await price()
  await demand(page, 'flights', { raise: 10 })
  await order(page)
  expect(await readMessage(page, '查看最新价格')).toContain('价格已变动')
  await takeSeat(page)
  expect(await price()).not.toBe(old)
  await order(page)
  await sees(page, '预订成功')
})

const ticket = {
  typeId: 0,
  corpPayType: 1,
  startDate: dayFromNow(5),
  endDate: dayFromNow(5),
  dCityName: '北京',
  aCityName: '上海',
  totalAmount: 1580,
} as const

it('a private ticket is changed for a cheaper flight without paying, then given back', async () => {
  const { phoneOf, add } = meet()
  await add({ orders: [ticket] })
  const page = await phoneOf('lilan')
  await tap(page, '我的')
  await page.getByText('因私出行订单').tap()
  const chooseType = async () => {
    await onTop(page).locator('[name=type]').tap()
    await page.getByRole('radio').first().tap()
    await page.getByRole('radiogroup').waitFor({ state: 'hidden' })
  }
  await tap(page, '我要改签')
  await chooseType()
  await tap(page, '提交')
  await onTop(page).getByText('QK3246').tap()
  await takeSeat(page, '机票改签下单')
  await onTop(page)
    .locator('.price-bar', { hasText: /^￥0\s*无需支付/ })
    .waitFor()
  await order(page)
  await sees(page, '占座成功后无需支付')
  await issue(page)
  await page.waitForTimeout(600)
  await tap(page, '查看我的订单')
  await tap(page, '我要支付')
  expect(await readMessage(page)).toBe('该订单无需支付，是否直接提交出票')
  await sees(page, '确认成功')
  await issue(page)

  await page.reload()
  await demandFaults(page, { kind: 'refused', path: 'ReasonTMC' })
  await tap(page, '我要退票')
  // Nobody asks for a reason: it doesn't matter whether the airline has any.
  await chooseIn(page, 'type', '非自愿退票')
  await chooseType()
  await sees(page, '退票费以实际发生金额为准')
  await tap(page, '提交')
  expect(await readMessage(page, '确认')).toContain('预估产生退票费')
  await sees(page, '操作成功')
})

it.each<[string, Mood, string]>([
  ['goes through although it broke off', { payMode: 'broken' }, '支付成功'],
  ['is known late', { payMode: 'late' }, '等待支付结果'],
  ['comes after the time to pay', { payMode: 'late', isBusy: true }, '付款时订单已取消'],
])('a payment for a private flight that %s is asked for once', async (_, mood, end) => {
  const { phoneOf, clientOf, add } = meet()
  const { orders } = await add({ orders: [{ ...ticket, orderStatus: '70000' }] })
  const page = await phoneOf('lilan')
  await page.getByRole('button', { name: /去处理/ }).tap()
  await tap(page, '我要支付')
  await setMood(page, mood)
  await payButton(page).tap()
  if (mood.isBusy) {
    await sees(page, '支付中')
    await (await clientOf('lilan')).post('/travel/flightOrder/cancelFlightOrder', { id: orders[0]!.id })
    await setMood(page, { isBusy: false })
  }
  await sees(page, end)
  expect(await payments(page)).toBe(1)
})
