/*
 * Checks how an objection or a confirmation is sent, and what happens to the popup, the loading
 * indicator and the order page around it. The platform's answers are mocks, while dialogs and
 * events are the real modules, so the results are read from dialogState and from a listener.
 * Before each test the order is free of bills and sending succeeds; a test changes just the
 * answers it is about.
 */
import { beforeEach, expect, it, vi } from 'vitest'

const server = vi.hoisted(() => ({
  countCompanyBillItemByOrderNum: vi.fn(),
  countPersonalByOrderNum: vi.fn(),
  updateConsumeModelOrder: vi.fn(),
  queryOrderDetails: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))
// Gives the device a fixed model, which ends up in operateIp, so the whole record sent can be
// compared.
vi.mock('@/platform/device', () => ({ getSystemInfo: () => ({ model: 'Phone 1' }) }))

import { Refused } from '@/api/refusal'
import { dialogState } from '@/platform/dialogs'
import { on } from '@/platform/events'
import { handleSubmitOpinion, updateOpinion } from './consumption-opinion'

const order = { id: '1', orderNum: 'H1', typeId: 1, orderType: 'O' }
const user = { userId: 'me', loginOrgId: 'c', userDisplayName: '甲' }
const heard = vi.fn()
// Registered once for the whole file, which is why its calls are cleared before each test. It
// hears the hotel's event alone, so the order's type 1 has to lead to that one.
on('refreshHotelDetails', heard)

beforeEach(() => {
  heard.mockClear()
  server.countCompanyBillItemByOrderNum.mockResolvedValue({ code: 200, data: 0 })
  // The reset also drops earlier calls and one-time answers, on which the checks of "not called"
  // and of the last call depend.
  server.updateConsumeModelOrder.mockReset().mockResolvedValue({ code: '200', message: '已提交' })
})

it('sends an objection, closes the popup and has the order page load again', async () => {
  const page = { inputReasonPopup: true }
  await handleSubmitOpinion(page, '未入住', order, user)
  // The model replaces the empty operateIp with which the opinion was put together.
  expect(server.updateConsumeModelOrder.mock.lastCall?.[0]).toEqual({
    id: '1',
    cid: 'c',
    consumeConfirmFlag: '2',
    consumeConfirmPerson: '甲',
    consumeConfirmReason: '未入住',
    orderNum: 'H1',
    travelTypeId: 1,
    operateIp: 'Phone 1',
    orderType: 'O',
  })
  expect([page.inputReasonPopup, heard.mock.calls.length, dialogState.toast?.title]).toEqual([
    false,
    1,
    '已提交',
  ])
})

it('lets no second tap through while it asks', async () => {
  // Not awaited yet: the indicator has to be there as soon as the call returns its promise, before
  // the first answer.
  const sent = handleSubmitOpinion({ inputReasonPopup: true }, '未入住', order, user)
  expect(dialogState.loading?.mask).toBe(true)
  await sent
  expect(dialogState.loading).toBeUndefined()
})

it('keeps the popup open, and no indicator, when sending fails', async () => {
  const page = { inputReasonPopup: true }
  // Status 0 differs from the "2" that was sent, so the order doesn't show the objection and the
  // failure stands.
  server.queryOrderDetails.mockResolvedValue({ code: 0, data: { id: '1', comfirmStatus: 0 } })
  // A refusal without a message gets a general reason, so the person is told something in either
  // case.
  for (const [message, reason] of [
    ['稍后再试', '稍后再试'],
    [null, '操作失败'],
  ]) {
    server.updateConsumeModelOrder.mockResolvedValueOnce({ code: '500', message })
    await expect(handleSubmitOpinion(page, '未入住', order, user)).rejects.toEqual(new Refused(reason!))
  }
  // An error of the connection reaches the caller unchanged. Closing the popup and the event come
  // after the sending, so neither has happened.
  server.updateConsumeModelOrder.mockRejectedValueOnce(new Error('offline'))
  await expect(handleSubmitOpinion(page, '未入住', order, user)).rejects.toThrow('offline')
  expect([page.inputReasonPopup, heard.mock.calls.length, dialogState.loading]).toEqual([true, 0, undefined])
})

// In both rows the order already carries status 2, the flag that was sent, so the objection counts
// as made. No message came with it, hence the general text of success.
it.each([
  ['lost', () => Promise.reject(undefined)],
  ['the refusal of a copy', () => Promise.resolve({ code: '500', message: '该订单已确认' })],
])('knows by the order itself that it has arrived: the answer is %s', async (_, answer) => {
  server.updateConsumeModelOrder.mockImplementationOnce(answer)
  server.queryOrderDetails.mockResolvedValue({ code: 0, data: { id: '1', comfirmStatus: 2 } })
  await handleSubmitOpinion({ inputReasonPopup: true }, '未入住', order, user)
  expect([heard.mock.calls.length, dialogState.toast?.title]).toEqual([1, '操作成功'])
})

// Were the refusal read as a count of no bills, the objection would go out for an order that may
// be in the books.
it('takes a refused question for no answer, not for an order that is free', async () => {
  const refused = { code: 500, message: '账务维护中' }
  server.countCompanyBillItemByOrderNum.mockResolvedValue(refused)
  await expect(handleSubmitOpinion({ inputReasonPopup: true }, '未入住', order, user)).rejects.toEqual(
    new Refused('账务维护中'),
  )
  expect(server.updateConsumeModelOrder).not.toHaveBeenCalled()
})

it('leaves orders alone that are in the books or being paid personally', async () => {
  const page = { inputReasonPopup: true }
  server.countCompanyBillItemByOrderNum.mockResolvedValue({ code: 200, data: 2 })
  await handleSubmitOpinion(page, '未入住', order, user)
  expect(dialogState.toast?.title).toBe('该订单已建账，请联系客服处理')

  // The count comes as text here, and "1" still counts as more than 0.
  server.countPersonalByOrderNum.mockResolvedValue({ code: 200, data: '1' })
  const confirmation = {
    consumeConfirmFlag: '1',
    consumeConfirmReason: '',
    operateIp: '',
    travelTypeId: 1,
  } as const
  // Called directly, because handleSubmitOpinion sends flag "2", and personal payments are asked
  // about for flag "1" alone.
  await updateOpinion(page, { ...order, ...confirmation, cid: 'c' })
  expect(dialogState.toast?.title).toContain('公转私业务中尚未处理')
  // Covers both attempts: each ends with a toast and without an error.
  expect(server.updateConsumeModelOrder).not.toHaveBeenCalled()
})
