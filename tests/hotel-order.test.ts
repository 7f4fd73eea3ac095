/*
 * Books hotels through the app's pages and then reads the stored orders through a client, so that
 * a success page alone proves nothing. In the first test one dear room passes from the traveller's
 * phone, where it is explained and submitted, to the approver's phone, where consent has to follow
 * a price that changes meanwhile. Both bookings of that test share one page, so the raised price
 * is put back between them. The second test books without an application while two lookups are
 * refused.
 */
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import {
  chooseDearRoom,
  confirmOrder,
  demand,
  demandFaults,
  onTop,
  readHotelOrders,
  readMessage,
  sees,
  tap,
} from './steps'

const { meet } = usePhone('generous')

it('a room above the standard is explained, booked once, approved and found; another one is cancelled', async () => {
  const { phoneOf, clientOf, add } = meet()
  const trip = { state: 1, endCity: '上海', startDate: dayFromNow(5), endDate: dayFromNow(8) } as const
  await add({ applications: [{ ...trip, reason: '客户验收', wbsId: 'W-01', wbsName: '一期工程' }] })
  const page = await phoneOf('lilan')

  // Runs twice in this test, once for the order that is approved and once for the one that is
  // cancelled. It submits twice on purpose: the first tap, without a reason, has to be turned
  // down.
  const order = async () => {
    await chooseDearRoom(page)
    await tap(page, '提交订单')
    expect(await readMessage(page)).toBe('请选择超标原因')
    await onTop(page).locator('[name=overReason]').tap()
    await page.getByRole('radio', { name: '会议指定酒店' }).tap()
    await tap(page, '确定')
    await tap(page, '提交订单')
    expect(await readMessage(page, '是')).toContain('存在不超标房型')
    await sees(page, '审批通过后酒店才会确认')
    await confirmOrder(page)
    await sees(page, '选择审批人')
    await tap(page, '确认')
    await sees(page, '预订成功')
    await sees(page, '去退订>')
  }

  // The order is placed but its answer is lost, and the page still has to reach 预订成功. Exactly one
  // stored order afterwards shows that recovering from this books no second room.
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitOrderBatch' } as never)
  await order()
  await demandFaults(page)
  expect(await readHotelOrders(await clientOf('lilan'))).toHaveLength(1)

  await demand(page, 'hotels', { raise: 50 })
  const approver = await phoneOf('wangjianye')
  await tap(approver, '我的')
  await approver.getByRole('button', { name: /审批单/ }).tap()
  await onTop(approver).locator('button.card').first().tap()
  expect(await readMessage(approver)).toContain('不超标房型')
  await sees(approver, '会议指定酒店')
  await sees(approver, '当前总价')
  // The approver's page was opened at a raise of 50, so the first 同意 meets another price and
  // brings a message instead of success.
  await demand(page, 'hotels', { raise: 80 })
  await tap(approver, '同意')
  // Takes the new price out of the message, for example ￥680 from a sentence around it. The page
  // has to show that same price before consent is given again. A message without a price makes
  // exec return null, and the test stops here.
  const [price] = /￥[\d.]+/.exec(await readMessage(approver))!
  await onTop(approver).locator('.price', { hasText: price }).waitFor()
  await tap(approver, '同意')
  await tap(approver, '确认')
  await sees(approver, '操作成功')
  await demand(page, 'hotels', { raise: 0 })

  await tap(page, '返回首页')
  await order()
  await page.waitForTimeout(600)
  await tap(page, '查看我的订单')
  await onTop(page).getByRole('button', { name: '取消订单' }).first().tap()
  await readMessage(page, '确定取消')
  await sees(page, '取消成功')
  await onTop(page).locator('.order-facts').first().tap()
  await sees(page, '订单详情')
  await sees(page, '已取消')
})

it('who needs no application says why, and for which kind of trip, and books', async () => {
  const { phoneOf, clientOf } = meet()
  const page = await phoneOf('zhouqing')
  // Neither the calendar of seasons nor the list of earlier orders keeps anybody from booking.
  const busy = ['getCityHotSeasonDate', 'hotelorderlist'].map((path) => ({ kind: 'refused', path }) as const)
  await demandFaults(page, ...busy)
  await tap(page, '酒店预订')
  await onTop(page).locator('[name=city]', { hasText: '北京' }).waitFor()
  // Shortly after midnight, people are asked whether tonight is still last night.
  await onTop(page).locator('[name=stay]').tap()
  for (const day of [2, 3]) await page.locator(`[data-day="${dayFromNow(day)}"]`).tap()
  await tap(page, '查询')
  await onTop(page).locator('.hotel-card').first().tap()
  await onTop(page).locator('.room-card').getByRole('button', { name: '订', exact: true }).first().tap()
  await tap(page, '预订')
  await readMessage(page, '确认预订')
  await sees(page, '酒店下单')
  await onTop(page).locator('[name=travelReason]').fill('区域述职')
  await onTop(page).locator('[name=tripSelectItem]').tap()
  await sees(page, '项目实施')
  // This text is read only after 项目实施 is on the page, since a list still loading would lack the
  // unwanted kinds as well.
  expect(await onTop(page).innerText()).not.toMatch(/国际出差|疗休养|探望父母/)
  await page.getByRole('radio', { name: '项目实施' }).tap()
  await tap(page, '确定')
  await tap(page, '提交订单')
  await confirmOrder(page)
  await sees(page, '预订成功')

  await demandFaults(page)
  // An array in toMatchObject has to match in length, too, so this also says that there is exactly
  // one order; fields not named here are ignored.
  expect(await readHotelOrders(await clientOf('zhouqing'), '2003')).toMatchObject([
    { reason: '区域述职', travelType: '项目实施', travelTypeId: '3002' },
  ])
})
