import type { Page } from 'playwright-core'
import { dayAfter, dayFromNow } from '../sandbox/state/clock'
import { onTop, sees, tap } from './steps'

/** Filling in an application for a trip, as its traveller does. */

export const formRow = (page: Page, name: string) => onTop(page).locator(`[name="${name}"]`)

/** Beside the place of the form's rows: a tap there, right after this one, would count as its double. */
const besideRows = { position: { x: 20, y: 20 } }

export async function chooseCity(page: Page, field: string, city: string): Promise<void> {
  await formRow(page, field).tap()
  await onTop(page).getByRole('searchbox').fill(city)
  await onTop(page).getByRole('button', { name: city, exact: true }).tap(besideRows)
  await formRow(page, field).filter({ hasText: city }).waitFor()
}

export async function chooseType(page: Page, type: string): Promise<void> {
  await formRow(page, 'tripSelectItem').tap()
  await onTop(page).getByRole('radio', { name: type }).tap(besideRows)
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

/** The same for a car, tomorrow. */
export async function startRide(page: Page): Promise<void> {
  await tap(page, '用车申请')
  await tap(page, '新增')
  await formRow(page, 'rule').tap()
  await onTop(page).getByRole('radio', { name: '市内公务' }).dblclick()
  await sees(page, '北京,上海')
  await tap(page, '确定')
  await formRow(page, 'hours').filter({ hasText: '08:00 - 18:30' }).waitFor()
  await formRow(page, 'reason').fill('拜访客户')
  await chooseCity(page, 'startCity', '北京')
  await formRow(page, 'startPlace').fill('公司东门')
  await formRow(page, 'endPlace').fill('客户楼下')
  await formRow(page, 'dates').tap()
  const tomorrow = page.locator(`[data-day="${dayFromNow(1)}"]`)
  await tomorrow.tap()
  await tomorrow.tap()
  await formRow(page, 'dates').filter({ hasText: '月' }).waitFor()
}

/** To the approvers that the form proposes. `button`: that of its own question, where it asks one first. */
export async function submitForm(page: Page, button = '提交'): Promise<void> {
  for (const next of [button, '确定', '确认']) await tap(page, next)
  await sees(page, '提交成功')
}

/** In a week or more. Neither its weekend nor the following one begins in one year and ends in the next. */
export function nextSaturday(): string {
  const inAWeek = dayFromNow(8)
  let saturday = dayAfter(inAWeek, 6 - new Date(inAWeek).getUTCDay())
  while (/12-(24|31)$/.test(saturday)) saturday = dayAfter(saturday, 7)
  return saturday
}

export async function tapDays(page: Page, ...days: string[]): Promise<void> {
  for (const day of days) await onTop(page).locator(`[data-day="${day}"]`).tap()
}

export async function chooseDays(page: Page, row: string, ...days: string[]): Promise<void> {
  await formRow(page, row).tap()
  await tapDays(page, ...days)
  await onTop(page).locator('[data-day]').first().waitFor({ state: 'hidden' })
}
