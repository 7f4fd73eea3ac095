/*
 * Books and changes flights through the same pages a traveller uses, and checks that order, charge
 * and refund agree wherever they appear. Each test prepares its own applications and orders, and
 * faults are put in place before the step that will run into them. Where the page's word isn't
 * enough, a client asks the platform directly. The helper for changing a ticket expects an order
 * that can be changed and ends on the order form.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import type { Phone } from '../sandbox/test-client'
import { usePhone } from './phone'
import { confirmOrder, demand, demandFaults, logIn, onTop, order, readMessage, sees, tap } from './steps'
import { chooseRoute, lookForSeats } from './ticket-form'

const { meet } = usePhone('terse')
/**
 * The dates count from today, so the trip lies ahead whenever the tests run. Tests spread it and
 * replace single fields.
 */
const trip = {
  state: 1,
  startCity: '北京',
  endCity: '上海',
  startDate: dayFromNow(5),
  endDate: dayFromNow(8),
  reason: '客户验收',
} as const

async function openOrders(page: Page): Promise<void> {
  // Right after the other button in this place it would be the second half of a double tap.
  await page.waitForTimeout(600)
  await tap(page, '查看我的订单')
}

/** From the home page to the form on which the only ticket becomes one for another flight. */
async function chooseOtherSeat(page: Page): Promise<void> {
  await tap(page, '我的')
  await page.getByText('机票订单').tap()
  await tap(page, '我要改签')
  // Type and reason are chosen in the same way. Each sheet must have closed before the next field
  // is tapped, or the tap would land on it.
  for (const name of ['type', 'reason']) {
    await onTop(page).locator(`[name=${name}]`).tap()
    await page.getByRole('radio').first().tap()
    await page.getByRole('radiogroup').waitFor({ state: 'hidden' })
  }
  await tap(page, '提交')
  await tap(page, '查询')
  await onTop(page).getByText('QK3246').tap()
  // The second seat on offer, counted from 0.
  await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
}

it('a seat above the standard is booked with a reason, and approved', async () => {
  const { phoneOf, add } = meet()
  await add({ applications: [trip] })
  const traveller = await phoneOf('lilan')
  // Whoever is in a hurry looks for flights before the form knows the application's cities.
  const slowCities = { kind: 'slow', path: 'getCityInfo', ms: 1000 } as const
  // Where they can't be had then, they are asked for again before the search.
  const busyCities = { kind: 'refused', path: 'getCityInfo', times: 4 } as const
  // One of the questions before a search is lost, and nobody has to tap again.
  const lostQuestion = { kind: 'lostRequest', path: 'getOverTimeApplyByUserId', times: 1 } as const
  await demandFaults(traveller, slowCities, busyCities, lostQuestion)
  await lookForSeats(traveller)
  // Picks the card that carries the mark for being above the standard; that mark is what makes the
  // form ask for a reason.
  const seat = onTop(traveller).locator('.card').filter({ hasText: '超标' })
  await seat.getByRole('button', { name: '订', exact: true }).tap()

  await sees(traveller, '机票下单')
  await tap(traveller, '提交订单')
  expect(await readMessage(traveller)).toBe('请选择超标原因')
  await onTop(traveller).locator('[name=chaobiao]').tap()
  await traveller.getByRole('radio', { name: '其它原因' }).tap()
  const words = traveller.getByPlaceholder('请输入其他原因')
  // The cursor stands there already.
  await traveller.keyboard.type(' ')
  await tap(traveller, '确定')
  await sees(traveller, '请输入其它原因')
  // Differs from the accepted text below just by its last two characters, so it is those that the
  // check objects to.
  await words.fill('客户指定机密')
  await tap(traveller, '确定')
  await sees(traveller, '请检查敏感词')
  await words.fill('客户指定')
  await tap(traveller, '确定')
  await order(traveller)
  await sees(traveller, '选择审批人')
  await tap(traveller, '确认')
  await sees(traveller, '预订成功')
  await sees(traveller, '经对应领导审批后将自动下单')
  await tap(traveller, '查看我的订单')
  await sees(traveller, 'QK')

  // The approver has a phone of their own. It is opened after the booking, so the order to approve
  // is already there.
  const approver = await phoneOf('wangjianye')
  await tap(approver, '我的')
  await approver.getByRole('button', { name: /审批单/ }).tap()
  await onTop(approver).locator('button.card').first().tap()
  await tap(approver, '同意')
  await tap(approver, '确认')
  await sees(approver, '操作成功')
})

it('a lost answer makes no second order, and what is booked is charged as the application says', async () => {
  const { phoneOf, clientOf, add } = meet()
  // Thirty orders on thirty days: the first starts 30 days ago, the last yesterday.
  const earlier = Array.from({ length: 30 }, (_, at) => ({ startDate: dayFromNow(at - 30) }))
  await add({ applications: [{ ...trip, wbsId: 'W-01', wbsName: '一期工程' }], orders: earlier })
  const page = await phoneOf('lilan')
  // Whoever travels much has more orders than some platforms give at once.
  await demand(page, 'protocol', { mostRows: 20 })
  await lookForSeats(page)
  // Without its rules a seat can still be had.
  await demandFaults(page, { kind: 'refused', path: 'getFlightChangeRefundPolicy' })
  // The refusal is in force before the tap, since choosing the seat is what asks for the rules.
  await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
  await sees(page, '机票下单')
  // Gives the form time to meet the refused rules, because the next demand replaces that fault.
  await page.waitForTimeout(500)
  await demandFaults(page, { kind: 'lostAnswer', path: 'getFlightSubmitOrder' } as never)
  await order(page)
  await sees(page, '预订成功')
  const client = await clientOf('lilan')
  const { data } = await client.post('/travel/flight/getFlightOrderList', {
    cid: '1001',
    userId: '2001',
    pageNum: 1,
    pageSize: 10,
  })
  // 30 earlier orders and this one make 31; a repeated booking would make 32. The total is
  // compared because a page holds just 10 rows.
  expect(data).toMatchObject({ total: earlier.length + 1 })
})

it('a journey abroad is booked by a passport that is good until then, and its order shows where one changes planes', async () => {
  const { phoneOf, clientOf, add } = meet()
  await add({ applications: [{ ...trip, applyType: 2, endCity: '洛杉矶' }] })
  const client = await clientOf('lilan')
  const own = { userId: '2001', cid: '1001' }
  const person = {
    userCnName: '李岚',
    cardEnglishName: 'LI/LAN',
    birthday: '1990-3-7',
    nationalityName: '中国',
  }
  // The passport has expired and the identity card has no number, so neither will do for a flight
  // abroad.
  await client.post('/travel/home/addUserIdentification', [
    { ...own, idType: '3', idTypeName: '护照', idNumber: 'EA1234567', expirationDate: '2024-1-1' },
    { ...own, ...person, idType: '1', idTypeName: '身份证', idNumber: '', expirationDate: '' },
  ])
  const page = await phoneOf('lilan')
  await page.getByText('机票预订').tap()
  await sees(page, '客户验收')
  await tap(page, '确定')
  await chooseRoute(page, '北京', '洛杉矶')
  await tap(page, '查询')
  await onTop(page).getByText('香港').first().tap()
  await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
  await sees(page, '机票下单')
  await tap(page, '提交订单')
  // The booking stops and names what is missing; the chosen button leads to the traveller's
  // documents.
  expect(await readMessage(page, '去维护')).toContain('【李岚】的【有效期内的护照】')
  await onTop(page).getByRole('button', { name: '有效期至' }).tap()
  await page.getByRole('option', { name: '长期有效' }).click()
  await tap(page, '确定')
  await tap(page, '保存')
  // Saving must lead back to the order form, where the booking goes on.
  await sees(page, '机票下单')
  // Over the Pacific one lands at an earlier hour, and no day later.
  const laterDays = () => onTop(page).locator('.leg-view-day').count()
  expect(await laterDays()).toBe(0)
  await order(page)
  await sees(page, '预订成功')
  await sees(page, '全程')
  expect(await laterDays()).toBe(0)
  await openOrders(page)
  await onTop(page).locator('.order-facts').tap()
  await sees(page, '中转 香港')
  expect(await laterDays()).toBe(0)
  await sees(page, '护照')
})

it('a ticket is changed for a cheaper flight, and what comes back is the same on each page', async () => {
  const { phoneOf, add } = meet()
  const day = trip.startDate
  const ticket = { typeId: 0, applyId: '900001', dCityName: '北京', aCityName: '上海' } as const
  // The application gets a fixed id so that its order can refer to it within the same call.
  await add({
    applications: [{ ...trip, id: '900001' }],
    orders: [{ ...ticket, startDate: day, endDate: day, totalAmount: 1580 }],
  })
  const page = await phoneOf('lilan')
  await chooseOtherSeat(page)
  // Whoever has to log in meanwhile, and then takes another seat, has still said why.
  const send = onTop(page).getByRole('button', { name: '提交订单' })
  await send.waitFor()
  // Otherwise what the form still asks for would hear of it first.
  await page.waitForLoadState('networkidle')
  // Ends the session behind the page's back; the page finds out when the order is sent.
  await page.context().clearCookies({ name: 'travel_session' })
  await send.tap()
  expect(await readMessage(page)).toContain('登录信息已失效')
  await logIn(page)
  await send.waitFor()
  // Back to the seats: choosing another one must still show the reason given before the login.
  await page.goBack()
  await onTop(page).getByRole('button', { name: '订', exact: true }).nth(1).tap()
  await onTop(page).locator('.card', { hasText: '改签原因' }).getByText('行程变更').waitFor()
  const costs = onTop(page).locator('.card').filter({ hasText: '改签费用' })
  // Takes the amount at the end of the card: a text ending in -￥300 gives "-￥300". The minus is
  // required, since money comes back here. Without a match the total is empty and the next check
  // fails.
  const [total = ''] = /-￥\d+$/.exec((await costs.innerText()).trim()) ?? []
  expect(total).not.toBe('')
  await tap(page, '提交订单')
  await onTop(page).getByRole('dialog').getByText(total).waitFor()
  await confirmOrder(page)
  await sees(page, '操作成功')
  // The next change has a reason of its own.
  expect(await page.evaluate(() => localStorage.getItem('travel:changeReason'))).toBeNull()
  await demand(page, 'flights', { issue: true })
  await openOrders(page)
  const card = onTop(page).locator('.order-card').filter({ hasText: 'QK3246' })
  // The same text, sign included, is expected in the dialog, on the order's card and in its
  // details.
  await card.getByText(total).waitFor()
  await card.locator('.order-facts').tap()
  await onTop(page)
    .getByRole('button', { name: `总金额 ${total}` })
    .waitFor()
  await page.goBack()
  await sees(page, '机票订单')
  // Neither a form of the road nor its result lies on the way back.
  await page.goBack()
  await sees(page, '我的差标')
})

/** Somebody from outside, whose travels 市场部 pays. */
async function enter(client: Phone, userCnName: string): Promise<string> {
  const person = { userCnName, mobilePhone: '13900001111', idNumber: 'H12345678', rankId: '33' }
  const place = { costCenterId: '100102', personType: 1, enable: '1' }
  // The first data is the body of the answer, the second the content within it, which holds the
  // new person's id.
  return (await client.post('/travel/home/addOtherUser', { ...person, ...place })).data.data.userId
}

// Each row gives the case, who books, what is special about the ticket and the department that
// must pay.
it.each<[string, string, { userId?: string; isEmergency?: 1; guest?: string }, string]>([
  ['by somebody who needs none', 'zhouqing', { userId: '2003' }, '财务部'],
  ['in an emergency', 'lilan', { isEmergency: 1 }, '研发中心'],
  ['for somebody from outside', 'zhouqing', { userId: '2003', guest: '顾问甲' }, '市场部'],
])(
  'a ticket that was booked without an application %s is changed for the same reason and costs',
  async (_, account, special, costCenter) => {
    const { phoneOf, clientOf, add } = meet()
    const type = { travelTypeId: '3004', travelType: '培训', costItemID: '内训师认证' }
    const why = { reason: '区域述职', ...type }
    // The guest's name is taken out, since it is no field of an order; the id made from it goes in
    // instead.
    const { guest, ...ticket } = special
    const replaceUserId = guest && (await enter(await clientOf(account), guest))
    // Without a guest the id is undefined, and spreading that adds nothing to the order.
    await add({ orders: [{ ...ticket, ...why, ...(replaceUserId && { replaceUserId }) }] })
    const page = await phoneOf(account)
    await chooseOtherSeat(page)
    // For the guest this is the guest's own department, not the one expected when the same account
    // books for itself.
    await sees(page, costCenter)
    expect(await onTop(page).locator('[name=travelReason]').inputValue()).toBe('区域述职')
    await onTop(page).locator('[name=tripSelectItem]').filter({ hasText: type.travelType }).waitFor()
    expect(await onTop(page).locator('[name=expenseSelectItem]').inputValue()).toBe(type.costItemID)
    await order(page)
    await sees(page, '操作成功')
    await openOrders(page)
    await onTop(page).locator('.order-facts').first().tap()
    // The costs must have travelled from the old ticket through the form into the new order.
    await sees(page, type.costItemID)
  },
)
