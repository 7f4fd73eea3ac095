import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demandFaults, onTop, readMessage, sees, setParameters, tap } from './steps'

const { meet } = usePhone('terse')

const trip = {
  state: 1 as const,
  reason: '客户拜访',
  startDate: dayFromNow(0),
  endDate: dayFromNow(2),
  endCity: '西安',
}
const cards = (page: Page) => onTop(page).locator('.hotel-card')
const row = (page: Page, name: string) => onTop(page).locator(`button[name="${name}"]`)

async function openSearch(page: Page): Promise<void> {
  await tap(page, '酒店预订')
  await page.getByRole('radio', { name: '客户拜访' }).tap()
  await tap(page, '确定')
  await row(page, 'city').filter({ hasText: '西安' }).waitFor()
}

test('a hotel is found by some letters, on the map, and later among those that were marked', async () => {
  const { phoneOf, add } = meet()
  await add({ applications: [trip] })
  const page = await phoneOf('lilan')
  // On a slow line, what only some companies have comes together with the application, not after it.
  await demandFaults(page, { kind: 'slow', path: 'getSystemParameters', ms: 1500 })
  await tap(page, '订酒店')
  await row(page, 'city').filter({ hasText: '西安' }).waitFor()
  await sees(page, '钟点房')
  await demandFaults(page)

  await row(page, 'keyword').tap()
  await sees(page, '行政区')
  await demandFaults(page, { kind: 'lostRequest', path: 'searchHotelKeyword' })
  await onTop(page).locator('input[type=search]').fill('会展')
  await sees(page, '重新加载')
  await demandFaults(page)
  await tap(page, '重新加载')
  await onTop(page)
    .getByRole('button', { name: /^会展中心.*商圈$/ })
    .tap()
  await row(page, 'keyword').filter({ hasText: '会展中心' }).waitFor()
  await tap(page, '查询')
  await cards(page).first().waitFor()
  const names = await cards(page).locator('.hotel-name').allInnerTexts()
  expect(names.every((name) => name.includes('会展中心'))).toBe(true)

  // On a bad line the map does without the middle of the city, and comes late.
  await page.route('**/sandbox/maps/gaode.js?*', (route) => route.abort())
  await page.route('**/sandbox/maps/baidu.js?*', async (route) => {
    const [response] = await Promise.all([route.fetch(), page.waitForTimeout(4000)])
    await route.fulfill({ response })
  })
  await tap(page, '地图')
  const label = onTop(page).frameLocator('iframe').locator('.label', { hasText: names[0] })
  await label.dispatchEvent('click')
  await cards(page).filter({ hasText: names[0] }).tap()
  const rooms = onTop(page).locator('.room-card')
  await rooms.first().waitFor()

  // Rooms of other nights are neither shown nor booked when those of the new ones don't come.
  await demandFaults(page, { kind: 'lostRequest', path: 'getHotelDetail' })
  await onTop(page).locator('[name=stay]').tap()
  for (const day of [1, 2]) await page.locator(`[data-day="${dayFromNow(day)}"]`).tap()
  await sees(page, '重新加载')
  expect(await rooms.count()).toBe(0)
  await demandFaults(page)
  await tap(page, '重新加载')
  await rooms.first().waitFor()

  await tap(page, '收藏')
  await sees(page, '已收藏')

  // Opened by itself, the page knows nobody's search: it is for tonight, and for whoever looks.
  await page.evaluate(() => (location.hash = '#/src/pages/package-hotel/hotel-collection/hotel-collection'))
  await sees(page, '西安（1）')
  await cards(page).tap()
  await sees(page, '共1晚')
  await onTop(page).locator('.room-card').first().waitFor()
  await tap(page, '返回')
  await onTop(page)
    .getByRole('button', { name: `取消收藏${names[0]}` })
    .press('Enter')
  await sees(page, '暂无酒店收藏记录')
})

test('colleagues share a room only if one department pays, and may spend what both may', async () => {
  const { phoneOf, add } = meet()
  // 钱明川 works in the same department, 孙淼 in another.
  const colleagues = { 2001: '李岚', 2102: '钱明川', 2005: '孙淼' }
  const travelApplyUsers = Object.entries(colleagues).map(([userId, userCnName]) => ({
    travelApplyId: '',
    userId,
    userCnName,
  }))
  await add({ applications: [{ ...trip, travelApplyUsers }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { HOTEL_HIGH_CONTROL: 'true' })
  await openSearch(page)
  await onTop(page).getByText('启用合住').tap()
  await tap(page, '查询')
  expect(await readMessage(page)).toContain('请填写合住信息')

  await row(page, 'rooms').tap()
  const joinedBy = async (name: string) => {
    await onTop(page).locator('.bed.is-free').tap()
    await onTop(page).getByText(name).tap()
    await onTop(page).getByRole('button', { name: /^确定/ }).tap()
    await onTop(page).locator('.bed', { hasText: name }).waitFor()
  }
  // By key: where a finger has just confirmed, a quick second tap doesn't count.
  const save = () => onTop(page).getByRole('button', { name: '保存' }).press('Enter')
  await joinedBy('孙淼')
  await save()
  await sees(page, '费用归属部门不一致')
  await tap(page, '移除孙淼')
  await joinedBy('钱明川')
  await sees(page, '￥600')
  await save()
  await tap(page, '查询')
  await sees(page, '符合合住差标 ￥600')

  // Whoever doesn't travel after all has no bed either.
  await tap(page, '返回')
  await row(page, 'passengers').tap()
  await onTop(page).getByText('钱明川').tap()
  await onTop(page).getByRole('button', { name: /^确定/ }).tap()
  await tap(page, '查询')
  expect(await readMessage(page)).toContain('请填写合住信息')
})
