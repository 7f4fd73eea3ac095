/*
 * Follows a recuperation stay from the application over its approval to booking, a refused second
 * booking and the return, and checks that a booked stay holds its application in place. Only the
 * first test fills in the form; the others add a finished application and start from there. All
 * days are counted from one Saturday to come, because the stay has to cover a weekend and must lie
 * ahead. Orders are made and given back on the screen, with the sandbox told in between to move
 * on.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayAfter } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { agree, demand, demandFaults, goOn, onTop, readMessage, sees, tap } from './steps'
import { chooseCity, chooseDays, formRow, nextSaturday, submitForm, tapDays } from './trip-form'

const { meet } = usePhone('terse')

const saturday = nextSaturday()
/**
 * Friday to Sunday is the journey and Saturday to Sunday the stay. The tests play on that
 * difference of one day.
 */
const [friday, sunday] = [dayAfter(saturday, -1), dayAfter(saturday, 1)]

const openProducts = async (page: Page) => {
  // The second half of the double tap opens nothing of what comes in the button's place.
  await page.getByRole('button', { name: '更多', exact: true }).dblclick()
  await tap(page, '疗休养')
  await sees(page, '选择疗休养申请')
}

test('a weekend is applied for, whatever days are chosen at first, and agreed to', async () => {
  const meeting = meet()
  const page = await meeting.phoneOf('lilan')
  await openProducts(page)
  await tap(page, '新建')
  // The province is filled in without a choice. It is awaited before the days are opened.
  await formRow(page, 'province').filter({ hasText: '省内-河北' }).waitFor()
  await formRow(page, 'stay').dblclick()
  // Friday and Saturday lack the Sunday. The calendar refuses them and stays open, so the right
  // days can be tapped straight away.
  await tapDays(page, friday, saturday)
  await sees(page, '必须包含周六和周日')
  await tapDays(page, saturday, sunday)
  // The length follows from the days: Saturday to Sunday is two days and one night.
  await formRow(page, 'spec').filter({ hasText: '2天1晚' }).waitFor()
  await chooseCity(page, 'startCity', '北京')
  await chooseCity(page, 'endCity', '秦皇岛')
  // Sunday to Monday leaves out the Saturday of the stay, so sending is refused. Friday to Sunday
  // covers it and is allowed to be longer.
  await chooseDays(page, 'dates', sunday, dayAfter(sunday, 1))
  await tap(page, '提交')
  expect(await readMessage(page)).toBe('实际出行日期需包含疗休养日期')
  await chooseDays(page, 'dates', friday, sunday)
  await tap(page, '提交')
  await submitForm(page, '同意并提交')
  // The application passes two people, one after the other. What the platform holds is looked at
  // only after both have agreed.
  await agree(await meeting.phoneOf('wangjianye'), '疗休养', '疗休养申请单详情')
  await agree(await meeting.phoneOf('zhouqing'), '疗休养', '疗休养申请单详情', false)

  const client = await meeting.clientOf('lilan')
  const query = { cid: '1001', userId: '2001', pageNum: 0, pageSize: 10, applyType: 4 }
  const { data } = await client.post('/travel/travelApply/getTravelApplyListWithParam', query)
  const { id } = data.rows[0]
  const { data: stored } = await client.post('/travel/travelApply/getTravelApply', { id })
  // The first day of the stay must be kept as the Saturday, although the journey begins on the
  // Friday.
  const stay = { retreatStartTime: saturday, retreatScopeName: '省内-河北', productSpec: '1' }
  expect(stored).toMatchObject({ state: 1, ...stay })
})

test('a stay is booked once for its application, on its days, and given back', async () => {
  const meeting = meet()
  // The application covers the Friday as a day of travel but not as a day of the stay. That makes
  // it the day to try a booking that must be refused.
  const days = { startDate: friday, endDate: sunday, retreatStartTime: saturday, retreatEndTime: sunday }
  const place = { retreatScopeName: '省内-河北', retreatScopeCode: '130000', endCity: '秦皇岛' }
  await meeting.add({
    applications: [{ applyType: 4, reason: '疗休养申请单', productSpec: '1', ...days, ...place }],
  })
  const page = await meeting.phoneOf('lilan')
  // Ends with the remark filled in and the order not yet sent, so that each caller decides what
  // should happen to it.
  const chooseRoom = async () => {
    // The second half of the double tap does nothing in the sheet that the first has opened.
    const room = onTop(page).locator('.stay-product', { hasText: '康养双床房' }).filter({ hasText: '2天1晚' })
    await room.getByRole('button', { name: '订', exact: true }).dblclick()
    await page.getByRole('button', { name: '放大第1张图片' }).tap()
    const large = page.locator('.van-image-preview__image')
    await large.first().tap()
    await large.first().waitFor({ state: 'hidden' })
    await tap(page, '预订')
    await onTop(page).locator('[name="remark"]').fill('要安静的房间')
  }
  await openProducts(page)
  await page.getByRole('radio', { name: '省内-河北 2天1晚' }).tap()
  await tap(page, '确定')
  await onTop(page).locator('button[name="application"]', { hasText: '河北 2天1晚' }).waitFor()
  await onTop(page).locator('.hotel-card', { hasText: '秦皇岛' }).tap()

  await onTop(page)
    .getByRole('button', { name: friday.slice(5).replace('-', '/') })
    .tap()
  await chooseRoom()
  await tap(page, '提交订单')
  expect(await readMessage(page)).toContain('当前订单不在可订日期内')
  // A refusal must not cost people what they have typed.
  expect(await onTop(page).locator('[name="remark"]').inputValue()).toBe('要安静的房间')
  await page.goBack()
  await onTop(page)
    .getByRole('button', { name: saturday.slice(5).replace('-', '/') })
    .tap()
  await chooseRoom()
  await tap(page, '提交订单')
  // The platform takes it, but nobody hears of that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'recuperation/createOrder', times: 1 })
  await page.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()
  await sees(page, '提交成功')

  // Beside the place of the last button: a second tap there would count as the double of the first.
  await page.getByRole('button', { name: '继续看疗休养产品' }).tap({ position: { x: 20, y: 20 } })
  await tap(page, '确定')
  await onTop(page).locator('.hotel-card', { hasText: '秦皇岛' }).tap()
  await chooseRoom()
  await tap(page, '提交订单')
  // One application is good for one stay. The second try gets as far as sending and is refused
  // there.
  expect(await readMessage(page)).toContain('疗休养资格已使用')
  expect(await onTop(page).locator('[name="remark"]').inputValue()).toBe('要安静的房间')

  await demand(page, 'flights', { issue: true })
  await page.goto(
    new URL('/#/src/pages/package-recuperation/recuperation-order-list/recuperation-order-list', page.url())
      .href,
  )
  const card = onTop(page).locator('.order-card')
  await card.filter({ hasText: '秦皇岛' }).first().waitFor()
  // Counting doesn't wait, hence the wait for the first card above. A single card shows that the
  // lost answer led to no second order.
  expect(await card.count()).toBe(1)
  await tap(page, '我要退订')
  await tap(page, '退改政策说明。')
  await sees(page, '入住前可免费取消')
  // Once the sheet stands still, a tap beside it closes it, too.
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
  await tap(page, '提交')
  await sees(page, '请选择退订原因')
  await formRow(page, 'reason').tap()
  await page.getByRole('radio').first().tap()
  await tap(page, '提交')
  await sees(page, '操作成功')
  // The return has to be carried out as well before it can be seen as done.
  await demand(page, 'flights', { issue: true })
  await goOn(page)
  await tap(page, '查看退单')
  await sees(page, '已退订')
})

test('an application whose stay is booked is neither given up nor moved away from it', async () => {
  const meeting = meet()
  const days = { startDate: friday, endDate: sunday, retreatStartTime: saturday, retreatEndTime: sunday }
  const place = { retreatScopeName: '省内-河北', retreatScopeCode: '130000', endCity: '秦皇岛' }
  const type = { applyType: 4, travelTypeId: '3120', travelType: '疗休养' }
  const { applications } = await meeting.add({
    applications: [{ ...type, reason: '疗休养申请单', productSpec: '1', ...days, ...place }],
  })
  // The order needs the id that the application was given when it was added, so the two can't go
  // in together.
  await meeting.add({ orders: [{ typeId: 14, applyId: applications[0]!.id, startDate: saturday }] })
  const page = await meeting.phoneOf('lilan')
  await tap(page, '取消申请')
  expect(await readMessage(page)).toBe('该申请单无法取消申请')

  await tap(page, '申请变更')
  await formRow(page, 'changeReason').fill('改到下周')
  // Everything moves by exactly seven days. The stay is still a weekend and the journey still
  // covers it, so the booking is the only thing left to object to.
  await chooseDays(page, 'stay', dayAfter(saturday, 7), dayAfter(sunday, 7))
  await chooseDays(page, 'dates', dayAfter(friday, 7), dayAfter(sunday, 7))
  await tap(page, '申请变更')
  await sees(page, '超出其可订日期范围，无法变更')
})
