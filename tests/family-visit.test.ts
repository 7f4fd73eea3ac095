/*
 * Checks the yearly limit on family visits in one long run: two visits in force block a third, the
 * form keeps and stores what was typed, and cancelling one visit lets the third through. The steps
 * build on each other, so their order matters.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { onTop, readMessage, sees, tap } from './steps'
import { formRow } from './trip-form'

const { meet } = usePhone('terse')

/** Next year, for which nobody has used a visit yet. */
const year = new Date().getFullYear() + 1
/**
 * State 1 counts against the year; state 5 doesn't yet, and opens as a form that can be submitted.
 */
const visit = (month: string, reason: string, state: 1 | 5) => ({
  applyType: 5,
  travelTypeId: '3107',
  travelType: '探望父母',
  startDate: `${year}-${month}-10`,
  endDate: `${year}-${month}-16`,
  endCity: '昆明',
  reason,
  state,
})

test('nobody visits the family more often than the year allows; a visit that is given up can be made later', async () => {
  const meeting = meet()
  await meeting.add({
    applications: [visit('03', '春天探亲', 1), visit('05', '看望父母', 5), visit('09', '秋天探亲', 1)],
  })
  const page = await meeting.phoneOf('lilan')
  await tap(page, '更多')
  await tap(page, '探亲差旅')
  await onTop(page)
    .locator('.application-card', { hasText: '春天探亲' })
    .filter({ hasText: '李岚' })
    .waitFor()
  const open = (reason: string) => onTop(page).locator('.application-facts', { hasText: reason }).tap()

  await open('看望父母')
  await sees(page, '探亲人员')
  await formRow(page, 'remark').fill('带老人体检')
  await tap(page, '提交')
  expect(await readMessage(page)).toContain('探亲次数已用完')
  expect(await formRow(page, 'remark').inputValue()).toBe('带老人体检')
  // Leaving asks whether to keep the entries. 保存 stores them, so the visit can be opened again
  // below.
  await page.goBack()
  await readMessage(page, '保存')
  await sees(page, '暂存成功')

  await open('秋天探亲')
  await tap(page, '取消申请')
  await readMessage(page)
  await sees(page, '已取消')

  await open('看望父母')
  await sees(page, '探亲人员')
  await tap(page, '提交')
  // Two visits are allowed. With one cancelled, one is used, and this one brings the rest to 0.
  expect(await readMessage(page)).toContain('使用后剩余：0次')
  // Both buttons lie in the same place: at once it would be the second half of a double tap.
  await page.waitForTimeout(600)
  await tap(page, '确定')
  await tap(page, '确认')
  await sees(page, '提交成功')
  await sees(page, '审核中')
})
