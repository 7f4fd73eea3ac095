import type { Page } from 'playwright-core'
import { onTop, sees, tap } from './steps'

/** Booking a flight, as its traveller does. */

/** From the home page to the seats of the first flight, for the trip that is in effect. */
export async function lookForSeats(page: Page): Promise<void> {
  await page.getByText('机票预订').tap()
  await sees(page, '客户验收')
  await tap(page, '确定')
  await tap(page, '查询')
  await onTop(page).getByText('晴空航空').first().tap()
}

/** For a flight that is looked for without an application. */
export async function chooseRoute(page: Page, from: string, to: string): Promise<void> {
  for (const [field, city] of Object.entries({ 出发城市: from, 目的城市: to })) {
    await tap(page, `${field} 请选择`)
    await onTop(page).getByRole('searchbox').fill(city)
    await onTop(page)
      .getByRole('button', { name: new RegExp(`^${city}`) })
      .first()
      .tap()
  }
}

/** The form's strong button, and the last look at the order, which takes three seconds. */
export async function order(page: Page): Promise<void> {
  await tap(page, '提交订单')
  await confirmOrder(page)
}
export const confirmOrder = (page: Page) =>
  onTop(page).getByRole('button', { name: '确定', exact: true }).and(page.locator(':enabled')).tap()
