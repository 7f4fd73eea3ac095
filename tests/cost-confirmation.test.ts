/*
 * Follows the costs of one finished trip from the traveller over two approvers to the printed
 * voucher. The phones share one `platform`, so what one person does changes what the others find,
 * and the steps depend on their order: sent, withdrawn, sent again, refused, sent a third time,
 * approved. `submit` is used for each sending and therefore has to start from the list with the
 * bill among the unconfirmed ones.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, field, goOn, onTop, pastDays, readMessage, sees, tap } from './steps'

const { meet, openAs } = usePhone('generous')
const list = '#/src/pages/package-cost/cost-list/cost-list'

/**
 * Goes from the list through the steps of the form and back by 查看费用确认单, so that the caller can act
 * on the sent bill at once.
 */
async function submit(page: Page) {
  await onTop(page).getByRole('radio', { name: '李岚' }).tap()
  await goOn(page)
  await sees(page, '伙食补助')
  await goOn(page)
  // The two orders of the trip together: 553.5 + 199.9 = 753.40.
  await sees(page, '￥753.40')
  await field(page, 'bankAccount').fill('6222020200012345678')
  await field(page, 'bankName').fill('工商银行')
  await goOn(page)
  await sees(page, '选择审批人')
  await onTop(page).getByRole('radio', { name: '王建业' }).tap()
  await onTop(page).getByRole('button', { name: '确认', exact: true }).tap()
  await sees(page, '提交成功')
  await tap(page, '查看费用确认单')
}

test('costs are sent once, taken back, refused with a reason, agreed to by both approvers, and have their voucher', async () => {
  const { add, platform, phoneOf } = meet()
  await add({
    applications: [{ id: '1', reason: '客户回访', state: 4, ...pastDays }],
    orders: [
      { typeId: 6, applyId: '1', startDate: pastDays.startDate, totalAmount: 553.5 },
      { typeId: 2, applyId: '1', ...pastDays, totalAmount: 199.9 },
    ],
  })
  const page = await openAs('lilan', list, platform)
  await sees(page, '客户回访')
  await goOn(page)
  await sees(page, '请选择费用确认单')
  // The first answer gets lost once. `submit` must still reach its success, and the tab later
  // counts one bill, not two.
  await demandFaults(page, { kind: 'lostAnswer', path: 'expenseConfirm/submit', times: 1 })
  await submit(page)
  await tap(page, '撤回')
  await readMessage(page, '是')
  await onTop(page).getByRole('tab', { name: '未确认（1）' }).tap()
  await submit(page)

  // Serves both approvers, on a phone of their own, and returns it so that the decision can
  // follow.
  async function openBill(account: string): Promise<Page> {
    const approver = await phoneOf(account)
    await tap(approver, '我的')
    await approver.getByRole('button', { name: /审批单/ }).tap()
    await onTop(approver).locator('button.card').first().tap()
    await sees(approver, '￥753.40')
    return approver
  }
  const head = await openBill('wangjianye')
  await onTop(head).getByRole('textbox').fill('缺少住宿费')
  await tap(head, '驳回')
  await sees(head, '没有等您审批的单据')
  await page.reload()
  await onTop(page).getByRole('tab', { name: '未确认（1）' }).tap()
  await sees(page, '驳回原因：缺少住宿费')
  await submit(page)
  await onTop(page).locator('.costs-open').tap()
  // A locator looks its button up anew at each use, so it still serves after the approval below.
  const withdrawal = onTop(page).getByRole('button', { name: '撤回', exact: true })
  await withdrawal.waitFor()

  await onTop(head).getByRole('button', { name: '返回' }).tap()
  await head.getByRole('button', { name: /审批单/ }).tap()
  await onTop(head).locator('button.card').first().tap()
  await tap(head, '同意')
  await tap(head, '确认')
  await sees(head, '没有等您审批的单据')
  // This page was opened before 王建业 agreed and still offers the withdrawal. The refusal must come
  // from the present state, and take the button away.
  await withdrawal.tap()
  await readMessage(page, '是')
  await sees(page, '费用确认单已审批，无法撤回')
  await withdrawal.waitFor({ state: 'hidden' })
  await onTop(page).getByRole('button', { name: '返回' }).tap()
  const finance = await openBill('zhouqing')
  await tap(finance, '同意')
  await sees(finance, '没有等您审批的单据')

  await page.reload()
  await sees(page, '已审核')
  // Waited for before the tap, or a quick download would be missed.
  const voucher = page.waitForEvent('download')
  await tap(page, '生成PDF')
  expect((await voucher).suggestedFilename()).toBe('费用确认单.pdf')
})
