import { sysConfigTravel } from '@env/index'
import type { ChosenRoom } from '@/api/records/hotel-booking'
import type { Step } from '@/components/form/checks'
import type { Address } from '@/platform/routes'
import { pricesUpTo, type PriceRange } from './list/prices'
import { isNotWanted, isOnlyLooking, lacksApplication } from './rooms/room-steps'

/** What differs between the company's hotels and others: the pages are the same. */
export interface HotelKind {
  /** The company pays. */
  isForWork: boolean
  /** What a night may cost follows from the travellers' ranks. */
  hasStandards: boolean
  /** "1": a list begins with the hotels with which there are agreements. */
  channels: readonly string[]
  /** Those that can be filtered by with one tap. */
  prices: readonly PriceRange[]
  /** A hotel's rooms, and the form in which one is ordered. */
  room: Address
  order: Address
  /** What a chosen room must pass on its way to the order form. */
  steps: readonly Step<ChosenRoom>[]
}

export const companyHotels: HotelKind = {
  isForWork: true,
  hasStandards: true,
  channels: sysConfigTravel.hotelChannels,
  prices: pricesUpTo,
  room: '/src/pages/package-hotel/hotel-room/hotel-room',
  order: '/src/pages/package-hotel/hotel-order/hotel-order',
  steps: [isOnlyLooking, lacksApplication, isNotWanted],
}
