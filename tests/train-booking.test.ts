/*
 * Train seats are booked, held and changed from the home page onwards, with the sandbox's railway
 * set up by `demand(page, 'trains', …)` where a test needs it to behave in a certain way. The
 * first three tests share `trip` as the application they travel on; the last one books without
 * any. Where the page cannot show how many orders were made, `ordersOf` reads them from the
 * platform through a client.
 */
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import {
  chooseIn,
  demand,
  demandFaults,
  onTop,
  order,
  readMessage,
  readSms,
  sees,
  setParameters,
  tap,
} from './steps'
import { chooseRoute, search, takeSeat } from './ticket-form'

const { meet } = usePhone('generous')
/**
 * Written as year, month and day with hyphens, as the calendar's `data-day` has it. The last test
 * turns a day such as `2030-03-09` into `03/09` to find it among the dates on the page.
 */
const day = dayFromNow(5)
const trip = {
  id: '900001',
  state: 1,
  startCity: '北京',
  endCity: '上海',
  startDate: day,
  endDate: dayFromNow(8),
  reason: '客户验收',
} as const

/**
 * The range from yesterday to tomorrow is meant for orders made today, although the trip itself
 * starts only in five days. The client's type is derived from `meet`, so it follows any change
 * there.
 */
const ordersOf = async (client: Awaited<ReturnType<ReturnType<typeof meet>['clientOf']>>) =>
  (
    await client.post('/travel/train/getTrainOrderHistoryList', {
      cid: '1001',
      userId: '2001',
      pageNum: 0,
      pageSize: 10,
      startDate: dayFromNow(-1),
      endDate: dayFromNow(1),
    })
  ).data

it('whom the railway knows books for two, side by side; the lost answer makes no second order', async () => {
  const { phoneOf, clientOf, add } = meet()
  const travelApplyUsers = [
    { travelApplyId: '', userId: '2001', userCnName: '李岚' },
    { travelApplyId: '', userId: '2007', userCnName: '何琳' },
  ]
  await add({ applications: [{ ...trip, travelApplyUsers }] })
  // She comes from 香港, and has completed her profile only since the application was made.
  const helin = await clientOf('helin')
  // The login context calls the token `accessToken`, while the two profile calls below take it as
  // `tokenId`.
  const { cid, userId, accessToken: tokenId } = (await helin.post('/travel/loginContext')).data.userVO
  const her = { cid, userId, tokenId }
  await helin.post('/travel/base/modifyUserIdNumber', { ...her, idNumber: 'H12345678' })
  await helin.post('/travel/base/modifyUserPhone', { ...her, mobilePhone: '+85291234567' })
  const page = await phoneOf('lilan')
  await page.getByText('火车预订').tap()
  await sees(page, '客户验收')
  await tap(page, '确定')
  await onTop(page).locator('[name=passengers]').tap()
  await page.getByText('何琳').tap()
  await page.getByRole('button', { name: /确定（/ }).tap()
  await onTop(page)
    .getByRole('button', { name: /^目的城市/ })
    .tap()
  await onTop(page).getByRole('button', { name: '上海虹桥', exact: true }).first().tap()
  await tap(page, '查询')
  // This has to be set before the seat is taken, because the railway login comes right after: with
  // it, a correct password is followed by a code sent to the phone.
  await demand(page, 'trains', { proof: 'code' })
  await takeSeat(page, '二等座')

  const password = onTop(page).locator('[name=password]')
  await password.fill('wrong')
  await tap(page, '登录')
  await tap(page, '同意并登录')
  expect(await readMessage(page)).toBe('12306用户名或密码错误')
  await password.fill('Rail*Seat1357')
  // The consent was given with the first attempt, so this time 登录 alone is enough.
  await tap(page, '登录')
  expect(await readMessage(page)).toContain('13800002001')
  await onTop(page)
    .locator('[name=code]')
    .fill(await readSms(page))
  await tap(page, '登录')

  await sees(page, '在线选座')
  // Both storages are joined into one text, so the check does not depend on the key under which a
  // password might be kept.
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toContain(
    'Rail*Seat1357',
  )
  const seat = (letter: string) => onTop(page).getByRole('button', { name: letter, exact: true }).first()
  await seat('A').tap()
  // One seat is chosen for two passengers, so the order is stopped; with B added the numbers
  // agree.
  await tap(page, '提交订单')
  expect(await readMessage(page)).toBe('选座数量需与乘车人数量一致。')
  await seat('B').tap()
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitTrainOrder' } as never)
  await order(page)
  await sees(page, '预订成功')

  await demand(page, 'trains', { issue: true })
  const { rows } = (await ordersOf(await clientOf('lilan'))) as {
    rows: { aCityId: string; orderData: string }[]
  }
  // `orderData` is JSON within JSON and has to be parsed by itself. Each traveller has an order of
  // their own, so the first passenger is the one to look at.
  const seats = rows.map(({ orderData }) => JSON.parse(orderData).passengerList[0].seatNo)
  // Sorting makes the check independent of the order of the rows. As the expected list has two
  // entries, a third order after the lost answer would fail here.
  expect(seats.toSorted()).toEqual([expect.stringMatching(/A$/), expect.stringMatching(/B$/)])
  expect(rows.map(({ aCityId }) => aCityId)).toEqual(['310100', '310100'])
})

it('a seat that has gone between two taps shows as gone; one above the standard is approved', async () => {
  const { phoneOf, add } = meet()
  await add({ applications: [trip] })
  const page = await phoneOf('lilan')
  // With this mode the chosen seat leads straight to the order form, without the railway login of
  // the first test.
  await demand(page, 'trains', { verifyMode: '0' })
  await search(page, '火车预订')
  // Read now because the sold-out entry below needs it; `takeSeat` opens the first train too, so
  // both mean the same one.
  const number = await onTop(page).locator('.train-number').first().innerText()
  await takeSeat(page, '二等座')
  await sees(page, '在线选座')
  // The form is already open and still offers the seat, so only submitting can reveal that it has
  // gone.
  await demand(page, 'trains', { soldOut: [`${number}/O`] })
  await tap(page, '提交订单')
  expect(await readMessage(page)).toBe('所选席别余票不足，请重新选择')
  const kind = (name: RegExp) => onTop(page).getByRole('radio', { name })
  await expect.poll(() => kind(/二等座/).isDisabled()).toBe(true)

  // This seat is above the standard, which adds two steps: a reason before the order is accepted,
  // and an approver after it.
  await kind(/一等座/).tap()
  await tap(page, '提交订单')
  expect(await readMessage(page)).toBe('请选择超标原因')
  await onTop(page).locator('[name=overReason]').tap()
  await page.getByRole('radio', { name: '其它原因' }).tap()
  await page.getByPlaceholder('请输入其他原因').fill('二等座已售完')
  await tap(page, '确定')
  await order(page)
  await sees(page, '选择审批人')
  await tap(page, '确认')
  await sees(page, '预订成功')
  await sees(page, '审批')
})

it('a seat is held first, and its ticket then changed for another train', async () => {
  const { phoneOf, add } = meet()
  const ticket = { typeId: 6, applyId: trip.id, dCityName: '北京', aCityName: '上海' } as const
  await add({ applications: [trip], orders: [{ ...ticket, startDate: day, endDate: day }] })
  const page = await phoneOf('lilan')
  await demand(page, 'trains', { verifyMode: '0' })
  await setParameters(page, { ENABLE_TRAIN_POST_PAY: 'true' })
  await tap(page, '我的')
  await page.getByText('火车订单').tap()
  await tap(page, '我要改签')
  await tap(page, '我知道了')
  await chooseIn(page, 'reason', '行程变更')
  await tap(page, '提交')
  await sees(page, '火车改签只能修改日期，不能修改地点')
  await tap(page, '查询')
  await onTop(page).getByRole('button', { name: '更多日期' }).tap()
  await page.getByRole('dialog').locator(`[data-day="${day}"]`).tap()
  await onTop(page).locator('.journey-main').nth(1).tap()
  // Kinds that cannot be tapped are passed over, so the test does not depend on which seats this
  // train has left.
  await onTop(page).locator('.train-seat').getByRole('button').and(page.locator(':enabled')).first().tap()
  await sees(page, '原车票')
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitChangeTrainOrder' })
  await tap(page, '提交订单')
  await sees(page, '占座中')
  await sees(page, '前确认')
})

it('whoever is free to book may do so, though a late rank had the applications offered first', async () => {
  const page = await meet().phoneOf('zhouqing')
  await sees(page, '火车预订')
  // The rank is held up for four seconds, so the tap on 火车预订 is handled before it is known and the
  // applications come up. 仅查询 must then still lead on without one.
  await demandFaults(page, { kind: 'slow', path: 'getRankById', ms: 4000 })
  await tap(page, '火车预订')
  await tap(page, '仅查询')
  await chooseRoute(page, '北京', '上海')
  await tap(page, '查询')
  // One that leaves in a few hours is sold with a warning.
  await onTop(page).getByText(day.slice(5).replace('-', '/')).tap()
  await takeSeat(page, '二等座')
  // Reaching the railway login is proof enough that the seat could be taken without an
  // application.
  await onTop(page).locator('[name=password]').waitFor()
})
