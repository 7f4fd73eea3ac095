/*
 * Drives one form through two sends against a faked server: the first meets a changed sum and is
 * refused, the second goes out with the sum that the refusal left in the form. The API and the
 * choosing of approvers are replaced, so that their calls can be looked at.
 */
import { expect, test, vi } from 'vitest'

/**
 * `vi.mock` is lifted above the imports, so what its factories use has to be made in `vi.hoisted`.
 */
const server = vi.hoisted(() => ({
  getCostConfirmDetails: vi.fn(),
  getCostConfirmList: async () => ({ code: 0, data: { rows: [], total: 0 } }),
  getSystemParameters: async () => ({
    code: 0,
    data: [{ paramName: 'AUDITSET_TYPE_CONTROL', paramValue: 'true' }],
  }),
  submitCostConfirm: vi.fn(async () => ({ code: 200, data: '1' })),
}))
vi.mock('@/api', () => ({ default: server }))
const chooseApprovers = vi.hoisted(() => vi.fn(async (_bill: object) => ({ auditUserList: [] })))
vi.mock('@/utils/flow/choose-approvers', () => ({ chooseApprovers }))

import { Refused } from '@/api/refusal'
import { storeLoginContext } from '@/session'
import { useSendingCosts } from './send'
import type { Attribution } from './attribution'

test('a colleague’s costs go out by the sum that was seen, and whoever sends them is known to approve none', async () => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  const costs = { applyId: '1', totalAmount: '753.40' }
  const form = { costs, costCenterId: '7', remark: '' } as Attribution
  const send = useSendingCosts()
  const now = { ...costs, totalAmount: 853.4 }
  server.getCostConfirmDetails.mockResolvedValue({ code: 200, data: now })

  await expect(send(form, '2007')).rejects.toBeInstanceOf(Refused)
  expect(server.submitCostConfirm).not.toHaveBeenCalled()
  // The same form passes the second time because 853.4 now stands on both sides.
  expect(form.costs).toEqual(now)
  expect(await send(form, '2007')).toBe(true)
  expect(chooseApprovers.mock.calls[0]![0]).toMatchObject({ userId: '2001' })
  expect(server.submitCostConfirm).toHaveBeenCalledWith(
    expect.objectContaining({ totalAmount: '853.40', userId: '2007' }),
  )
})
