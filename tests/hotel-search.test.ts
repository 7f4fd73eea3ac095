/*
 * Takes the hotel search from an application to the order form and checks which hotels, nights and
 * prices a person meets on the way. The small readers at the top look at the cards of the page in
 * front, and openSearch brings a phone to the search form with the application's city filled in.
 * The tests then disturb the search with lost or slow answers, a raised price, a clock just after
 * midnight or hotels that are sold out. Lists change after a tap, so the tests wait for a change
 * before they read.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demand, demandFaults, onTop, readMessage, sees, setParameters, tap } from './steps'

const { meet } = usePhone('terse')

/**
 * Two nights, from day 1 to day 3. Tests spread this object and replace only the city or the first
 * day.
 */
const trip = {
  state: 1 as const,
  reason: '客户拜访',
  startDate: dayFromNow(1),
  endDate: dayFromNow(3),
  endCity: '西安',
}
const hotels = (page: Page) => onTop(page).locator('.hotel-card')
const names = (page: Page) => hotels(page).locator('.hotel-name').allInnerTexts()
/**
 * Only the first run of non-digits is removed, and parseInt stops at whatever follows the number:
 * ￥280起 becomes 280起 and then 280.
 */
const prices = (page: Page) =>
  hotels(page)
    .locator('.price')
    .evaluateAll((all) => all.map((price) => parseInt(price.textContent!.replace(/\D+/, ''))))

async function openSearch(page: Page, city = trip.endCity): Promise<void> {
  await tap(page, '酒店预订')
  await page.getByRole('radio', { name: '客户拜访' }).tap()
  await tap(page, '确定')
  // The city is filled in from the application; a search before that would not yet be for this
  // trip.
  await onTop(page).locator('[name=city]', { hasText: city }).waitFor()
}

test('from an application to the order form: within the standard, near a place, for other nights', async () => {
  const { phoneOf, add } = meet()
  await add({ applications: [trip] })
  const page = await phoneOf('lilan')
  await openSearch(page)
  await demandFaults(page, { kind: 'lostRequest', path: 'searchHotel' })
  await tap(page, '查询')
  await sees(page, '重新加载')
  await demandFaults(page)
  await tap(page, '重新加载')

  await hotels(page).first().waitFor()
  // Math.max of no prices is -Infinity and would pass, so the wait for a first card above is
  // needed for this to say anything.
  expect(Math.max(...(await prices(page)))).toBeLessThanOrEqual(300)
  const all = await names(page)
  await tap(page, '位置距离')
  const sheet = page.getByRole('dialog', { name: '位置距离' })
  await sheet.getByRole('tab', { name: '商圈' }).tap()
  await sheet.getByRole('radio', { name: '会展中心' }).tap()
  await sheet.getByRole('button', { name: '确定' }).tap()
  // The old cards may still stand there after the tap. Polling until the names differ keeps the
  // next check from reading the list before the filter.
  await expect.poll(() => names(page)).not.toEqual(all)
  expect((await names(page)).every((name) => name.includes('会展中心'))).toBe(true)

  await hotels(page).first().tap()
  const rooms = onTop(page).locator('.room-card')
  await rooms.first().waitFor()
  // Beyond the application's days somebody may look, and is told that it can't be booked.
  const choose = async (from: number, to: number) => {
    await onTop(page).locator('[name=stay]').tap()
    for (const day of [from, to]) await page.locator(`[data-day="${dayFromNow(day)}"]`).tap()
  }
  // Day 9 lies beyond the application's last day, 3. The calendar is still open after the message
  // is answered, so the days 1 and 3 can be tapped directly, which makes two nights.
  await choose(2, 9)
  expect(await readMessage(page, '取消')).toContain('不在申请单可订日期范围')
  await page.locator(`[data-day="${dayFromNow(1)}"]`).tap()
  await page.locator(`[data-day="${dayFromNow(3)}"]`).tap()
  await sees(page, '共2晚')

  // A locator is looked up anew at every use, so this one still fits after the rooms have been
  // drawn again.
  const book = onTop(page).getByRole('button', { name: '订', exact: true }).first()
  const price = await rooms.locator('.room-price').first().innerText()
  await book.tap()
  await tap(page, '预订')
  expect(await readMessage(page, '确认预订')).toContain('不可退订')
  await sees(page, '酒店下单')

  // Meanwhile it has become dearer: the way back leads to what it costs now.
  await demand(page, 'hotels', { raise: 10 })
  await tap(page, '提交订单')
  expect(await readMessage(page)).toContain('房价')
  // Waits for a room price without the remembered text, which proves that the rooms were loaded
  // again and not just shown as before.
  await rooms.locator('.room-price').filter({ hasNotText: price }).first().waitFor()
})

test('who books shortly after midnight may want the bed at once, but only on days of the application', async () => {
  const { phoneOf, add } = meet()
  // The names follow the phone's clock, which is opened at 02:00 on the day after the real one.
  // Its yesterday is therefore dayFromNow(0).
  const [yesterday, today] = [dayFromNow(0), dayFromNow(1)]
  await add({ applications: [{ ...trip, startDate: today }] })
  const page = await phoneOf('lilan', `${today}T02:00+08:00`)
  await setParameters(page, { APPLY_ADVANCE_DAY_HOTEL: '0' })
  await openSearch(page)
  await tap(page, '查询')
  await hotels(page).first().tap()
  const book = onTop(page).getByRole('button', { name: '订', exact: true }).first()
  await book.tap()
  await sees(page, `按前一天（${yesterday}）`)
  // Yesterday lies before the application's first day, so this choice is refused. The second try
  // picks the next day instead and goes through.
  await tap(page, '是')
  await sees(page, '不在申请单可订日期范围')
  await readMessage(page, '取消')
  await book.tap()
  await readMessage(page, '预订第二天')
  await tap(page, '预订')
  await readMessage(page, '确认预订')
  await sees(page, '酒店下单')
})

test('a hotel that is full shows in the next search, too, and the places of the city come when they can', async () => {
  const { phoneOf, add } = meet()
  await add({ applications: [{ ...trip, endCity: '上海' }] })
  const page = await phoneOf('lilan')
  await openSearch(page, '上海')
  // One list comes two seconds late and the other loses its first request. The tab 工作圈 has to
  // appear all the same, with no tap on a reload, and 商圈 has to join while the sheet is open.
  await demandFaults(
    page,
    { kind: 'slow', path: 'queryShangQuanList', ms: 2000 },
    { kind: 'lostRequest', path: 'queryWorkcircle', times: 1 },
  )
  await tap(page, '查询')
  await hotels(page).first().waitFor()
  await tap(page, '位置距离')
  const sheet = page.getByRole('dialog', { name: '位置距离' })
  await sheet.getByRole('tab', { name: '工作圈' }).tap()
  await sheet.getByRole('tab', { name: '商圈' }).waitFor()
  const bar = onTop(page).locator('.result-bar')
  // The last tap is on the result bar, where the choice now shows, and opens the sheet again. The
  // steps after each call rely on that.
  const choose = async (name: string) => {
    await sheet.getByRole('radio', { name }).tap()
    await sheet.getByRole('button', { name: '确定' }).tap()
    await sheet.waitFor({ state: 'hidden' })
    await bar.getByRole('button', { name }).tap()
  }
  await choose('上海研发中心')
  await sheet.getByRole('tab', { name: '直线距离' }).tap()
  await choose('8公里')
  await sheet.getByRole('button', { name: '关闭' }).tap()

  // Sells out forty hotels by number, 310100001 to 310100040.
  await demand(page, 'hotels', { soldOut: Array.from({ length: 40 }, (_, at) => String(310100001 + at)) })
  const isFull = onTop(page).locator('.hotel-card.is-full')
  const lookFor = async (name: string) => {
    await onTop(page).locator('[name=keyword]').tap()
    await onTop(page).locator('input[type=search]').fill(name)
    await onTop(page).locator('.between', { hasText: name }).tap()
    await isFull.first().waitFor()
  }
  await lookFor('竹里客栈')
  await tap(page, '仅查看有房可预订的酒店')
  // first() is looked up again each time, so it is detached only when no full hotel is left in the
  // list.
  await isFull.first().waitFor({ state: 'detached' })
  // The filter was switched on in the search before, and lookFor waits for a full card, so a hotel
  // looked for by name has to show even so.
  await lookFor('岭南宾馆')

  // Opened by its address alone, the list knows no search.
  await page.evaluate(() => (location.hash = '#/src/pages/package-hotel/hotel-list/hotel-list'))
  await onTop(page).getByText('火车预订').waitFor()
})
