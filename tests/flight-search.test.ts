/*
 * Searches for flights the way travellers do: from an application, without one, and with orders
 * still to be confirmed. The first test is one long path on a single page, in which later steps
 * build on earlier ones: the filter, the remark and the last price read are all compared further
 * down. Prices are raised, seats sold and the clock moved between two taps, so that the app finds
 * out only at the next one. Locators such as `seat` are kept in constants because they are looked
 * up anew at each use, also after the page has been left and opened again.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demand, onTop, readMessage, sees, setParameters, tap } from './steps'

const { meet } = usePhone('generous')

const trip = { state: 1 as const, reason: '客户拜访', startDate: dayFromNow(5), endDate: dayFromNow(7) }
/**
 * Reads the rows as they are at this moment, without waiting. Only the first run of other
 * characters is dropped, and `parseInt` stops after the digits: "￥860起" becomes "860起" and then
 * 860.
 */
const prices = (page: Page) =>
  onTop(page)
    .locator('.flight-row .journey-price')
    .evaluateAll((all) => all.map((price) => parseInt(price.textContent!.replace(/\D+/, ''))))
/**
 * Works only while both ends are still open, since it finds their buttons by 请选择. A city can be
 * listed more than once, hence the first.
 */
async function chooseWay(page: Page): Promise<void> {
  for (const [end, city] of [
    ['出发城市', '广州'],
    ['目的城市', '上海'],
  ] as const) {
    await onTop(page)
      .getByRole('button', { name: `${end} 请选择` })
      .tap()
    await onTop(page).getByRole('button', { name: city, exact: true }).first().tap()
  }
}
/**
 * Expects exactly one pressed day: with two, `innerText` would throw.
 */
const dayShown = (page: Page) => onTop(page).locator('.day-strip [aria-pressed=true]').innerText()

test('from an application to a seat: another day, order and filter, and a price that has risen', async () => {
  const { phoneOf, add } = meet()
  await add({ applications: [trip] })
  const page = await phoneOf('lilan', new Date().toISOString())
  await tap(page, '机票预订')
  await page
    .getByRole('radio', { name: /客户|月/ })
    .first()
    .tap()
  await tap(page, '确定')
  // The application says from where to where, and when.
  await onTop(page).locator('.route-place', { hasText: '上海' }).waitFor()
  await tap(page, '查询')

  await sees(page, '共查询到24个航班')
  await sees(page, '您的职级对应的差标为：经济舱8折')
  const first = await dayShown(page)
  await tap(page, '价格')
  // The list grows while it is read.
  const rises = async () => (await prices(page)).every((price, at, all) => !at || price >= all[at - 1]!)
  // Equal neighbours pass: 500, 500, 640 rises, 640, 500 doesn't. Rows may still be arriving, so
  // the question is put until it holds.
  await expect.poll(rises).toBe(true)
  await tap(page, '筛选')
  const sheet = page.getByRole('dialog', { name: '筛选' })
  await sheet.getByRole('tab', { name: '航空公司' }).tap()
  await sheet.getByRole('checkbox', { name: '远帆航空' }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  await sees(page, '共查询到8个航班')

  // Both outlive the day.
  await onTop(page).locator('.day-strip [aria-pressed=true] + button').tap()
  await sees(page, '共查询到8个航班')
  // Without this the eight flights could still be those of the day before.
  expect(await dayShown(page)).not.toBe(first)
  await onTop(page).locator('.journey-main').first().tap()

  // What was found a while ago the platform has forgotten: that isn't sold out.
  const seat = onTop(page).locator('.cabin').first()
  // Twenty minutes, not hours: the clock reads this as minutes and seconds.
  const growOld = () => page.clock.fastForward('20:00')
  await seat.waitFor()
  await growOld()
  // The price rises as well, but the age of the search has to be what the message is about, not
  // the 已售罄 that a risen price brings below.
  await demand(page, 'flights', { raise: 10 })
  await seat.getByRole('button', { name: '订', exact: true }).tap()
  expect(await readMessage(page)).toContain('停留时间过长')
  // The message has led back to the list, so the flight is opened afresh to get seats that can be
  // booked.
  await onTop(page).locator('.journey-main').first().tap()

  const price = await seat.locator('.price').innerText()
  await demand(page, 'flights', { raise: 20 })
  await seat.getByRole('button', { name: '订', exact: true }).tap()
  expect(await readMessage(page)).toContain('已售罄')
  // Waits for a price without the old text. Read at once, `risen` could still be the price from
  // before.
  await seat.locator('.price').filter({ hasNotText: price }).waitFor()
  const risen = await seat.locator('.price').innerText()
  await seat.getByRole('button', { name: '订', exact: true }).tap()
  expect(await readMessage(page)).toContain('无免费托运行李额')
  await sees(page, '机票下单')

  // It rises once more while the form is filled in: what was written isn't lost for that.
  const remark = page.getByPlaceholder('补充说明')
  await remark.fill('靠窗')
  await demand(page, 'flights', { raise: 40 })
  await tap(page, '提交订单')
  // The button is there before it can be used. Matching only the enabled one makes the tap wait
  // for that.
  await page.getByRole('button', { name: '确定', exact: true }).and(page.locator(':enabled')).tap()
  expect(await readMessage(page, '查看最新价格')).toContain('该航班价格已变动')
  await seat.locator('.price').filter({ hasNotText: risen }).waitFor()
  await seat.getByRole('button', { name: '订', exact: true }).tap()
  await readMessage(page)
  // The form is filled in again after it opens, so its value is polled.
  await expect.poll(() => remark.inputValue()).toBe('靠窗')
  await growOld()
  await demand(page, 'flights', { raise: 60 })
  await tap(page, '提交订单')
  await page.getByRole('button', { name: '确定', exact: true }).and(page.locator(':enabled')).tap()
  // Price and age are both out of date now: the change of price is told first, and the age only
  // once the latest price is asked for.
  await readMessage(page, '查看最新价格')
  expect(await readMessage(page)).toContain('停留时间过长')
  await onTop(page).locator('.journey-main').first().tap()
  await seat.getByRole('button', { name: '订', exact: true }).tap()
  await readMessage(page)
  await expect.poll(() => remark.inputValue()).toBe('靠窗')

  // Others take the last seats: the look before the order is sent tells.
  const [number] = /YF\d+/.exec(await onTop(page).innerText())!
  // Only the flight on the form is sold out, by the number read from the page.
  await demand(page, 'flights', { soldOut: [number] })
  await tap(page, '提交订单')
  await page.getByRole('button', { name: '确定', exact: true }).and(page.locator(':enabled')).tap()
  await readMessage(page, '查看最新价格')
  await sees(page, '当前舱位已售罄')
})

test('whoever has orders to confirm looks for nothing, whether the company locks them out by name or not', async () => {
  const { phoneOf, add } = meet()
  await add({ ordersToConfirm: ['2001'] })
  const page = await phoneOf('lilan')
  // The home page asks whenever it shows.
  const readReminder = () => readMessage(page, '我知道了')
  await readReminder()
  const setLock = (paramValue: string) => setParameters(page, { IS_OPEN_LIMITATION_CONTROL: paramValue })
  await setParameters(page, { IS_OPEN_ORDER_CONFIRM: 'true' })
  await setLock('true')
  await tap(page, '机票预订')
  await tap(page, '仅查询')
  await chooseWay(page)
  await tap(page, '查询')
  // With the lock on, the refusal names the traveller. With it off, the same tap brings the
  // general reminder, and still no flights.
  expect(await readMessage(page)).toContain('出行人【李岚】存在尚未确认的订单')

  // What holds is read when it counts, not when the page opens.
  await setLock('false')
  await tap(page, '查询')
  expect(await readReminder()).toContain('您存在未确认的订单')
})

test('whoever only looks round books nothing, and finds the way again under the form', async () => {
  const { phoneOf } = meet()
  const page = await phoneOf('lilan')
  await tap(page, '机票预订')
  await tap(page, '仅查询')
  await chooseWay(page)
  await tap(page, '查询')
  await onTop(page).locator('.journey-main').first().tap()
  await onTop(page).getByRole('button', { name: '订', exact: true }).first().tap()
  expect(await readMessage(page)).toContain('查询模式')

  // The refused booking has opened no page, so one step back is the list and the next is the form,
  // which now offers the route just searched as a button.
  await page.goBack()
  await sees(page, '共查询到24个航班')
  await page.goBack()
  await onTop(page).getByRole('button', { name: '广州 - 上海' }).waitFor()
})
