/*
 * Checks when `waitsForApproval` says that an order waits, with the platform's answers and the
 * session mocked. A row combines a flow with a cause.
 */
import { expect, it, vi } from 'vitest'
import { globalData } from '@/global-data'
import { waitsForApproval } from './approval-tip'

vi.mock('@/api', () => ({ default: { getFirstNodeInfo: async () => ({ code: 0, data: [] }) } }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

const above = { userId: '1', userCnName: '李岚', isOver: 1 }
/**
 * The city needs no approval here, so only `reason` or `isAlways` from a row can make the order
 * wait.
 */
const order = { billType: '10003', isDifferentCity: 0, isCostShare: 1, people: [above], cid: '1001' }
const facts = { ...order, costCenters: [{ costCenterId: 'a', costCenterDxmc: '研发' }] }

it.each<[string, 'travel' | 'qarn', object, boolean]>([
  ['nobody approves it in the platform’s own flow', 'travel', { reason: '售罄' }, false],
  ['the workflow engine has it approved', 'qarn', { reason: '售罄' }, true],
  ['the engine has all orders approved', 'qarn', { isAlways: true }, true],
  ['nothing has to be approved', 'qarn', {}, false],
])('whether an order waits, where %s', async (_, flow, cause, expected) => {
  // `globalData` is shared by all rows, so each sets its flow before asking.
  globalData.startFlowSource = flow
  expect(await waitsForApproval({ ...facts, ...cause } as never)).toBe(expected)
})
