/*
 * Books hotel rooms privately, from the private home to the payment, and checks the result on the
 * page and in the orders that a second client reads from the same platform. The helpers build on
 * each other: the room's way ends with choosing a rate, which leaves the order form open. Faults
 * and changed prices are set only then, so that they meet the order and not the search.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { payButton, paymentApp, payments, setMood } from './payment-app'
import { usePhone } from './phone'
import { chooseIn, demand, demandFaults, onTop, readHotelOrders, readMessage, sees, tap } from './steps'

const { meet } = usePhone('generous', paymentApp)

const rooms = (page: Page) => onTop(page).locator('.room-card')

/** A rate that can be given back: the second of each room. */
async function chooseRate(page: Page): Promise<void> {
  const room = rooms(page).first()
  const book = room.getByRole('button', { name: '订', exact: true }).nth(1)
  // `isVisible()` answers at once, so the room has to be there before it is asked.
  await room.waitFor()
  if (!(await book.isVisible())) {
    const head = room.getByRole('button').first()
    // The second half of a double tap folds nothing again. On a busy machine its halves may be two taps, which do.
    await head.dblclick()
    // Two separate taps open the room and shut it again; if no button shows within three seconds,
    // one more tap opens it.
    await book.waitFor({ timeout: 3000 }).catch(() => head.tap())
  }
  await book.tap()
  await tap(page, '预订')
  await sees(page, '酒店下单')
}

/** From the private home to the form of a room, for the night after tomorrow's. */
async function chooseRoom(page: Page): Promise<void> {
  await page.evaluate(() => (location.hash = '#/src/pages/package-private/private-home/private-home'))
  await tap(page, '确认授权')
  await tap(page, '因私酒店')
  await onTop(page).locator('[name=city]', { hasText: '北京' }).waitFor()
  await onTop(page).locator('[name=stay]').tap()
  // Arrival in two days and departure in three make one night; the dialog closes without another
  // tap.
  for (const day of [2, 3]) await page.locator(`[data-day="${dayFromNow(day)}"]`).tap()
  await page.getByRole('dialog').waitFor({ state: 'hidden' })
  await tap(page, '查询')
  await onTop(page).locator('.hotel-card').first().tap()
  await chooseRate(page)
}

const CONFIRMED = '5'
const order = (page: Page) => onTop(page).getByRole('button', { name: '提交订单' }).dblclick()

it('a private stay is booked once though its answer is lost, paid once, and given back', async () => {
  const { phoneOf, clientOf } = meet()
  const page = await phoneOf('lilan')
  await chooseRoom(page)
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitPrivateOrderBatch' })
  await order(page)
  await setMood(page, { payMode: 'cancelled' })
  await payButton(page).tap()
  await sees(page, '支付失败')
  await setMood(page, { payMode: undefined })
  await payButton(page).dblclick()
  await sees(page, '支付成功')
  // One cancelled and one that went through: had the double click paid twice, it would be three.
  expect(await payments(page)).toBe(2)
  const booked = [{ corpPayType: 1, comPayAmount: 0, applyId: '', orderStatus: CONFIRMED }]
  const client = await clientOf('lilan')
  // Lists are compared by length too, so a second booking after the lost answer would fail here.
  // Confirmation may take a while, hence the ten seconds.
  await expect.poll(() => readHotelOrders(client), { timeout: 10_000 }).toMatchObject(booked)

  await tap(page, '查看我的订单')
  await sees(page, '已确认')
  await onTop(page).locator('.order-facts').tap()
  await sees(page, '支付方式')
  // A private order must show none of the company's words, such as cost centre or travel standard.
  expect(await onTop(page).innerText()).not.toMatch(/费用归属|出差|报销|差标/)
  await tap(page, '我要退订')
  expect(await readMessage(page)).toContain('可能收取退订费用')
  await chooseIn(page, 'reason', '行程变更')
  await tap(page, '提交')
  await sees(page, '操作成功')
  expect(await onTop(page).innerText()).not.toMatch(/预订成功|公转私/)
})

it.each<[string, object, string]>([
  ['its price rises', { raise: 10 }, '房价'],
  ['the hotel refuses', { refusal: '酒店暂停接待' }, '酒店暂停接待'],
])('nothing is booked at a price that nobody has seen: %s', async (_, change, told) => {
  const { phoneOf, clientOf } = meet()
  const page = await phoneOf('lilan')
  await chooseRoom(page)
  // The form already shows the old price, so the change is met only on ordering.
  await demand(page, 'hotels', change)
  await order(page)
  expect(await readMessage(page)).toContain(told)
  // Read beside the app, after its message: the refused attempt must have left no order.
  expect(await readHotelOrders(await clientOf('lilan'))).toEqual([])
  await demand(page, 'hotels', { refusal: '' })
  // The same form where it still holds, the rooms with their new prices where it doesn't.
  if ('raise' in change) await chooseRate(page)
  // The second attempt shows that the form still works after the first was turned down.
  await order(page)
  await payButton(page).waitFor()
})
