/*
 * Checks what follows from an earlier stay: the days proposed for the next one, the wording of the
 * nights given back, and the guest handed to the room page. The server and the login are replaced
 * and the clock stands at 6 March 2024, so the days can be reckoned by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HotelRoomEntry } from '@/api/records/hotel-booking'
import { setClock } from '@/platform/clock'
import { pageNav } from '@/platform/navigation'
import { bookAgain, nextDays } from './rebook'
import { refundedNights } from './shown'
import type { HotelOrder } from './stay'

const server = vi.hoisted(() => ({
  // Refuses the person's record for everyone, so a guest can be found only through the travel
  // application.
  getInfoByUserIdAndCid: async () => ({ code: 1, data: null, message: '用户不存在' }),
  getTravelApplyById: vi.fn(),
  getNewHotelTerm: async () => ({ code: 0, data: [] }),
}))
vi.mock('@/api', () => ({ default: server }))
// Only the login is replaced; the rest of the session module stays real for the code that imports
// it.
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ loginOrgId: '1001', userId: '1' }),
}))

beforeEach(() => setClock(new Date('2024-03-06T17:59+08:00')))
afterEach(() => setClock())

const stay = (startDate: string, endDate: string, orderStatus = 5): HotelOrder => ({
  id: 1,
  orderStatus,
  startDate,
  endDate,
})

// Status 5 leads to one night from the later of today and the departure: 9 March gives 9 to 10.
// Status 14 is a cancelled stay, of which the remaining days are kept. One that was to begin today
// is neither ahead nor under way, so it gets a single night, 6 to 7, and not its old departure.
test.each<[string, HotelOrder, string]>([
  ['that ended last week', stay('2024-02-27', '2024-02-28'), '2024-03-06 2024-03-07'],
  ['that ends in three days', stay('2024-03-05', '2024-03-09'), '2024-03-09 2024-03-10'],
  ['cancelled ahead', stay('2024-03-12', '2024-03-15', 14), '2024-03-12 2024-03-15'],
  ['cancelled on its first day', stay('2024-03-06', '2024-03-09', 14), '2024-03-06 2024-03-07'],
  ['cancelled under way', stay('2024-03-04', '2024-03-09', 14), '2024-03-06 2024-03-09'],
])('a stay %s is repeated on %3$s', (_, order, expected) => {
  expect(Object.values(nextDays(order)).join(' ')).toBe(expected)
})

// Neighbouring dates join into a range and a gap starts a new part: 1, 2 and 4 May make two parts
// and three nights. Without a partial refund the whole stay is named, and an order that isn't
// itself a refund gives an empty text.
test('a refund says which nights came back', () => {
  const order = { ...stay('2024-05-01', '2024-05-05'), orderType: 'T' as const }
  const nights = (refundDate: string) => refundedNights({ ...order, refundType: 'partRefund', refundDate })
  expect(nights('2024-05-01,2024-05-02,2024-05-04')).toBe('05月01日-05月02日、05月04日 共3晚')
  expect(nights('2024-05-02')).toBe('05月02日 共1晚')
  expect(refundedNights(order)).toBe('05月01日 - 05月05日')
  const refused = { ...order, orderType: 'O' as const, orderStatus: 5, refundDate: '2024-05-02' }
  expect(refundedNights({ ...refused, refundType: 'partRefund' })).toBe('')
})

test.each([
  ['from outside is looked up in the application', 2, 'applied'],
  ['of the house, whose record is refused, is not', 0, undefined],
])('a guest %s', async (_, personType, rankId) => {
  const travelApplyUsers = [{ userId: 2, userCnName: '王宁', personType, rankId: 'applied' }]
  // Somebody else stands first among those who shared the room.
  const orderData = JSON.stringify({ checkiners: [{ checkinerName: '李岚' }, { checkinerName: '王宁' }] })
  server.getTravelApplyById.mockResolvedValue({ code: 0, data: { id: 9, travelApplyUsers } })
  const open = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
  // `replaceUserId` must be set: without it `bookAgain` would first read the whole order, a call
  // the mocked server doesn't have.
  const order = { ...stay('2024-05-01', '2024-05-05'), replaceUserId: 2, applyId: 9, orderData }
  // Only shown, so neither the check of the supplier nor the booking rules run, and the order
  // keeps its own days.
  const again = bookAgain(order, true)
  // The promise has to be returned, or the test would end before the rejection is checked.
  if (!rankId) return expect(again).rejects.toBeDefined()
  await again
  const { hotelFilterParamToDetail } = open.mock.lastCall![0].params as HotelRoomEntry
  expect(hotelFilterParamToDetail.personList).toMatchObject([
    { userId: 2, userCnName: '王宁', personType, rankId },
  ])
})
