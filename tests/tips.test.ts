/*
 * Tips are commented on while answers get lost, and a help article is read whose markup could
 * disturb the app around it. The comment tests look at the number of comments with the same text
 * as well as at the message, since a message alone would not show that something was posted twice.
 * The article test taps each link and checks where it leads.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, readMessage, sees, tap } from './steps'

const { openAs } = usePhone('terse')

test('a tip is commented on once, and one’s own comment taken back, though the answers are lost', async () => {
  const page = await openAs('lilan', '#/src/pages/package-tips/tip-list/tip-list')
  await page.getByRole('button', { name: '雨雪天出行提醒' }).tap()
  await page.getByRole('button', { name: '评论一个' }).tap()
  await page.locator('[name=comment]').fill('记得带伞')
  await demandFaults(page, { kind: 'lostAnswer', path: 'saveCommentaryInformation' })
  await tap(page, '发布')
  await sees(page, '发布评论成功')
  await expect.poll(() => page.getByText('记得带伞').count()).toBe(1)

  await tap(page, '删除')
  expect(await readMessage(page, '删除评论')).toContain('所有的回复也会被删除')
  await sees(page, '删除评论成功')
  await expect.poll(() => page.getByText('记得带伞').count()).toBe(0)
  await page.goBack()
  await onTop(page).getByText('酒店入住须知').waitFor()
})

test('a comment follows one in doubt only once the person could see what is there', async () => {
  const page = await openAs('lilan', '#/src/pages/package-tips/tip-list/tip-list')
  await page.getByRole('button', { name: '雨雪天出行提醒' }).tap()
  // The text is the same each time, so only the count tells one attempt from the next.
  const write = async () => {
    await page.getByRole('button', { name: '评论一个' }).tap()
    await page.locator('[name=comment]').fill('带双干袜子')
    await tap(page, '发布')
  }
  const close = () => page.getByRole('dialog').getByRole('button', { name: '关闭' }).tap()
  await page.getByRole('button', { name: '评论一个' }).waitFor()
  // Two faults work together: the answer to the comment is lost, and the list that could show
  // whether it arrived is refused. The app can then only say that it may have succeeded.
  await demandFaults(
    page,
    { kind: 'lostAnswer', path: 'saveCommentaryInformation' },
    { kind: 'refused', path: 'getCommentaryInformationList' },
  )
  await write()
  expect(await readMessage(page)).toContain('可能已经办理成功')
  await close()
  await demandFaults(page)
  // The list can be read again, yet this attempt is held back: the count stays at one. After the
  // person has had that list in view, the next attempt counts as a wish for a second comment, and
  // the count becomes two.
  await write()
  expect(await readMessage(page)).toContain('可能已经办理成功')
  const comments = onTop(page).locator('.comment', { hasText: '带双干袜子' })
  await expect.poll(() => comments.count()).toBe(1)
  await close()
  await write()
  await sees(page, '发布评论成功')
  await expect.poll(() => comments.count()).toBe(2)
})

test('an article with careless markup covers neither the app nor its own links', async () => {
  const page = await openAs('lilan', '#/src/pages/package-feedback/solution-list/solution-list')
  await page.getByText('申请单提交后能修改吗？').filter({ visible: true }).first().tap()
  const text = onTop(page).locator('.rich-text')
  await text.getByRole('button', { name: '变更后需重新审批' }).tap()
  // Only what nothing covers can be tapped.
  await text.getByText('帮助网站').tap({ trial: true })
  expect(await text.locator('area').count()).toBe(0)
  // The wait starts before the tap, as a page that opened earlier than the listener would be
  // missed.
  const opened = page.context().waitForEvent('page')
  await text.getByText('流程图').tap()
  expect(new URL((await opened).url()).pathname).toBe('/travel/help/change.svg')
  await page.setViewportSize({ width: 390, height: 400 })
  await text.getByText('下文').tap()
  // In a window 400 pixels high, a top edge above 380 means that the link has scrolled its target
  // into view.
  const isSeen = async () => (await text.getByText('不收取费用').boundingBox())!.y < 380
  await expect.poll(isSeen).toBe(true)
  // The app finds its pages by the hash, so a link within the article must not put its own anchor
  // there.
  expect(page.url()).toContain('question-solution-detail')
  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).last().tap()
  await onTop(page).getByText('机票怎样改签？').waitFor()
})
