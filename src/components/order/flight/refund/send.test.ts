import { expect, it, vi } from 'vitest'
import { modal } from '@/utils/ModalsManager'
import { sendingRefund } from './send'

vi.mock('@/api', () => ({
  default: { refundFlightOrder: async () => ({ code: 0, data: { returnCode: '0000' }, message: null }) },
}))

const alert = vi.spyOn(modal, 'showAlert').mockResolvedValue(undefined as never)

const ticket = {
  order: { id: 1 },
  reasons: [],
  time: () => '',
  openedAt: () => '',
  whenOnTime: async () => {},
  isApproved: async () => false,
}

it.each([
  ['is on its way to the airline', '1', 'airline', 0],
  ['whose reason is left to the hotline is not given back', '9999999', undefined, 1],
  ['whose reason is left to the hotline by a number is not, either', 9_999_999, undefined, 1],
])('a ticket %s', async (_, value, road, told) => {
  alert.mockClear()
  const given = { isVoluntary: true, reason: { name: '原因', value: value as string }, remark: '证件遗失' }
  const sent = await sendingRefund()(given, ticket, async () => true)
  expect(sent).toMatchObject({ result: road })
  expect(alert).toHaveBeenCalledTimes(told)
})
