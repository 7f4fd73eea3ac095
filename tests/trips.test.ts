import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { orderKind } from '../sandbox/state/orders'
import { usePhone } from './phone'
import { demandFaults, onTop, readMessage, sees, tap } from './steps'

const { meet } = usePhone('generous')
const { hotel, train } = orderKind

test('trips are found by their day, when they are over, and by whoever follows their traveller', async () => {
  const { phoneOf, add } = meet()
  const lastDay = dayFromNow(4)
  await add({
    applications: [{ id: '88', state: 1, endCity: '西安' }],
    orders: [
      { startDate: dayFromNow(2), aCityName: '西安', applyId: '88' },
      { startDate: lastDay, aCityName: '成都', orderData: '{' },
      { typeId: hotel, startDate: lastDay, endDate: dayFromNow(6), aCityName: '成都', hotelName: '江畔酒店' },
      { typeId: train, startDate: dayFromNow(-20), aCityName: '杭州' },
    ],
    followed: { 2002: ['2001'] },
  })
  const page = await phoneOf('lilan')
  const card = (text: string) => onTop(page).locator('.trip-card').filter({ hasText: text })

  await demandFaults(page, { kind: 'lostRequest', path: 'getUserTripPage' })
  // Else the tab shows what the home has had.
  await page.reload()
  await page.locator('.tab').filter({ hasText: '行程' }).tap()
  await sees(page, '重新加载')
  await demandFaults(page)
  await tap(page, '重新加载')
  await card('西安').getByText('℃').first().waitFor()
  // Its record is damaged.
  await card('成都').first().waitFor()

  // A trip knows less of its order than this needs.
  await card('西安').getByRole('button', { name: '更多' }).tap()
  await card('西安').getByRole('button', { name: '订返程' }).tap()
  await sees(page, '机票预订')
  await onTop(page).getByText('西安').waitFor()
  await tap(page, '返回')

  await tap(page, '全部行程')
  await page.locator('.has-trip').last().tap()
  await card('江畔酒店').getByRole('button', { name: '我要退订' }).waitFor()
  expect(await card('西安').count()).toBe(0)

  await tap(page, '历史行程')
  await card('杭州').getByText('553').waitFor()
  await tap(page, '全部分类')
  await page.getByRole('radio', { name: '酒店' }).tap()
  await sees(page, '暂无行程安排')

  const follower = await phoneOf('wangjianye')
  await follower.locator('.tab').filter({ hasText: '行程' }).tap()
  await follower.getByText('李岚有3条待出行的行程').tap()
  await onTop(follower).getByText('江畔酒店').waitFor()
  expect(await onTop(follower).getByRole('button', { name: '我要退订' }).count()).toBe(0)
  await onTop(follower).locator('.trip-card').filter({ hasText: '西安' }).locator('.trip-facts').tap()
  await sees(follower, '订单详情')
  await onTop(follower).getByText('已出票').waitFor()
  expect(await onTop(follower).getByRole('button', { name: /^我要/ }).count()).toBe(0)
})

test('trips that were asked for before an order changed are asked for anew', async () => {
  const { phoneOf, add } = meet()
  await add({ orders: [{ aCityName: '上海', orderStatus: '20000', aprvStatus: 2 }] })
  const page = await phoneOf('lilan')
  await page.route('**/getUserTripPage', () => new Promise(() => {}), { times: 1 })
  await page.reload()
  await tap(page, '我的')
  await tap(page, '机票订单')
  await tap(page, '取消订单')
  await readMessage(page, '确定取消')
  await sees(page, '已取消')
  await tap(page, '返回')
  await page.locator('.tab').filter({ hasText: '行程' }).tap()
  await sees(page, '暂无行程安排')
})
