import type { Page } from 'playwright-core'
import { onTop, sees, tap } from './steps'

/** Filling in an application for a trip, as its traveller does. */

export const formRow = (page: Page, name: string) => onTop(page).locator(`[name="${name}"]`)

export async function chooseCity(page: Page, field: string, city: string): Promise<void> {
  await formRow(page, field).tap()
  await onTop(page).getByRole('searchbox').fill(city)
  await onTop(page).getByRole('button', { name: city, exact: true }).tap()
  await formRow(page, field).filter({ hasText: city }).waitFor()
}

export async function chooseType(page: Page, type: string): Promise<void> {
  await formRow(page, 'tripSelectItem').tap()
  // Beside the place of the row: a second tap there would count as the double of the first.
  await onTop(page)
    .getByRole('radio', { name: type })
    .tap({ position: { x: 20, y: 20 } })
  await onTop(page).getByRole('button', { name: '确定', exact: true }).tap()
}

export async function fillInTrip(page: Page): Promise<void> {
  await formRow(page, 'reason').fill('客户现场实施')
  await chooseType(page, '项目实施')
  await chooseCity(page, 'startCity', '北京')
  await chooseCity(page, 'endCity', '上海')
}

/** From the home page to a form that could be sent. */
export async function startTrip(page: Page): Promise<void> {
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  await fillInTrip(page)
}
