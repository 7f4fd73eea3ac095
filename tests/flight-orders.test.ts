/*
 * Follows flight orders through the app as their travellers and approvers see them. Each test
 * first puts its orders into the sandbox with `add` and then opens a phone for a person, so that
 * the first load of the list already has them. Faults, parameters and demands go through that
 * page, and have to be in place before the tap whose request they shall meet. Since pages stay in
 * the document beneath one another, `card` and `button` look only into the one on top.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demand, demandFaults, onTop, readMessage, sees, setParameters, tap } from './steps'

const { meet } = usePhone('generous')

/**
 * Needs a page on which the tab 我的 can be tapped, and leaves the list on top, where `card` and
 * `button` look.
 */
async function openOrders(page: Page): Promise<void> {
  await tap(page, '我的')
  await tap(page, '机票订单')
}
/** The home, which shows orders too, stays behind the tab from which the list is opened. */
const card = (page: Page, city: string) =>
  onTop(page).locator('.order-card').filter({ hasText: city, visible: true })
/**
 * The whole label has to match, so a longer one that contains the name isn't taken for it.
 */
const button = (page: Page, name: string) => onTop(page).getByRole('button', { name, exact: true })

// The three orders form a chain: 1 names 2 as its change, 2 names 3 as its refund, and 3 points
// back to 2.
test('a ticket is followed from its change to its booking and to its refund, one page at a time', async () => {
  const { phoneOf, add } = meet()
  await add({
    orders: [
      { id: '1', aCityName: '上海', orderStatus: '50302', changeOrderId: '2', isBuyInsure: 1 },
      { id: '2', aCityName: '西安', orderType: 'G', orderStatus: '50202', refundOrderId: '3', addFee: 100 },
      {
        id: '3',
        aCityName: '成都',
        orderType: 'T',
        orderStatus: '50202',
        originalOrderCreate: { id: '2' },
        totalAmount: -700,
      },
    ],
  })
  const page = await phoneOf('lilan')
  await openOrders(page)
  await card(page, '上海').locator('.order-facts').tap()
  // The card that lies below has the same button.
  await sees(page, '订单详情')
  // The company offers none by now.
  await sees(page, '航空意外险')
  // Waiting for 查看退票 proves that the second order has come up. Without it the tap on the amount
  // could still meet the page of the first.
  await button(page, '查看改签').tap()
  // The page of the first ticket tells its amount, too.
  await button(page, '查看退票').waitFor()
  await onTop(page)
    .getByRole('button', { name: /总金额/ })
    .tap()
  await sees(page, '改签票价')
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
  await button(page, '查看退票').tap()
  await sees(page, '实退金额')
  // After a reload the refund has to be found again without the pages that led to it, and one step
  // back then ends at the list, not at the change in between.
  await page.reload()
  await sees(page, '实退金额')
  await tap(page, '返回')
  await card(page, '上海').waitFor()
})

test('an order is cancelled once, and a lost answer leaves no doubt about it', async () => {
  const { phoneOf, add } = meet()
  await add({ orders: [{ aCityName: '上海', orderStatus: '20000', aprvStatus: 2 }] })
  const page = await phoneOf('lilan')
  await openOrders(page)
  // The cancellation goes out when the question is answered with 确定取消, so the fault has to be set
  // before that.
  await demandFaults(page, { kind: 'lostAnswer', path: 'cancelFlightOrder' })
  await button(page, '取消订单').tap()
  expect(await readMessage(page, '确定取消')).toContain('取消机票订单')
  await sees(page, '取消成功')
  await sees(page, '已取消')
  // Detached means gone from the document, not merely covered: a second cancellation can't be
  // tapped.
  await button(page, '取消订单').waitFor({ state: 'detached' })
})

test('a disputed order is neither changed nor given back, and the traveller can still confirm it', async () => {
  const { phoneOf, add } = meet()
  // The flight left yesterday, which is when a traveller can have something to say about having
  // flown.
  await add({ orders: [{ aCityName: '上海', startDate: dayFromNow(-1) }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { TRAVEL_CONFIRM_MODE: 'true' })
  await openOrders(page)
  await card(page, '上海').locator('.order-facts').tap()
  await button(page, '我有异议').tap()
  await page.getByRole('dialog').getByRole('textbox').fill('未乘坐')
  await page.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()
  await sees(page, '您的异议订单已提交')
  // The reason typed into the dialog has to come back on the order itself.
  await sees(page, '未乘坐')
  await button(page, '确认入账').tap()
  await readMessage(page)
  await sees(page, '订单已入账')
  await button(page, '确认入账').waitFor({ state: 'detached' })
})

test('a flight above the standard is agreed to by both approvers, and its traveller gets the ticket', async () => {
  const { phoneOf, add } = meet()
  await add({
    applications: [{ id: '8001', reason: '客户现场验收', endCity: '上海' }],
    orders: [
      {
        aCityName: '杭州',
        applyId: '8001',
        orderStatus: '20000',
        aprvStatus: 2,
        overproofReason: '其他航班均已售罄',
      },
    ],
  })
  // The approvers act one after the other on phones of their own, and both must find their list
  // empty afterwards.
  for (const approver of ['wangjianye', 'zhouqing']) {
    const page = await phoneOf(approver)
    await tap(page, '我的')
    await page.getByRole('button', { name: /审批单/ }).tap()
    await onTop(page).locator('button.card').first().tap()
    await sees(page, '客户现场验收')
    // The application goes to 上海 but the order to 杭州, hence a message about a nearby city, which
    // is closed before the bill is read on.
    expect(await readMessage(page)).toContain('临近城市')
    await sees(page, '其他航班均已售罄')
    await tap(page, '同意')
    // The first approver has one more question to answer; for the second, 同意 alone has to lead to
    // success.
    if (approver === 'wangjianye') await tap(page, '确认')
    await sees(page, '操作成功')
    await sees(page, '没有等您审批的单据')
  }
  const page = await phoneOf('lilan')
  // The ticket is issued before the list is opened, so the order shows 已出票 without being loaded
  // again.
  await demand(page, 'flights', { issue: true })
  await openOrders(page)
  await card(page, '杭州').locator('.order-facts').tap()
  await sees(page, '已出票')
  await sees(page, '审批记录')
})

test('an order is pictured once: the button comes over a refused question, and goes with the picture', async () => {
  const { phoneOf, add } = meet()
  await add({ orders: [{ aCityName: '上海' }] })
  const page = await phoneOf('lilan')
  await openOrders(page)
  const question = { path: 'getIsExsitPicture' } as const
  await demandFaults(page, { ...question, kind: 'refused', times: 1 })
  await card(page, '上海').locator('.order-facts').tap()
  const take = button(page, '生成订单图片')
  await take.waitFor()
  // Whether there is one now is told late: until then nobody takes a second one.
  await demandFaults(page, { ...question, kind: 'slow', ms: 4000 })
  await take.tap()
  expect(await readMessage(page)).toContain('订单图片已生成')
  // `count` doesn't wait. With the answer about the picture four seconds late, the button has to
  // be gone by the app's own doing, not because the platform has said so.
  expect(await take.count()).toBe(0)
  await onTop(page).locator('.attachment-thumb img').waitFor()
})
