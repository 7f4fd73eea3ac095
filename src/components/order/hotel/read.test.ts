/*
 * Checks that the room type and starting hour among an order's details replace its own fields, and
 * that empty details leave them alone.
 */
import { expect, test, vi } from 'vitest'

/**
 * Hoisted because `vi.mock` is moved above the imports, where an ordinary const wouldn't exist
 * yet.
 */
const server = vi.hoisted(() => ({ queryOrderDetails: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

import { findHotelOrder } from './read'

test.each([
  ['of a room by the hour', { hotelRoomType: '1', hourRoomStartTime: '13:00' }, '1', '13:00'],
  ['whose details say nothing of hours', {}, 0, undefined],
])('an order %s', async (_, orderCreateDetails, type, start) => {
  const order = { id: 1, hotelRoomType: 0, orderCreateDetails }
  server.queryOrderDetails.mockResolvedValue({ code: 0, data: order })
  const { hotelRoomType, hourRoomStartTime } = (await findHotelOrder(1))!
  expect([hotelRoomType, hourRoomStartTime]).toEqual([type, start])
})
