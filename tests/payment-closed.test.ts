/*
 * Plays a payment during which the phone closes the app, for orders paid in different ways.
 * `shell` stands in for the phone's payment plugins and keeps its notes in `sessionStorage`, which
 * outlives a new start in the same tab. The test pays, starts anew, is warned, pays again on
 * purpose and starts anew once more. The app is started twice for payment, but money is taken only
 * once.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { usePhone } from './phone'
import { onTop, readMessage, sees, tap } from './steps'

/** A phone closes this app while somebody pays in another, so that no answer comes. The second time the money is taken. */
const shell = () => {
  async function take(money: object) {
    // Storage holds text, hence `Number` here and the comparison with '2' below.
    sessionStorage.payments = Number(sessionStorage.payments ?? 0) + 1
    if (sessionStorage.payments === '2')
      await fetch('/sandbox/paid', { method: 'POST', body: JSON.stringify(money) })
    // Set after the payment has been reported, so whoever waits for it knows that the sandbox has
    // been told.
    sessionStorage.isAway = 'yes'
    // Never settles: the app gets neither success nor failure.
    return new Promise<void>(() => {})
  }
  return {
    payment: {
      pay: ({ orderInfo }: { orderInfo: string }) => take({ order: JSON.parse(orderInfo).outTradeNo }),
    },
    'Tosk-Cashier_Plugin': {
      setAppSchemeAsyncFunc() {},
      setWechatAsyncFunc() {},
      openCashier: ({ cashierUrl }: { cashierUrl: string }) =>
        take({ code: new URL(cashierUrl).searchParams.get('code') }),
    },
  }
}
const { meet } = usePhone('terse', shell)

const WENT = '您刚才已前往付款'

/**
 * The second time, cancelling is tried first and must bring the warning that a payment was already
 * begun.
 */
async function openOrder(page: Page, isAgain: boolean): Promise<void> {
  await page.getByRole('button', { name: /去处理/ }).tap()
  if (isAgain) {
    await tap(page, '取消订单')
    expect(await readMessage(page, '关闭')).toContain(WENT)
  }
  await tap(page, '我要支付')
}

/**
 * Does the same both times, so it leaves out the second argument that the test passes.
 */
async function openFee(page: Page): Promise<void> {
  await page
    .getByRole('button', { name: /公转私/ })
    .first()
    .tap()
  await tap(page, '个人支付')
  await readMessage(page, '确认')
}

const room = { typeId: 1, orderStatus: '3', payStatus: '0', personPayAmount: 220 } as const
const fee = { orderType: 'T', corpPersonStatus: 0, checkRefundFee: 120 } as const

it.each([
  ['a room above the standard', openOrder, room],
  ['a private flight', openOrder, { typeId: 0, corpPayType: 1, orderStatus: '70000' }],
  ['the fee of a train', openFee, { ...fee, typeId: 6, orderStatus: '5' }],
  [
    'a stay for recuperation that went back',
    openFee,
    { ...fee, typeId: 14, orderStatus: '10', refundAmount: 120 },
  ],
] as const)('whose phone closes the app at the payment of %s pays once', async (_, open, order) => {
  const { phoneOf, add } = meet()
  await add({ orders: [order] })
  const page = await phoneOf('lilan')
  const pay = () =>
    onTop(page)
      .getByRole('button', { name: /支付：/ })
      .tap()
  const payments = () => page.evaluate(() => Number(sessionStorage.payments ?? 0))
  const startAnew = async () => {
    await expect.poll(() => page.evaluate(() => sessionStorage.isAway)).toBe('yes')
    // Otherwise the next wait would be satisfied by the flag of the first payment.
    await page.evaluate(() => delete sessionStorage.isAway)
    // A change of the hash alone wouldn't load the app again, but another query does. The second
    // time '?anew' becomes '?anew?anew', which differs again.
    await page.goto(page.url().replace(/#.*/, '?anew'))
  }
  await open(page, false)
  await pay()

  await startAnew()
  await open(page, true)
  await pay()
  expect(await readMessage(page, '关闭')).toContain(WENT)
  // The first tap after the new start only warned; the payment app wasn't opened again.
  expect(await payments()).toBe(1)
  await pay()
  await readMessage(page, '未付款，继续')

  // Kept because the new start cuts the hash off.
  const { hash } = new URL(page.url())
  await startAnew()
  expect(await payments()).toBe(2)
  await page.evaluate((address) => void (location.hash = address), hash)
  await sees(page, '支付成功')
  // Once the payment is known to have arrived, the app's own note of it must be gone.
  expect(await page.evaluate(() => localStorage['travel:payments'])).toBeUndefined()
})
