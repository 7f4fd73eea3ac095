import { expect, test } from 'vitest'
import { usePhone } from './phone'
import { chooseIn, demandFaults, onTop, readMessage, sees, setParameters, tap } from './steps'

const { meet } = usePhone('generous')

const amountIn = (text: string): number => Number(/￥\s*([\d.]+)/.exec(text)?.[1])

test('a ticket is given back once over a lost answer, for the fee that was said from the start', async () => {
  const { phoneOf, clientOf, add } = meet()
  await add({ orders: [{ id: '1', aCityName: '上海', totalAmount: 860 }] })
  const page = await phoneOf('lilan')
  await setParameters(page, { ENABLE_OOTPF_REFUND_CHANGE: 'true' })
  await tap(page, '我的')
  await tap(page, '机票订单')
  await demandFaults(page, { kind: 'slow', path: 'getSystemParameters', ms: 2000 })
  await tap(page, '我要退票')
  await tap(page, '提交')
  await sees(page, '请选择退票类型')
  // However late that is known.
  await sees(page, '若产生额外退票费')
  const feeNow = onTop(page).locator('[aria-current="time"]')
  // What the airline has brought about costs nothing.
  await chooseIn(page, 'type', '非自愿退票')
  await feeNow.waitFor({ state: 'detached' })
  await chooseIn(page, 'type', '自愿退票')
  await chooseIn(page, 'reason', '行程变更')
  const fee = amountIn(await feeNow.innerText())
  expect(fee).toBe(78)

  await demandFaults(page, { kind: 'lostAnswer', path: 'refundFlightOrder' })
  await tap(page, '提交')
  expect(amountIn(await readMessage(page, '确认'))).toBe(fee)
  await sees(page, '操作成功')
  await tap(page, '查看我的订单')
  const refund = onTop(page).locator('.order-card').filter({ hasText: '实退金额' })
  expect(amountIn(await refund.innerText())).toBe(860 - fee)
  await refund.locator('.order-facts').tap()
  // While the order is on its way, its card in the list still lies on top.
  const total = onTop(page).locator('button:not(.order-facts)', { hasText: '实退金额' })
  expect(amountIn(await total.innerText())).toBe(860 - fee)
  // Right after the card in this place it would be the second half of a double tap.
  await page.waitForTimeout(600)
  await total.tap()
  const parts = page.getByRole('dialog')
  await parts.getByText(`-￥${fee}`).first().waitFor()

  // Neither the result nor the list from before lies on the way back.
  await page.goBack()
  await parts.waitFor({ state: 'hidden' })
  await page.goBack()
  await sees(page, '机票订单')
  await page.goBack()
  await sees(page, '我的差标')

  const list = { cid: '1001', userId: '2001', pageNum: 1, pageSize: 20 }
  const { data } = await (await clientOf('lilan')).post('/travel/flight/getFlightOrderList', list)
  expect((data as { rows: object[] }).rows).toHaveLength(2)
})
