/*
 * Runs `readToBook` against a replaced server, to see how today's ranks are merged into the
 * travellers of an application.
 */
import { expect, test, vi } from 'vitest'
import { readToBook } from './application-to-book'

/**
 * Mock factories run before the imports are evaluated, so what they use must be hoisted too.
 */
const server = vi.hoisted(() => ({ getTravelApply: vi.fn(), getApplyUsersByRank: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('./listed-applications', () => ({ isTripCancelled: async () => false }))

test('travellers book by the rank that they have today; who is not listed keeps the one of the application', async () => {
  const then = { rankId: 31, rankName: '其他员工' }
  const travelApplyUsers = [1, 2].map((userId) => ({ userId, ...then }))
  server.getTravelApply.mockResolvedValue({ code: 0, data: { id: 5, travelApplyUsers } })
  // User '1' matches the traveller 1 loosely. The record's own `userId` stays a number, while
  // `rankId` and `rankName` come from here; traveller 2 is missing and keeps 31.
  const ofRank = { id: 33, name: '公司领导', travelApplyUsers: [{ userId: '1', rankId: '33' }] }
  server.getApplyUsersByRank.mockResolvedValue({ code: 0, data: [ofRank] })
  const { travelApplyUsers: people } = await readToBook({ id: 5 }, 'hotel')
  expect(people).toEqual([
    { userId: 1, rankId: '33', rankName: '公司领导' },
    { userId: 2, ...then },
  ])
})
