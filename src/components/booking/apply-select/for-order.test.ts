import { expect, test, vi } from 'vitest'

const getTravelApplyListForHomePage = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({ default: { getTravelApplyListForHomePage } }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

import { billTypeTravel } from '@/utils/common'
import { getApplyOrderList } from './for-order'

const trip = (id: number, ...people: string[]) => ({
  id,
  applyType: 0,
  travelApplyUsers: people.map((userId) => ({ userId })),
})
const trips = [trip(7, '1'), trip(8, '1', '2', '3'), trip(9, '2')]

test.each([
  ['whoever books', [], [7, 8]],
  ['a colleague', ['2'], [8, 9]],
  ['both', ['1', '2'], [8]],
  ['two who have no trip in common', ['3', '4'], []],
])('a room is charged to applications on which all its guests travel: %s', async (_, guests, ids) => {
  getTravelApplyListForHomePage.mockImplementation(async ({ travelerId }) => ({
    code: 0,
    data: trips.filter(({ travelApplyUsers }) => travelApplyUsers.some((one) => one.userId === travelerId)),
  }))
  const passengers = guests.map((userId) => ({ userId, userCnName: '' }))
  const found = await getApplyOrderList({ billTypeID: billTypeTravel.hotel, passengers })
  expect(found.map(({ id }) => id)).toEqual(ids)
})
