/*
 * Checks the sums of a trip's bill, in the list and by group, and the way on to the reimbursement
 * system. One of the two lists is made to fail, to show that the other still loads and that a
 * retry helps.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, pastDays, readMessage, sees, tap } from './steps'

const { meet, openAs } = usePhone('generous')

test('the bill of a trip shows what was paid and what its traveller gets, and leads on to the reimbursement system', async () => {
  const { add, platform } = meet()
  await add({
    applications: [{ id: '1', reason: '客户回访', state: 4, ...pastDays }],
    orders: [
      { typeId: 6, applyId: '1', startDate: pastDays.startDate, totalAmount: 553.5 },
      { typeId: 2, applyId: '1', ...pastDays, totalAmount: 0.1 },
      { typeId: 2, applyId: '1', ...pastDays, totalAmount: 0.2 },
    ],
  })
  const page = await openAs(
    'lilan',
    '#/src/pages/package-reimburse/travel-reimburse/travel-reimburse',
    platform,
  )
  await sees(page, '￥553.80')
  await demandFaults(page, { kind: 'refused', path: 'DoneList' })
  await page.reload()
  await sees(page, '￥553.80')
  await onTop(page).getByRole('tab', { name: '已办' }).tap()
  await sees(page, '重新加载')
  // Naming no fault lifts the refusal, so the retry gets its list.
  await demandFaults(page)
  await tap(page, '重新加载')
  await sees(page, '单据列表为空')
  await onTop(page).getByRole('tab', { name: '待办' }).tap()
  await onTop(page).getByRole('button', { name: '客户回访' }).tap()
  await sees(page, '小计：￥553.50')
  await sees(page, '小计：￥0.30')
  await tap(page, '立即报销')
  expect(await readMessage(page)).toBe('报销系统暂不可用')
})
