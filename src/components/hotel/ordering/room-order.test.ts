/*
 * Checks for whom an order is recorded: userId remains that of whoever is logged in, while the
 * replace fields follow the checkiner only if isHotelBook is set.
 */
import { expect, it, vi } from 'vitest'
import type { HotelQuery } from '@/api/records/hotel'
import { roomToRecord } from './room-order'

// Replaces the login alone and keeps the rest of the session module real.
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ userId: 'me', rankId: 'mine' }),
}))

/**
 * Present in both cases, so the first one proves that a checkiner without the flag is ignored.
 */
const checkiner = { userId: 'colleague', rankId: 'theirs' }

it.each<[string, Partial<HotelQuery>, string, string]>([
  ['whoever books', { checkiner }, 'me', 'mine'],
  ['a colleague', { checkiner, isHotelBook: true }, 'colleague', 'theirs'],
])('an order is recorded as that of %s', (_, search, replaceUserId, replaceRankId) => {
  const entry = {
    hotelRoom: {
      room: { products: [] },
      product: { productId: 1, avgPrice: 300, dailyPrices: [{ price: 300 }] },
    },
    hotelDetail: { hotelId: 'h', hotelName: '江畔酒店' },
    filterParams: { checkinDate: '2027-01-05', checkoutDate: '2027-01-06', ...search },
  }
  const { orderCreate } = roomToRecord(
    { entry, travelApplyUsers: [] },
    { comPayAmount: 0, personPayAmount: 300 },
  )
  expect(orderCreate).toMatchObject({ userId: 'me', replaceUserId, replaceRankId })
})
