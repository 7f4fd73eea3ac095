/*
 * Logs both ways out of the app and checks which addresses take which, and that the script and the
 * empty one take neither.
 */
import { expect, it, vi } from 'vitest'

/**
 * `vi.mock` is lifted above the imports, so the log has to be, too.
 */
const opened = vi.hoisted((): string[] => [])
// The rest of the module stays real, `isWebAddress` included.
vi.mock('@/platform/device', async (original) => ({
  ...(await original<object>()),
  openScheme: (address: string) => opened.push(`app ${address}`),
}))
vi.mock('@/utils/common', () => ({
  openThreeApply: async (address: string) => opened.push(`page ${address}`),
}))

import { openCashier } from './cashier'

it('people are led to a web page or to a payment app, and nowhere else', async () => {
  const addresses = [
    'https://pay.example/1',
    'weixin://wap/pay?id=1',
    'alipays://a',
    'javascript:alert(1)',
    '',
  ]
  for (const address of addresses) await openCashier(address)
  expect(opened).toEqual(['page https://pay.example/1', 'app weixin://wap/pay?id=1', 'app alipays://a'])
})
