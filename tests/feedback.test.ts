/*
 * Follows complaints and messages from the form to their answer, with the other side played
 * through demands on the platform. Whatever goes wrong on the way, the text must survive and
 * arrive a single time.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demand, demandFaults, field, onTop, readMessage, sees, tap } from './steps'

const { openAs } = usePhone('terse')
const content = (page: Page) => onTop(page).locator('textarea[name="content"]')

async function addPhoto(page: Page, buffer: Buffer) {
  await onTop(page).locator('button[name="attachment"]').tap()
  // The wait begins before the tap, because the chooser's event would otherwise be missed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('照片图库', { exact: true }).tap()
  await (await chooser).setFiles({ name: '房价牌.gif', mimeType: 'image/gif', buffer })
}

test('a complaint keeps what was typed until it is there, arrives once, and gets its answer', async () => {
  const page = await openAs('lilan')
  await tap(page, '客服')
  await tap(page, '酒店投诉')
  await content(page).fill('到店后加价')
  await tap(page, '提交投诉内容')
  expect(await readMessage(page)).toBe('酒店名称不能为空')
  await field(page, 'hotelName').fill('江畔酒店')
  await onTop(page).locator('button[name="beCity"]').tap()
  await onTop(page).getByRole('searchbox').fill('上海')
  await onTop(page).locator('button', { hasText: '上海' }).first().tap()
  // Five megabytes against a limit of four, so the photo must be turned away on the phone.
  await addPhoto(page, Buffer.alloc(5 * 1024 * 1024, 1))
  await sees(page, '已超过允许上传的最大值4M')
  const toast = page.locator('.dialog-toast')
  // The old toast must be gone, or the wait for the next one would be met by it.
  await toast.waitFor({ state: 'hidden' })

  await demandFaults(page, { kind: 'status', status: 500, path: 'submitOpinion' })
  await tap(page, '提交投诉内容')
  await toast.waitFor()
  expect(await content(page).inputValue()).toBe('到店后加价')
  // Takes the place of the 500 above: now the complaint is stored, but its answer doesn't arrive.
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitOpinion' })
  await tap(page, '提交投诉内容')
  await sees(page, '提交成功')
  await tap(page, '查看进度')
  await sees(page, '未回复')
  // The page may have asked again after the lost answer; a second card here would mean a second
  // complaint.
  expect(await onTop(page).locator('button.card').count()).toBe(1)

  await demand(page, 'feedback', { answer: '差价已退回' })
  await page.reload()
  await sees(page, '已回复')
  await onTop(page).getByText('江畔酒店').tap()
  await sees(page, '差价已退回')
})

test('a message is public once it has been reviewed, and its author can take it back', async () => {
  const page = await openAs('lilan', '#/src/pages/package-feedback/leave-word-list/leave-word-list')
  await sees(page, '暂无留言')
  await tap(page, '我要留言')
  await content(page).fill('能查准点率吗？')
  await demandFaults(page, { kind: 'lostAnswer', path: 'submitMessageBoard' })
  // Both buttons lie in the same place: at once it would be the second half of a double tap.
  await page.waitForTimeout(600)
  await tap(page, '提交留言')
  await sees(page, '审核通过后您的内容将公开展示')
  // Sent but not reviewed, the message is missing from the public board and stands only under 我的.
  await onTop(page).getByText('暂无留言').waitFor()
  await tap(page, '我的')
  await sees(page, '审核中')
  expect(await onTop(page).getByText('能查准点率吗？').count()).toBe(1)

  // The review makes it public and the answer comes with it, so it is found on the board next.
  await demand(page, 'feedback', { review: '1', answer: '下月上线' })
  await tap(page, '返回')
  await sees(page, '商旅小助手')
  await onTop(page).getByText('能查准点率吗？').tap()
  await tap(page, '删除')
  expect(await readMessage(page, '确认')).toBe('确认删除这条留言？')
  await onTop(page).getByText('暂无留言').waitFor()
})

test('the newest message stands first, with whichever part of the board it comes', async () => {
  const page = await openAs('lilan')
  // Fills the platform with its sample data before the board is opened, so there are several
  // messages to put in order.
  await demand(page, 'demo', {})
  await page.goto(new URL('#/src/pages/package-feedback/leave-word-list/leave-word-list', page.url()).href)
  const first = onTop(page).locator('.card').first()
  await first.filter({ hasText: '审批催办能不能直接在申请单里点' }).waitFor()
})
