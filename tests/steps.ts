import type { Page } from 'playwright-core'
import type { Fault } from '../sandbox/server/faults'
import { dayAfter, dayFromNow } from '../sandbox/state/clock'
import { passwordOf, type Phone } from '../sandbox/test-client'

/** What people do on most of their journeys, and what the platform behind them is asked for. */

export const onTop = (page: Page) => page.locator('.page-host:not(.is-below)')
export const field = (page: Page, name: string) => page.locator(`input[name="${name}"]:visible`)
export const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
/** While a sheet slides in, its buttons move away from under a finger, and a quick tap counts for nothing. */
export const sheetStands = (page: Page) =>
  onTop(page).locator('[role=dialog]:not([class*=enter-active])').waitFor()
/** By its address alone, as links do. */
export const openPage = (page: Page, address: string) =>
  page.evaluate((hash) => (location.hash = hash), `#/src/pages/${address}`)

/** One of them shows now, or was a toast since the latest tap. */
export const sees = (page: Page, ...texts: string[]) =>
  texts
    .flatMap((text) => [
      page.getByText(text).filter({ visible: true }),
      page.locator(`html[data-toast*=${JSON.stringify(text)}]`),
    ])
    .reduce((one, other) => one.or(other))
    .first()
    .waitFor({ state: 'attached' })

const eighth = `${dayFromNow(-31).slice(0, 7)}-08`
const monday = dayAfter(eighth, (8 - new Date(eighth).getUTCDay()) % 7)
/** Monday and Tuesday of a trip that is over, and still to be settled: neither a weekend nor the end of a month is near. */
export const pastDays = { startDate: monday, endDate: dayAfter(monday) }

/** That a service is out of order: not every platform says it in words of its own. */
export const seesFailure = (page: Page) =>
  sees(page, '服务繁忙', '网络出了问题', '操作失败', '请求服务出现异常')

const DOUBLE_TAP = 250

/** The way through a form with steps, taken as people do: a tap right after the one before would count as its double. */
export async function goOn(page: Page, button = '.btn-primary'): Promise<void> {
  await page.waitForTimeout(DOUBLE_TAP)
  await onTop(page).locator(`.frame-bottom ${button}`).tap()
}
export const goBack = (page: Page) => goOn(page, '.btn:not(.btn-primary)')

/** Reads a message and closes it: only then can the next one be answered. */
export async function readMessage(page: Page, button = '确定'): Promise<string> {
  const message = page.getByRole('alertdialog')
  const text = await message.locator('.dialog-content').innerText()
  // As people do: a tap right after the one before would count as its double.
  await page.waitForTimeout(DOUBLE_TAP)
  const id = await message.getAttribute('aria-describedby')
  await message.getByRole('button', { name: button, exact: true }).tap()
  // The next one may follow at once.
  await page.locator(`[aria-describedby="${id}"]`).waitFor({ state: 'hidden' })
  return text
}

/** A finger goes so far over the page. True where that loads it anew. */
export async function pull(page: Page, right: number, down: number): Promise<boolean> {
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number, y = 0) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y }] })
  await touch('touchStart', 100, 300)
  for (let part = 0.1; part <= 1; part += 0.1) await touch('touchMove', 100 + right * part, 300 + down * part)
  const isFelt = await page.locator('.page-pull').isVisible()
  await touch('touchEnd')
  return isFelt
}

/** One entry of the list that a row of a form opens. */
export async function chooseIn(page: Page, row: string, entry: string): Promise<void> {
  await onTop(page).locator(`button[name="${row}"]`).tap()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('radio', { name: entry }).first().tap()
  await sheet.waitFor({ state: 'hidden' })
}

export async function typeLogin(page: Page, account: string, password: string): Promise<void> {
  await field(page, 'username').fill(account)
  await field(page, 'password').fill(password)
}

export async function logIn(page: Page, account = 'lilan', password = passwordOf(account)): Promise<void> {
  await typeLogin(page, account, password)
  await page.locator('.policy-consent input').check()
  await tap(page, '登录')
}

export async function openProfile(page: Page): Promise<void> {
  await tap(page, '我的')
  await page.locator('.my-head').tap()
  await sees(page, '退出登录')
}

export const isIn = (page: Page) => page.evaluate(() => 'travel:loginTallowenContext' in localStorage)

const control = (page: Page, path: string) => new URL(`/sandbox/${path}`, page.url()).href

/** What can be demanded, and read, stands in the sandbox's README. */
export const demand = (page: Page, path: string, data: object) =>
  page.request.post(control(page, path), { data: JSON.stringify(data) })
/** What the company of most people sets from now on: `{ IS_OPEN_BOOK_FLIGHT: 'true' }`. */
export async function setParameters(page: Page, parameters: Record<string, string>): Promise<void> {
  for (const [paramName, paramValue] of Object.entries(parameters))
    await demand(page, 'parameter', { cid: '1001', paramName, paramValue })
}
export const demandFaults = (page: Page, ...faults: Fault[]) => demand(page, 'faults', faults)
export const readSms = async (page: Page): Promise<string> =>
  (await (await page.request.get(control(page, 'sms'))).json())[0].code
/** The digits of the picture that shows: while it is on its way, there are none yet, or those of the last one. */
export async function readPicture(page: Page): Promise<string> {
  await page.getByAltText('验证码图片').evaluate((picture: HTMLImageElement) => picture.decode())
  return (await (await page.request.get(control(page, 'picture'))).json()).code
}

/** What somebody has booked in hotels. Lists tell little of it: each order is read by itself. */
export async function readHotelOrders(client: Phone, userId = '2001') {
  const query = { cid: '1001', userId, pageNum: 1, pageSize: 10 }
  const { rows } = (await client.post('/travel/orderCreate/hotelorderlist', query)).data
  const orders = rows.map(({ id }: { id: string }) => client.post('/travel/orderCreate/findOrder', { id }))
  return (await Promise.all(orders)).map(({ data }) => data)
}

/** The form's strong button, and the last look at the order. */
export async function order(page: Page): Promise<void> {
  await tap(page, '提交订单')
  await confirmOrder(page)
}
/** The button can be tapped after three seconds. */
export const confirmOrder = (page: Page) =>
  onTop(page).getByRole('button', { name: '确定', exact: true }).and(page.locator(':enabled')).tap()

/** An approver reads the bill, and agrees. Whoever decides first is asked who does so next. */
export async function agree(approver: Page, bill: string, content: string, isFirst = true): Promise<void> {
  await tap(approver, '我的')
  await approver.getByRole('button', { name: /审批单/ }).tap()
  await onTop(approver).locator('button.card', { hasText: bill }).tap()
  await sees(approver, content)
  await tap(approver, '同意')
  if (isFirst) await tap(approver, '确认')
  await sees(approver, '操作成功')
}

/** From the home page to the form that orders a room above the standard, for the trip to 上海 that is in effect. */
export async function chooseDearRoom(page: Page): Promise<void> {
  await tap(page, '酒店预订')
  await onTop(page).getByRole('radio', { name: '客户验收', checked: true }).waitFor()
  await sheetStands(page)
  await tap(page, '确定')
  await onTop(page).locator('[name=city]', { hasText: '上海' }).waitFor()
  await tap(page, '查询')
  await onTop(page).locator('.hotel-card').first().tap()
  const filter = onTop(page).getByRole('button', { name: '符合差标', exact: true })
  await filter.waitFor()
  if ((await filter.getAttribute('aria-pressed')) === 'true') await filter.tap()
  const rooms = onTop(page).locator('.room-card').filter({ hasText: '超标' })
  await rooms.getByRole('button', { name: '订', exact: true }).first().tap()
  await tap(page, '预订')
  await readMessage(page, '确认预订')
  await sees(page, '酒店下单')
}
