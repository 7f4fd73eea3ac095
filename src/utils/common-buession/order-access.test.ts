/*
 * Checks who sees the buttons of an order, and that a confirmed order blocks changes to its
 * application. The first is a plain comparison of ids; the second asks the mocked platform and
 * shows a toast when it refuses.
 */
import { expect, it, vi } from 'vitest'

const server = vi.hoisted(() => ({ getConfirmOrderByApplyId: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { dialogState } from '@/platform/dialogs'
import { getConfirmOrderByApplyId, isShowOptOrderBtn } from './order-access'

// The user is "me". In the third row the booker is unknown, which opens the order to everybody.
it.each([
  ['me', 'other', true],
  ['other', 'me', true],
  ['other', '', true],
  ['other', 'third', false],
])('an order of traveller %s, booked by %s, can be acted on: %s', (traveller, booker, expected) => {
  expect(isShowOptOrderBtn({ userId: 'me', loginOrgId: 'c' }, traveller, booker)).toBe(expected)
})

it('keeps an application with confirmed orders from being changed', async () => {
  const application = { cid: 'c', applyId: '7' }
  // The platform answers in text: "0" leaves the application open to change, "1" blocks it.
  server.getConfirmOrderByApplyId.mockResolvedValueOnce({ code: '200', data: '0' })
  expect(await getConfirmOrderByApplyId(application)).toBe(true)
  server.getConfirmOrderByApplyId.mockResolvedValueOnce({ code: '200', data: '1' })
  expect(await getConfirmOrderByApplyId(application)).toBe(false)
  expect(dialogState.toast?.title).toBe('申请单下存在已确认的订单，无法进行变更')
})
