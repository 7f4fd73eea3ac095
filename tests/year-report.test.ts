/*
 * One person's way through the yearly report: refused without consent, stopped by a lost request,
 * then told to its end and saved as a picture.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, sees, tap } from './steps'

const { openAs } = usePhone('generous')

test('a year is told after consent, page by page, and kept as a picture', async () => {
  const page = await openAs('lilan')
  await demandFaults(page, { kind: 'lostRequest', path: 'UserReport' })
  const report = '#/src/pages/package-year-report/report-twenty-four/report/report'
  await page.goto(new URL(report, page.url()).href)
  const open = page.getByRole('button', { name: '打开我的2024' })
  await open.tap()
  await sees(page, '请先同意授权协议')
  await page.getByRole('checkbox').check()
  await open.tap()
  await sees(page, '请检查网络连接后重试')
  // Without a fault given, this lifts the earlier one, so the same button now succeeds.
  await demandFaults(page)
  await open.tap()

  const story = onTop(page).locator('.story')
  await story.locator('.told').tap()
  await story.getByText('新的一年，新的起点').waitFor()
  await story.evaluate((element) => element.scrollTo(0, element.scrollHeight))
  await story.getByText('超过全司81%的人').waitFor()
  // The wait begins before the tap, since a download that starts at once would otherwise be
  // missed.
  const saved = page.waitForEvent('download')
  await tap(page, '保存图片')
  expect((await saved).suggestedFilename()).toBe('2024商旅年度报告.png')
  await tap(page, '关闭')
  await sees(page, '出差申请')
})
