/*
 * Runs callCar with a mocked server and a mocked startBooking, and checks whether a booking starts
 * or a dialog gives the reason.
 */
import { afterEach, expect, test, vi } from 'vitest'

/**
 * Hoisted because mock factories run before the imports below are evaluated.
 */
const server = vi.hoisted(() => ({ getTravelApplyById: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
const startBooking = vi.hoisted(() => vi.fn())
vi.mock('@/utils/start-booking', () => ({ startBooking }))

import { dialogState } from '@/platform/dialogs'
import { callCar } from './call-car'

// Both are shared by the cases: a dialog left over would be read as the next one's first.
afterEach(() => {
  dialogState.modals = []
  startBooking.mockClear()
})

// `said` is the expected refusal; a row without it expects one booking.
test.each<[string, number | undefined, object | null, said?: string]>([
  ['a business trip', 7, { id: 7, applyType: 0 }],
  ['work at a site', 7, { id: 7, applyType: '3' }],
  ['a recuperation', 7, { id: 7, applyType: '4' }, '疗休养出行不可使用公司用车'],
  ['nothing that was applied for', undefined, null, '当前订单未关联申请单'],
])('a car to the ticket of %s', async (_, applyId, data, said) => {
  server.getTravelApplyById.mockResolvedValue({ code: 0, data })
  await callCar({ applyId })
  expect(startBooking).toHaveBeenCalledTimes(said ? 0 : 1)
  expect(dialogState.modals[0]?.options.content ?? '').toContain(said ?? '')
})
