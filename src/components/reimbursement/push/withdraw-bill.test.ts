/*
 * Runs `withdrawBill` against a mocked API whose withdrawal succeeds unless a test queues another
 * reply, while the confirmation dialog is spied to agree. The cases differ in whether a `question`
 * is given and in what `billed` reports.
 */
import { expect, test, vi } from 'vitest'
import { storeLoginContext } from '@/session'
import { modal } from '@/utils/ModalsManager'
import { withdrawBill } from './withdraw-bill'

/**
 * Hoisted with the mock below, whose factory runs before this module's own constants would be set.
 */
const withdrawPushedOrder = vi.hoisted(() => vi.fn(async () => ({ code: 0, data: 1, message: '' })))
vi.mock('@/api', () => ({ default: { withdrawPushedOrder } }))

test('entered costs come back by their trip where handing them over has failed, and there is no bill', async () => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: true, cancel: false })
  const question = { title: '撤回补录', content: '' }
  expect(await withdrawBill([{ applyId: '7' }], { question, billed: async () => [] })).toBe(true)
  expect(withdrawPushedOrder).toHaveBeenCalledWith(expect.objectContaining({ applyId: '7', ywid: '' }))
  // Without a `question` the same row, lacking a `ywId`, is refused after the person agrees and
  // before anything is sent.
  await expect(withdrawBill([{ applyId: '7' }], { billed: async () => [] })).rejects.toMatchObject({
    reason: '找不到ywid',
  })
})

test('costs that were handed over meanwhile are not told as taken back when the platform refuses', async () => {
  storeLoginContext({ LoginContext: { userId: '2001', loginOrgId: '1001' } })
  vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: true, cancel: false })
  withdrawPushedOrder.mockResolvedValueOnce({ code: 500, data: 0, message: '单据不存在' })
  const question = { title: '撤回补录', content: '' }
  // The request had no bill number, so rows are compared by `applyId`: trip 7 is still listed, and
  // the refusal stands.
  const billed = async () => [{ applyId: '7', ywId: 'BX1' }]
  await expect(withdrawBill([{ applyId: '7' }], { question, billed })).rejects.toMatchObject({
    reason: '单据不存在',
  })
})
