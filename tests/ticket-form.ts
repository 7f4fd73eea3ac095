import type { Page } from 'playwright-core'
import { onTop, sees, tap } from './steps'

/** Looking for a seat in a plane or a train, as its traveller does. */

/** From the home page to what is on sale for the trip that is in effect. */
export async function search(page: Page, tile: string): Promise<void> {
  await tap(page, tile)
  await sees(page, '客户验收')
  await tap(page, '确定')
  await tap(page, '查询')
}

/** The seats of the first flight. */
export async function lookForSeats(page: Page): Promise<void> {
  await search(page, '机票预订')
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

/** Opens the first train of the list, and takes one of its seats. */
export async function takeSeat(page: Page, kind: string): Promise<void> {
  await onTop(page).locator('.journey-main').first().tap()
  await onTop(page).locator('.train-seat', { hasText: kind }).getByRole('button').tap()
}
