import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { field, onTop, sees, tap } from './steps'

const phone = usePhone('terse')

test('of several flights with one number the right one opens, and stays after a reload', async () => {
  const page = await phone.openAs('lilan')
  await tap(page, '更多')
  await tap(page, '航班动态')
  await tap(page, '查询')
  await sees(page, '请输入航班号')
  await field(page, 'checkFlightNumber').fill('QK1')
  await tap(page, '查询')
  await sees(page, '暂无数据')
  await field(page, 'checkFlightNumber').fill('QK3243')
  await tap(page, '查询')
  await onTop(page).locator('button.card').filter({ hasText: '虹桥机场' }).tap()
  await sees(page, '机型信息')
  await sees(page, '有娱乐设备')
  await page.reload()
  await sees(page, '机型信息')
  await sees(page, '虹桥机场')
  await tap(page, '返回')
  await sees(page, '白云机场')
  // Both buttons lie in the same place: at once it would be the second half of a double tap.
  await page.waitForTimeout(600)
  await tap(page, '返回')
  await onTop(page)
    .getByRole('button', { name: /^QK3243 / })
    .tap()
  expect(await field(page, 'checkFlightNumber').inputValue()).toBe('QK3243')

  // An address without a number begins here, too.
  const list = '#/src/pages/package-flight-status/flight-status-list/flight-status-list'
  await page.goto(new URL(list, page.url()).href)
  await page.reload()
  await field(page, 'checkFlightNumber').waitFor()
})
