import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, logIn, onTop, readMessage, sees, tap } from './steps'

const { open } = usePhone()
const row = (page: Page, name: string) => onTop(page).locator(`[name="${name}"]`)

async function chooseCity(page: Page, field: string, city: string): Promise<void> {
  await row(page, field).tap()
  await onTop(page).getByRole('button', { name: city, exact: true }).first().tap()
  await expect.poll(() => row(page, field).innerText()).toContain(city)
}

async function fillIn(page: Page): Promise<void> {
  await row(page, 'reason').fill('客户现场实施')
  await row(page, 'tripSelectItem').tap()
  await page.getByText('项目实施', { exact: true }).tap()
  await chooseCity(page, 'startCity', '北京')
  await chooseCity(page, 'endCity', '上海')
}

test('a trip is applied for, whatever is missing at first', async () => {
  const page = await open()
  await logIn(page)
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('请填写出差事由')
  await expect
    .poll(() => row(page, 'reason').evaluate((field) => field === document.activeElement))
    .toBe(true)
  await fillIn(page)
  await tap(page, '提交')
  await tap(page, '确定')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitTravelBill', times: 1 })
  await tap(page, '确认')
  await sees(page, '提交成功')
  await tap(page, '出差申请')
  await sees(page, '研发中心')
  await fillIn(page)
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('已有出差申请')
})
