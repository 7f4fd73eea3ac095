/*
 * Drives one phone page through a trip of type 技术改造 whose budget fields open choices of their own,
 * then reads the saved draft back. The order matters: the budget item can't be chosen before a
 * project is, and the amount is measured against the balance on 提交. The draft's id comes from a
 * second client of the same person, and the reloaded form must show the earlier choices before it
 * is submitted.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { onTop, readMessage, sees, tap } from './steps'
import { chooseType, formRow, startTrip, submitForm } from './trip-form'

const { meet } = usePhone('generous')

test('what a trip is charged to is chosen on pages of its own, and comes back with the draft', async () => {
  const meeting = meet()
  const page = await meeting.phoneOf('lilan')
  await startTrip(page)
  await chooseType(page, '技术改造')
  const choose = async (field: string, choice: string, isAtOnce = false) => {
    await formRow(page, field).tap()
    await onTop(page)
      .getByRole('radio', { name: choice })
      .tap({ position: { x: 20, y: 20 } })
    if (!isAtOnce) await onTop(page).getByRole('button', { name: '确定', exact: true }).tap()
    // The row loses its 请选择 once the choice has come back to the form, so the next field isn't
    // tapped too early.
    await formRow(page, field).filter({ hasNotText: '请选择' }).waitFor()
  }
  await formRow(page, 'budgetEstimateId').tap()
  await sees(page, '请选择工程项目')
  await choose('expenseSelectItem', '培训费02')
  await formRow(page, 'budgetEstimateProjectId').tap()
  await onTop(page).getByPlaceholder('搜索关键字').fill('数据中心')
  await onTop(page).getByRole('radio', { name: '北区数据中心' }).tap()
  await onTop(page).getByRole('button', { name: '确定', exact: true }).tap()
  await choose('budgetEstimateId', '设计费', true)
  await choose('financialAttributes', '资本性')
  await choose('contractId', 'HT02')
  // 16000.5 against a balance of 16000 is 0.5 too much, which the message has to name; 16000
  // exactly is accepted below.
  await formRow(page, 'estimateAmount').fill('16000.5')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('概算余额是16000，超出0.5')
  await formRow(page, 'estimateAmount').fill('16000')
  await tap(page, '暂存')
  await sees(page, '暂存成功')

  const maker = await meeting.clientOf('lilan')
  const query = { cid: '1001', userId: '2001', pageNum: 0, pageSize: 1, state: 5 }
  const { data } = await maker.post('/travel/travelApply/getTravelApplyListWithParam', query)
  const { rows } = data as { rows: { id: string }[] }
  await page.goto(
    new URL(`/#/src/pages/package-travel/travel-apply/travel-apply?applyId=${rows[0]!.id}`, page.url()).href,
  )
  // The goto may change no more than the part after the #, which loads no new document. The reload
  // makes the form start from what was saved.
  await page.reload()
  await formRow(page, 'budgetEstimateId').filter({ hasText: '设计费' }).waitFor()
  await formRow(page, 'expenseSelectItem').filter({ hasText: '培训费02' }).waitFor()
  await submitForm(page)
})
