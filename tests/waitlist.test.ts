/*
 * Follows a waiting order for two sold-out trains from the search to the issued ticket, and checks
 * that lost answers or a closed app do not lead to a second one. Both tests begin with waitForTwo,
 * which needs an application for a trip from 北京 to 上海 and stops just before the form is sent. What
 * happens to the trains is steered by `demand`, and the count is read from the platform or from
 * the order list.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demand, demandFaults, onTop, readMessage, sees, tap } from './steps'

const { meet } = usePhone('terse')

async function lookForTrains(page: Page): Promise<void> {
  await tap(page, '查询')
  await onTop(page).locator('.journey-main').first().waitFor()
}

/** From the home page to a form for two trains that are sold out. */
async function waitForTwo(page: Page): Promise<void> {
  await page.getByText('火车预订').tap()
  await sees(page, '客户验收')
  await tap(page, '确定')
  await lookForTrains(page)
  const trains = onTop(page).locator('.journey-main')
  // Takes the number of each of the first two trains from its text, a letter and digits such as
  // G12; it is needed to sell out just these and to find them again.
  const names = (await trains.allInnerTexts()).slice(0, 2).map((text) => /[GDCZTK]\d+/.exec(text)![0])
  await demand(page, 'trains', { soldOut: names })
  // The list on screen was read before the trains sold out, so the search is made again.
  await tap(page, '返回')
  await lookForTrains(page)
  for (const name of names) {
    const train = trains.filter({ hasText: name })
    // The first tap unfolds the train's seats, the one after the choice folds them up again.
    await train.tap()
    await onTop(page).locator('.train-seat').getByRole('button', { name: /候补$/ }).first().tap()
    await train.tap()
  }
  await onTop(page)
    .getByRole('button', { name: /候补下单/ })
    .tap()
  // Two of ten places are taken, which leaves eight.
  await sees(page, '还可添加8个候补需求')
  await tap(page, '去候补')
  await sees(page, '共2个候补需求')
  await tap(page, '提交订单')
  // Sent once without a deadline on purpose: the form has to refuse that before one is chosen.
  expect(await readMessage(page)).toBe('请选择截止兑换时间')
  await onTop(page).locator('[name=deadline]').tap()
  await page.getByRole('option', { name: '开车前1天' }).tap()
  await tap(page, '确定')
}

it('whoever has a ticket for a later train waits for a seat in two that are sold out, once, and gets it', async () => {
  const { phoneOf, clientOf, add } = meet()
  const days = { startDate: dayFromNow(5), endDate: dayFromNow(8) }
  await add({
    applications: [{ state: 1, startCity: '北京', endCity: '上海', ...days, reason: '客户验收' }],
    orders: [{ typeId: 6, startDate: days.startDate, takeoffTime: '08:09', aCityName: '上海' }],
  })
  const page = await phoneOf('lilan')
  await waitForTwo(page)
  await demandFaults(page, { kind: 'lostAnswer', path: 'createHbOrder' } as never)
  await tap(page, '提交订单')
  await sees(page, '时间冲突')
  await tap(page, '继续预订')
  await sees(page, '确认下单')
  await demandFaults(page, { kind: 'lostAnswer', path: 'payHbOrder' } as never)
  await tap(page, '确认订单')
  await sees(page, '下单成功')
  await demandFaults(page)
  const client = await clientOf('lilan')
  const query = {
    cid: '1001',
    bookedName: '李岚',
    bookedPhone: '13800002001',
    bookedIdNumber: '110101199003072009',
    pageNum: 1,
    pageSize: 10,
  }
  // The answer to the creation was lost, yet one order exists and not two.
  expect((await client.post('/travel/train/getHbOrderList', query)).data.data.total).toBe(1)

  await tap(page, '查看我的订单')
  await onTop(page).locator('.order-facts').tap()
  await sees(page, '下单时间')
  await sees(page, '待兑现')
  await demandFaults(page, { kind: 'lostAnswer', path: 'updateHbOrderRealizeLimitTime' })
  await onTop(page).locator('[name=deadline]').tap()
  await page.getByRole('option', { name: '开车前12小时' }).tap()
  await tap(page, '确定')
  await sees(page, '修改截止兑换时间成功')
  await demandFaults(page)
  await demand(page, 'trains', { issue: true })
  await tap(page, '返回')
  await sees(page, '兑现成功')
  await onTop(page).locator('.order-facts').tap()
  await tap(page, '查看车票')
  await sees(page, '已出票')
})

it('the phone closes the app before a wait is confirmed: whoever waits for the same trains again is asked first', async () => {
  const { phoneOf, add } = meet()
  const days = { startDate: dayFromNow(5), endDate: dayFromNow(8) }
  await add({ applications: [{ state: 1, startCity: '北京', endCity: '上海', ...days, reason: '客户验收' }] })
  const page = await phoneOf('lilan')
  await waitForTwo(page)
  await tap(page, '提交订单')
  await sees(page, '确认下单')
  await page.goto(page.url().replace(/#.*/, ''))
  await page.reload()
  // Lifts the sell-out, so that waitForTwo starts from the same list as before and picks the same
  // two trains.
  await demand(page, 'trains', { soldOut: [] })
  await waitForTwo(page)
  await tap(page, '提交订单')
  expect(await readMessage(page, '查看订单')).toContain('已有相同车次的候补订单')
  await sees(page, '待确认')
  expect(await onTop(page).locator('.order-facts').count()).toBe(1)
})
