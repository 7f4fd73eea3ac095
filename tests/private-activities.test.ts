/*
 * Follows an employee from the private offers to a partner's site, and checks both what is shown
 * and which addresses the phone asks for. The first journey collects the address of each request
 * from the moment it starts to listen, and later steps search that list. The second loses the
 * first answer about offers, and looks for the same question after the retry.
 */
import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { demandFaults, onTop, sees, tap } from './steps'

const { openAs } = usePhone('terse')

test('a partner learns who somebody is after consent only, and never by an identity number in the address', async () => {
  const page = await openAs('lilan')
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await onTop(page).getByText('亲子游').tap()
  await sees(page, '用户信息授权确认')
  // Whoever reads what that means comes back to the same question, not to a page that loads anew.
  asked.length = 0
  await page.getByRole('button', { name: '隐私协议' }).tap()
  await sees(page, '合作方会获得哪些信息')
  await page.goBack()
  await sees(page, '用户信息授权确认')
  // That nothing was asked can't be waited for, so a late request gets this long to show itself.
  await page.waitForTimeout(300)
  expect(asked.filter((url) => url.includes('/travel/'))).toEqual([])
  await tap(page, '取消')
  expect(asked.filter((url) => /getParamsEncode|getXCSingleH5Url|partner/.test(url))).toEqual([])

  await onTop(page).getByText('亲子游').tap()
  await page.getByRole('checkbox', { name: '下次不再提醒' }).check()
  await tap(page, '确认授权')
  // `find` gives nothing until the request is out, so it is asked again and again.
  await expect.poll(() => asked.find((url) => url.includes('/sandbox/partner'))).toContain('signedOnBy=')
  await page.goBack()

  // Whom the partner's sign-on refuses logs in there.
  await demandFaults(page, { kind: 'refused', path: 'getXCSingleH5Url' })
  await onTop(page).getByText('亲子游').tap()
  // Matches only an address without `signedOnBy` after the partner's path, so the signed one from
  // before, still in the list, doesn't count.
  await expect.poll(() => asked.some((url) => /\/sandbox\/partner(?!.*signedOnBy)/.test(url))).toBe(true)
  await page.goBack()

  // Asked once for good; an address that is none opens nothing.
  await page.getByText('积分商城').locator('..').getByRole('button', { name: '查看详情' }).tap()
  await sees(page, '该活动暂时无法打开')

  // Only partners need what is out of order.
  await demandFaults(page, { kind: 'refused', path: 'getParamsEncode' })
  await onTop(page).getByText('因私机票').tap()
  // Either will do, and `first()` is needed because a locator that finds both would fail.
  await onTop(page)
    .getByText('出发城市')
    .or(onTop(page).getByRole('button', { name: /查询/ }))
    .first()
    .waitFor()
})

test('consent comes before the full list of offers, too, where the first look at them was lost', async () => {
  const page = await openAs('lilan')
  await demandFaults(page, { kind: 'lostRequest', path: 'getActivityList' })
  await page.evaluate(() => (location.hash = '#/src/pages/package-private/private-home/private-home'))
  const again = onTop(page).getByRole('button', { name: '重新加载' })
  await again.waitFor()
  await demandFaults(page)
  await again.tap()
  await onTop(page).getByRole('button', { name: '查看更多' }).first().tap()
  await sees(page, '用户信息授权确认')
})
