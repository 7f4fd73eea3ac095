/*
 * Drives one person's order confirmation from the first prompt to an empty list, in a sandbox
 * filled with five train entries. The first page confirms an order together with its changes, then
 * objects to the two orders of a trip. A second page on the same platform confirms that trip as a
 * whole, so its expected texts rest on the objections entered before. At the end the server is
 * asked directly for its count.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, pastDays, readMessage, sees, setParameters, tap } from './steps'

const { meet, openAs } = usePhone('terse')

const trips = '#/src/pages/package-order-confirm/order-confirm-new/order-confirm-new'

const train = { typeId: 6, startDate: pastDays.startDate } as const
/**
 * The position counts what is listed at that moment, so a filter or a finished order shifts it.
 */
const tick = (page: Page, at: number) => onTop(page).getByRole('checkbox').nth(at).tap()
/**
 * Without `exact`, a label that merely contains these characters, such as 代确认, would match too.
 */
const confirm = (page: Page) => onTop(page).getByRole('button', { name: '确认', exact: true }).tap()

test('an order is confirmed with its change, for a colleague, too; another is objected to; then its whole trip', async () => {
  const { add, platform, phoneOf, clientOf } = meet()
  // The three entries numbered A belong together. The search for 南京 leaves out the one for 镇江, yet
  // it has to be confirmed with them: after the two objections below the list must be empty.
  await add({
    applications: [{ id: '1', reason: '客户回访', state: 4, ...pastDays }],
    orders: [
      { ...train, replaceUserId: '2007', orderNum: 'A', aCityName: '南京' },
      { ...train, replaceUserId: '2007', orderNum: 'A', aCityName: '南京', orderType: 'G' },
      { ...train, replaceUserId: '2007', orderNum: 'A', aCityName: '镇江', orderType: 'G' },
      { ...train, applyId: '1', aCityName: '杭州' },
      { ...train, applyId: '1', aCityName: '苏州' },
    ],
  })
  const page = await phoneOf('lilan')
  await setParameters(page, { IS_OPEN_ORDER_CONFIRM: 'true', MSG_DIALOG_TIPS_DAYS_LIMIT: 'true' })
  await page.reload()
  expect(await readMessage(page, '前往确认')).toContain('未确认的订单')
  await sees(page, '代确认')
  await confirm(page)
  expect(await readMessage(page, '我知道了')).toBe('请选择需要确认的订单')
  await page.getByRole('searchbox').fill('南京')
  await page.getByRole('searchbox').press('Enter')
  await tick(page, 0)
  await sees(page, '已选 2')
  // The answer is lost once, and the order must still leave the list.
  await demandFaults(page, { kind: 'lostAnswer', path: 'updateOrderConfirm', times: 1 })
  await confirm(page)
  expect(await readMessage(page, '提交')).toContain('改签/退单会一并被确认')
  await sees(page, '暂无数据')
  await page.getByRole('searchbox').fill('')
  await page.getByRole('searchbox').press('Enter')
  await sees(page, '杭州')
  const reason = page.getByRole('dialog').getByRole('textbox')
  // `at` is 0, then 1: after the first objection an order is left and success is reported, after
  // the second the list is empty.
  for (const [at, objection] of ['未乘坐', '票价不符'].entries()) {
    await sees(page, '已选 0')
    await tick(page, 0)
    await tap(page, '有异议')
    // What was said against another order isn't said against this one.
    expect(await reason.inputValue()).toBe('')
    // A lone blank doesn't count as an objection.
    await reason.fill(' ')
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
    await sees(page, '请输入异议')
    await reason.fill(objection)
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
    await sees(page, at ? '暂无数据' : '操作成功')
  }

  const whole = await openAs('lilan', trips, platform)
  await onTop(whole).getByRole('tab', { name: '有异议' }).tap()
  await tap(whole, '查看异议')
  // Sorted, because the order in which the objections are listed doesn't matter.
  expect((await readMessage(whole, '关闭')).split('\n').sort()).toEqual(['未乘坐', '票价不符'])
  await onTop(whole).getByRole('checkbox', { name: '客户回访' }).tap()
  await confirm(whole)
  expect(await readMessage(whole, '提交')).toContain('1个申请单的操作，共涉及2张订单')
  await sees(whole, '暂无数据')
  const client = await clientOf('lilan')
  const done = { cid: '1001', userId: '2001', pageNum: 1, pageSize: 10, comfirmStatus: 1 }
  // Three entries numbered A and two of the trip make 5, which fits on one page of 10.
  expect((await client.post('/travel/orderCreate/getConfirmOrderList', done)).data.total).toBe(5)
})
