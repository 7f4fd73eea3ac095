/*
 * Runs `useDecision` with stubbed callbacks through lost answers and refusals, then checks which
 * cost centres `payloadOf` sends. What the user is told depends on `isMine` and the session after
 * `refresh`, or on `isTaken` when the platform complains.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { dialogState, hideToast } from '@/platform/dialogs'
import { endSession, storeLoginContext } from '@/session'
import { payloadOf, useDecision } from './use-approval'

/**
 * Failures are plain objects: an `Error` would be thrown again by `agree()` after the toast.
 */
const lost = { status: 0 }
const over = { status: 401 }

test.each([
  ['the bill still waits', lost, { waits: true, isOut: false }, '网络出了问题，请稍后再试'],
  ['it has been decided all the same', lost, { waits: false, isOut: false }, '该单据已处理'],
  ['nobody is logged in any more', over, { waits: false, isOut: true }, '登录信息已失效, 请重新登录!'],
])('a decision without an answer: %s', async (_, failure, { waits, isOut }, told) => {
  storeLoginContext({ LoginContext: { userId: '2002', loginOrgId: '1001' } })
  const isMine = ref(true)
  const arrived = vi.fn()
  const approval = useDecision({
    isMine: () => isMine.value,
    findObjection: async () => undefined,
    send: () => Promise.reject(failure),
    isTaken: async () => false,
    arrived,
    // Stands for what reading anew reveals. `isMine` must change here, because the failure is told
    // only afterwards; without a session, a bill that is no longer ours doesn't count as decided.
    async refresh() {
      isMine.value = waits
      if (isOut) endSession()
    },
  })
  await approval.agree()
  expect(dialogState.toast?.title).toBe(told)
  expect(arrived).toHaveBeenCalledTimes(told === '该单据已处理' ? 1 : 0)
  hideToast()
})

test.each([
  ['a copy of a decision that counts', true, '该单据已处理', undefined],
  ['a decision', false, undefined, '请勿重复提交'],
])('the platform refuses %s', async (_, isTaken, toast, alert) => {
  const arrived = vi.fn()
  const approval = useDecision({
    isMine: () => true,
    findObjection: async () => undefined,
    send: async () => ({ complaint: '请勿重复提交' }),
    isTaken: async () => isTaken,
    arrived,
    refresh: async () => {},
  })
  await approval.agree()
  // `pop` also takes the alert off the shared list, so that it can't leak into another case.
  expect([dialogState.toast?.title, dialogState.modals.pop()?.options.content]).toEqual([toast, alert])
  expect(arrived).toHaveBeenCalledTimes(isTaken ? 1 : 0)
  hideToast()
})

// Loose comparison keeps '32' for 32 and drops 31. Empty `billCostCenters` give way to the
// details, and with no rows at all one is built from the link's cost centre and the bill's id.
test.each<[where: string, record: object, asked: object[]]>([
  [
    'several pay',
    { billCostCenters: [{ costCenterId: 31 }, { costCenterId: '32' }] },
    [{ costCenterId: '32' }],
  ],
  [
    'only its details say who pays',
    { billCostCenters: [], travelApplyDetail: [{ costCenterId: 32 }] },
    [{ costCenterId: 32 }],
  ],
  ['nothing says who pays', { billCostCenters: [] }, [{ costCenterId: 32, billId: 'R2' }]],
])('who follows is asked for the own cost centre, where %s', (_, record, asked) => {
  const { billData } = payloadOf({ link: { costCenterId: 32 }, record: { id: 'R2', ...record } })
  expect(billData.billCostCenters).toEqual(asked)
})
