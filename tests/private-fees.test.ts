/*
 * Takes fees and bookings from the company to the traveller and, in one journey, back again,
 * through the pages that a traveller and an approver use. Orders and applications are added before
 * a phone opens, and phones of one meeting share a platform, so what one does changes what another
 * finds. Two journeys keep a second phone on an older view, to check that it can't act on a fee
 * that is settled by then. Payments go through the cashier below, which runs in the page.
 */
import { expect, it } from 'vitest'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { demand, demandFaults, onTop, readMessage, sees, tap } from './steps'
import { formRow } from './trip-form'

/** A cashier that takes the money, and says so unless it breaks off. */
const shell = () => ({
  'Tosk-Cashier_Plugin': {
    setAppSchemeAsyncFunc() {},
    setWechatAsyncFunc() {},
    // The money is recorded before the app is told anything, so a broken cashier answers "-1"
    // although the fee is paid. `isBroken` is looked up at each payment, which lets a journey
    // switch it on in a page that runs already.
    async openCashier({ cashierUrl }: { cashierUrl: string }, tell: (end: object) => void) {
      const code = new URL(cashierUrl).searchParams.get('code')
      await fetch('/sandbox/paid', { method: 'POST', body: JSON.stringify({ code }) })
      tell('isBroken' in globalThis ? { code: '-1' } : { code: '0', message: '付款完成' })
    },
  },
})
const { meet } = usePhone('terse', shell)

it('a fee that the head of the department refuses is paid by its traveller, once', async () => {
  const { phoneOf, add } = meet()
  const fee = {
    typeId: 0,
    orderType: 'T',
    orderStatus: '50202',
    orderNum: 'QK77',
    checkRefundFee: 120,
    corpPersonStatus: 0,
  } as const
  await add({
    applications: [{ id: '77', state: 1, reason: '客户验收' }],
    // A colleague who was booked along needs no application.
    orders: [
      { ...fee, applyId: '77' },
      { ...fee, applyId: '', userId: '2003', replaceUserId: '2003' },
    ],
  })
  const page = await phoneOf('lilan')
  // Bound to the traveller's first phone, also where it is used while others are open.
  const tab = (name: string) => onTop(page).getByRole('tab', { name }).tap()
  await page
    .getByRole('button', { name: /公转私/ })
    .first()
    .tap()
  await tap(page, '领导审批')
  expect(await readMessage(page, '确认')).toContain('是否提交至领导审批')
  await sees(page, '选择审批人')
  await page.getByRole('radio', { name: '王建业' }).tap()
  // Has to be set before the tap that sends the request. The journey goes on as if the answer had
  // come: success is shown and the fee stands under 审核中.
  await demandFaults(page, { kind: 'lostAnswer', path: 'startOfficialToPrivateFlow' })
  await tap(page, '确认')
  await sees(page, '提交成功')
  await tab('审核中')
  await onTop(page).getByRole('button', { name: '撤回' }).waitFor()

  const approver = await phoneOf('wangjianye')
  await tap(approver, '我的')
  await approver.getByRole('button', { name: /审批单/ }).tap()
  await onTop(approver).locator('button.card').first().tap()
  await sees(approver, '退订费')
  await tap(approver, '驳回')
  await approver.getByPlaceholder('请填写审批意见').fill('自行承担')
  await tap(approver, '确定')
  await sees(approver, '操作成功')
  await tap(approver, '历史审批')
  await sees(approver, '退订费')

  // Opened after the refusal and before the payment. It isn't loaded again, so its list still
  // offers the fee once the first phone has paid.
  const other = await phoneOf('lilan')
  await other
    .getByRole('button', { name: /公转私/ })
    .first()
    .tap()
  await sees(other, '已驳回')
  await tab('待处理')
  await sees(page, '已驳回')
  await tap(page, '个人支付')
  await readMessage(page, '确认')
  // The second click of the pair must not disturb the one payment that follows.
  await onTop(page).getByRole('button', { name: '个人支付：￥120' }).dblclick()
  await sees(page, '付款完成')
  await sees(page, '订单转私')
  await tab('已处理')
  await sees(page, '已支付')
  // What the app keeps about a payment on its way is removed once that is settled, perhaps a
  // moment after the page shows it.
  await expect.poll(() => page.evaluate(() => 'travel:payments' in localStorage)).toBe(false)

  // On the other phone it still looks open.
  await demandFaults(other)
  await tap(other, '领导审批')
  await readMessage(other, '确认')
  await other.getByRole('radio', { name: '王建业' }).tap()
  await tap(other, '确认')
  expect(await readMessage(other, '我知道了')).toBe('该订单不可提交审批')
})

it('a booking is taken over, and given back to the company', async () => {
  const { phoneOf, add } = meet()
  // Both bookings have the same order number and differ in `replaceUserId`, so they go over and
  // come back together.
  const together = { typeId: 0, orderNum: 'QK78', userId: '2001' } as const
  await add({
    orders: [together, { ...together, replaceUserId: '2003' }, { typeId: 0, corpPersonStatus: 0 }],
  })
  const page = await phoneOf('lilan')
  await page
    .getByRole('button', { name: /公转私/ })
    .first()
    .tap()
  await tap(page, '新建')
  await tap(page, '确认转私')
  expect(await readMessage(page)).toBe('请选择要转私的订单')
  await onTop(page).getByRole('checkbox').first().tap()
  // Whose it is now is known, also when nobody hears the answer.
  await demandFaults(page, { kind: 'lostAnswer', path: 'convertCorpPayType' })
  await tap(page, '确认转私')
  await sees(page, '员工转私')
  await onTop(page).getByRole('button', { name: '转为对公' }).first().tap()
  // One button was tapped, yet the question names both travellers; their order doesn't matter.
  expect(await readMessage(page, '确认')).toMatch(/李岚、周青|周青、李岚/)
  await sees(page, '订单转公成功')
  // The notice may come before the list is new, and `count()` doesn't wait, so it is read until
  // both are gone.
  await expect.poll(() => onTop(page).getByText('员工转私').count()).toBe(0)
})

it('what it costs to give a stay for recuperation back is paid by its guest', async () => {
  const { phoneOf, add } = meet()
  // Application and stay get the same days, from today to five days on.
  const today = { startDate: dayFromNow(0), endDate: dayFromNow(5) }
  await add({
    applications: [{ id: '78', state: 1, applyType: 4, reason: '休养', ...today }],
    orders: [{ typeId: 14, applyId: '78', hotelName: '云岭疗养院', ...today }],
  })
  const page = await phoneOf('lilan')
  const list = '/#/src/pages/package-recuperation/recuperation-order-list/recuperation-order-list'
  await page.goto(new URL(list, page.url()).href)
  await tap(page, '我要退订')
  // The first night's 520 announced here is the amount that the fee list and the payment button
  // show later.
  expect(await readMessage(page, '继续退订')).toContain('首晚房费520元')
  await formRow(page, 'reason').tap()
  await page.getByRole('radio').first().tap()
  await tap(page, '提交')
  await sees(page, '操作成功')
  await demand(page, 'flights', { issue: true })

  await tap(page, '返回首页')
  await page
    .getByRole('button', { name: /公转私/ })
    .first()
    .tap()
  await sees(page, '￥520')
  await onTop(page).getByRole('button', { name: '领导审批' }).waitFor()
  await tap(page, '个人支付')
  await readMessage(page, '确认')
  await sees(page, '云岭疗养院')
  await sees(page, '退订费')
  const other = await phoneOf('lilan')
  // The second phone opens the same payment page and has to show its button before the first one
  // pays; otherwise it would never hold the old amount.
  await other.goto(page.url())
  const payThere = onTop(other).getByRole('button', { name: '个人支付：￥520' })
  await payThere.waitFor()
  // Set in this page alone, and lost if it loads anew. The cashier then answers "-1" after taking
  // the money, and the app still has to find out that it was paid.
  await page.evaluate(() => Object.assign(globalThis, { isBroken: true }))
  await tap(page, '个人支付：￥520')
  await sees(page, '支付成功')
  await onTop(page).getByRole('tab', { name: '已处理' }).tap()
  await sees(page, '已支付')

  // The button still says 520, but the fee is paid, so this tap must end in a notice and not in a
  // second payment.
  await payThere.tap()
  await sees(other, '待支付费用已变化')
})
