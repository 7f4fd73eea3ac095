/*
 * Checks that a joint trip is told the seats of its lowest rank, with the requests and the login
 * replaced by fixed answers.
 */
import { expect, it, vi } from 'vitest'
import type { TrainSearch } from '@/api/records/train-booking'
import { readNotice } from './business'

/**
 * The travellers below carry no serialNumber, so it has to come from here: user 1 gets 3, user 2
 * gets 2. The larger one is the lower rank, hence 31 and its 二等座. The ids are text here and
 * numbers there, which the loose comparison bridges.
 */
const groups = [
  { id: '32', name: '部门经理', serialNumber: 2, travelApplyUsers: [{ userId: '2' }] },
  { id: '31', name: '其他员工', serialNumber: 3, travelApplyUsers: [{ userId: '1' }] },
]
vi.mock('@/api/read', () => ({
  read: {
    getApplyUsersByRank: async () => groups,
    getSeatListByRank: async ({ id }: { id: string }) => [{ seatName: id === '31' ? '二等座' : '一等座' }],
  },
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1', rankId: '31' }),
}))

it('who returns together reads the standard of the lowest rank, though nobody was chosen by rank', async () => {
  const passengers = [
    { userId: 1, userCnName: '李岚', rankId: '31' },
    { userId: 2, userCnName: '王建业', rankId: '32' },
  ]
  const search = { isBookOther: true, passengers, applyOrder: { id: '8001' } } as unknown as TrainSearch
  expect(await readNotice(search)).toContain('二等座')
})
