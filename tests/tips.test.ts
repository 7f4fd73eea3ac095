import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, readMessage, sees, tap } from './steps'

const { openAs } = usePhone()

test('a tip is commented on once, though the answer is lost; one’s own comment can be taken back', async () => {
  const page = await openAs('lilan', '#/src/pages/package-tips/tip-list/tip-list')
  await page.getByRole('button', { name: '雨季出行提醒' }).tap()
  await page.getByRole('button', { name: '评论一个' }).tap()
  await page.locator('[name=comment]').fill('记得带伞')
  await demandFaults(page, { kind: 'lostAnswer', path: 'saveCommentaryInformation' })
  await tap(page, '发布')
  await sees(page, '发布评论成功')
  await expect.poll(() => page.getByText('记得带伞').count()).toBe(1)
  await demandFaults(page)

  await tap(page, '删除')
  expect(await readMessage(page, '删除评论')).toContain('所有的回复也会被删除')
  await expect.poll(() => page.getByText('记得带伞').count()).toBe(0)
  await page.goBack()
  await onTop(page).getByText('酒店入住须知').waitFor()
})
