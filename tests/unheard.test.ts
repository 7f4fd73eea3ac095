import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import type { Phone } from '../sandbox/test-client'
import { dayFromNow } from '../sandbox/state/clock'
import { usePhone } from './phone'
import { onTop, readHotelOrders, readMessage, tap } from './steps'

const { meet } = usePhone('terse')

/** A form for new records. */
interface Kind {
  account: string
  /** What it is called, and by which call it is sent. */
  name: string
  path: string
  /** From the home page to the tap on the form's last button but one. */
  fill(page: Page): Promise<unknown>
  /** What is left to do until the request goes out. */
  send?(page: Page): Promise<unknown>
  count(client: Phone): Promise<number>
}

const kinds: Record<string, Kind> = {
  'a room': {
    account: 'zhouqing',
    name: '订单',
    path: 'submitOrderBatch',
    async fill(page) {
      await tap(page, '酒店预订')
      await onTop(page).locator('[name=city]', { hasText: '北京' }).waitFor()
      await onTop(page).locator('[name=stay]').tap()
      for (const day of [2, 3]) await page.locator(`[data-day="${dayFromNow(day)}"]`).tap()
      await tap(page, '查询')
      await onTop(page).locator('.hotel-card').first().tap()
      const room = onTop(page).locator('.room-card').first()
      await room.getByRole('button', { name: '订', exact: true }).tap()
      await tap(page, '预订')
      await readMessage(page, '确认预订')
      await onTop(page).locator('[name=travelReason]').fill('区域述职')
      await onTop(page).locator('[name=tripSelectItem]').tap()
      await page.getByRole('radio', { name: '项目实施' }).tap()
      await tap(page, '确定')
      await tap(page, '提交订单')
    },
    send: (page) =>
      onTop(page).getByRole('button', { name: '确定', exact: true }).and(page.locator(':enabled')).tap(),
    count: async (client) => (await readHotelOrders(client, '2003')).length,
  },
}

const doubts = (page: Page) => page.evaluate(() => localStorage.getItem('travel:sentUnheard'))

/** The phone closes the app once the request has arrived, and before its answer has. */
async function closeWhileSending(page: Page, { path, send }: Kind): Promise<void> {
  const arrived = new Promise<void>((resolve) => {
    void page.route(
      (url) => url.pathname.includes(path),
      async (route) => {
        await route.fetch()
        resolve()
      },
    )
  })
  await send?.(page)
  await arrived
  const home = page.url().replace(/#.*/, '')
  await page.goto('about:blank')
  await page.unrouteAll({ behavior: 'ignoreErrors' })
  await page.goto(home)
}

it.each(Object.entries(kinds))(
  'the phone closes the app while it sends %s: there is one, and whoever sends another is asked first',
  async (_, kind) => {
    const { phoneOf, clientOf } = meet()
    const page = await phoneOf(kind.account)
    const client = await clientOf(kind.account)
    await kind.fill(page)
    await closeWhileSending(page, kind)
    expect(await readMessage(page, '我知道了')).toBe(
      `刚才提交的${kind.name}尚未收到结果，可能已经成功。请先查看，以免重复提交。`,
    )

    await kind.fill(page)
    expect(await readMessage(page, `查看${kind.name}`)).toContain('没有收到提交结果')
    expect(await kind.count(client)).toBe(1)
    await tap(page, '返回')
    await tap(page, '提交订单')
    await readMessage(page, '仍要提交')
    await kind.send?.(page)
    await expect.poll(() => kind.count(client)).toBe(2)
    await expect.poll(() => doubts(page)).toBeNull()
  },
)
