/*
 * Runs isTripClosed against mocked answers of its two sources: the server's verdict on the orders,
 * and who hands the trip over. A row lists the second first, and undefined there means that the
 * question fails.
 */
import { expect, test, vi } from 'vitest'
import { isReimbursedByItself } from '@/utils/common-buession'
import { isTripClosed } from './closed-trip'

const server = vi.hoisted(() => ({ checkApplyOrderIsConfirmed: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@/utils/common-buession', () => ({ isReimbursedByItself: vi.fn() }))

test.each([
  ['confirmed, and goes into reimbursement by itself', true, 1, true],
  ['confirmed, and handed over by hand', false, 1, false],
  ['not confirmed, whoever hands it over', undefined, 0, false],
  ['confirmed, while nobody can say who hands it over', undefined, 1, 'unknown'],
])('a trip is %s', async (_, isByItself, result, isClosed) => {
  // `??` lets true and false through and rejects for undefined. In the last row isTripClosed
  // swallows the first rejection, finds the orders confirmed and asks again, so 'unknown' comes
  // out.
  vi.mocked(isReimbursedByItself).mockImplementation(async () => isByItself ?? Promise.reject('unknown'))
  server.checkApplyOrderIsConfirmed.mockResolvedValue({ code: 0, data: { code: 200, result } })
  expect(await isTripClosed({ applyId: 7 }).catch((reason) => reason)).toBe(isClosed)
})
