import { expect, it, vi } from 'vitest'
import type { RefundRequest } from '@/api/records/flight-order'
import { engineModelOf } from './engine-model'

vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '2001', compId: '100' }),
}))
vi.mock('@/api/read', () => ({
  read: { getInfoByUserIdAndCid: async ({ userId }: { userId: string }) => ({ userId }) },
}))

const row = (costCenterId: string, userId?: string) => ({ costCenterId, userId })

it.each([
  ['a row of their own', [row('100101', '2001'), row('100102', '2004')], '100102'],
  ['shared rows', [row('100101', '2001,2004'), row('100102', '2001,2004')], '100101'],
  ['a row of somebody with a similar id', [row('100101', '12004')], ''],
  ['rows of nobody', [row('100101')], ''],
])('the engine hears who pays for the ticket, by %s', async (_, billCostCenters, payer) => {
  const model = await engineModelOf({ billCostCenters } as RefundRequest, { id: 1, replaceUserId: 2004 })
  expect(model.userOrgId1).toBe(payer)
})
