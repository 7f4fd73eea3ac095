import type { TripData } from '@/api/records/trip'
import { getLan } from '@/locales'

type Paid = Pick<TripData, 'corpPayType' | 'corpPersonType' | 'realFee' | 'totalAmount'>

/** The traveller pays for the trip, whether from the beginning or by a later choice. */
export const isPrivate = ({ corpPayType, corpPersonType = '' }: Paid): boolean =>
  corpPayType === getLan('scheduleModule.yinSiTag') &&
  getLan<string[]>('scheduleModule.publicToPrivateTyps', []).includes(corpPersonType)

export const paidFor = (trip: Paid) => (isPrivate(trip) ? trip.realFee : trip.totalAmount)
