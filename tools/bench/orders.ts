/*
 * Adds an order, logs in on a new phone, walks to the list of flight orders and times the tap that
 * opens one.
 */
import { logIn, waitedForServer } from './login.ts'
import { onNewPhones, tapUntilShown } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 7
const onTop = '.page-host:not(.is-below)'

/** From a tap on an order to its page, without the server's answers. */
export async function measureOrders(): Promise<Result[]> {
  const address = await sites.app()
  const values = await onNewPhones(RUNS, address, async (page) => {
    // Sent with the page's own cookies, and before the login, so that the order is there when the
    // list is fetched.
    await page.request.post(new URL('/sandbox/add', address).href, { data: '{"orders":[{}]}' })
    await logIn(page)
    await page.locator(onTop).getByRole('button', { name: '我的', exact: true }).tap()
    await page.locator(onTop).getByRole('button', { name: '机票订单' }).tap()
    await page.locator(`${onTop} .order-facts`).first().waitFor()
    // Requests still running for the list would otherwise reach into the measured span.
    await page.waitForLoadState('networkidle')
    const { from, to } = await tapUntilShown(page, `${onTop} .order-facts`, `${onTop} .order-state`)
    return to - from - (await waitedForServer(page, from, to))
  })
  return [
    { what: "tap on an order to its page, without the server's answers", values, unit: 'ms', limit: 100 },
  ]
}
