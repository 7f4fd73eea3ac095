/*
 * Checks which applications `getApplyOrderList` leaves for an order, with the platform's answers
 * mocked. The first table asks for a hotel and has the mock return only the trips of the traveller
 * asked for, so the result shows how the lists are intersected. The second changes a flight and
 * varies only the traveller's rank.
 */
import { expect, test, vi } from 'vitest'

const getTravelApplyListForHomePage = vi.hoisted(() => vi.fn())
vi.mock('@/api', () => ({
  default: {
    getTravelApplyListForHomePage,
    getRankById: async ({ id }: { id?: string }) =>
      id ? { code: 0, data: { name: '其他员工' } } : { code: 1, data: null, message: 'id不能为空' },
  },
}))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

import type { Traveller } from '@/api/records/application'
import { billTypeTravel } from '@/utils/common'
import { getApplyOrderList } from './for-order'

const trip = (id: number, ...people: string[]) => ({
  id,
  applyType: 0,
  travelApplyUsers: people.map((userId) => ({ userId })),
})
const trips = [trip(7, '1'), trip(8, '1', '2', '3'), trip(9, '2')]

// Guests 1 and 2 get the lists 7, 8 and 8, 9, which share 8; guests 3 and 4 get 8 and nothing, so
// none is left. Without guests the list is that of the person logged in, 1.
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

test.each([
  ['of a low rank', '31', []],
  ['of a guest, who has none', undefined, [7]],
])('the ticket %s goes on with applications that ask for no flights: %s', async (_, rankId, ids) => {
  // With `openBookFlight` set the row answers for itself, so `getTravelApply` needs no mock.
  getTravelApplyListForHomePage.mockResolvedValue({ code: 0, data: [{ ...trip(7, '4'), openBookFlight: 0 }] })
  const passengers = { rankId, userId: '4' } as Traveller
  const question = { billTypeID: billTypeTravel.flightChange, isOpenBookFlight: true, passengers }
  expect((await getApplyOrderList(question)).map(({ id }) => id)).toEqual(ids)
})
