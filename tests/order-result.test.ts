/*
 * Opens the result page by its address for orders in different states and checks that it shows
 * what the order says, not merely that somebody arrived there. The last part submits a refund
 * request, whose message must not return after a reload. All steps share one page and one set of
 * orders.
 */
import { expect, test } from 'vitest'
import { orderKind } from '../sandbox/state/orders'
import { usePhone } from './phone'
import { chooseIn, onTop, readMessage, sees, tap } from './steps'

const { meet } = usePhone('terse')

test('after a payment the result reads its order, and what somebody has sent is told only once', async () => {
  const { phoneOf, add } = meet()
  const isPrivate = { corpPayType: 1 } as const
  await add({
    orders: [
      { id: '1', aCityName: '上海', ...isPrivate },
      { id: '2', aCityName: '西安', orderStatus: '70000', ...isPrivate },
      { id: '5', aCityName: '杭州', orderStatus: '70003', ...isPrivate },
      { id: '3', aCityName: '成都' },
      { id: '4', typeId: orderKind.hotel, hotelName: '江畔酒店' },
    ],
  })
  const page = await phoneOf('lilan')
  // A new hash alone loads no document. The reload makes the app start at that address, as it
  // would after a return from outside.
  const openResult = (query: string) =>
    page.evaluate((address) => {
      location.hash = address
      location.reload()
    }, `/src/pages/package-common/order-result/order-result${query}`)

  await openResult('?type=flight&id=1')
  await sees(page, '支付成功')
  await sees(page, '上海')
  await page.reload()
  await sees(page, '支付成功')
  // Not paid yet, and not paid after all.
  for (const [id, city] of Object.entries({ 2: '西安', 5: '杭州' })) {
    // `Object.entries` gives the ids as text, '2' and then '5', ready for the address.
    await openResult(`?type=flight&id=${id}`)
    await sees(page, city)
    await sees(page, '等待支付结果')
    // `count` doesn't wait, so it is asked only after the waiting text has appeared.
    expect(await page.getByText('支付成功').count()).toBe(0)
  }

  await openResult('?type=hotel&id=4')
  await sees(page, '支付成功')
  await sees(page, '江畔酒店')

  await openResult('')
  await tap(page, '我的')
  await tap(page, '机票订单')
  await onTop(page).locator('.order-card', { hasText: '成都' }).getByText('我要退票').tap()
  await chooseIn(page, 'type', '非自愿退票')
  await chooseIn(page, 'reason', '航班')
  await tap(page, '提交')
  await readMessage(page, '确认')
  await sees(page, '您已提交非自愿退票申请')
  // Nothing below answers a message, so the tab has to be within reach at once.
  await page.reload()
  await tap(page, '我的')
})
