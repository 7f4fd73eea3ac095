import type { HotelKind } from '@/components/hotel/kind'
import { pricesFromTo } from '@/components/hotel/list/prices'
import { isNotWanted } from '@/components/hotel/rooms/room-steps'

/** Hotels for which people pay themselves: their ranks don't count. */
export const privateHotels: HotelKind = {
  isForWork: false,
  hasStandards: false,
  channels: [],
  prices: pricesFromTo,
  room: '/src/pages/package-private/package-personal-hotel/hotel-room/hotel-room',
  order: '/src/pages/package-private/package-personal-hotel/hotel-order/hotel-order',
  steps: [isNotWanted],
}
