import { sysConfigTravel } from '@env/index'
import type { HotelRow } from '@/api/records/hotel'
import { getLan } from '@/locales'
import { refuse } from '@/utils/gates/gate'

/** Some editions don't sell the hotels of one supplier; who taps one is told so. */
export function isSoldHere({ source }: Pick<HotelRow, 'source'>): boolean {
  const isBarred = sysConfigTravel.elongBan && source === 'elong'
  if (isBarred) void refuse({ text: getLan('hotel_room_detail.notSupportBook'), button: getLan('iKnow') })
  return !isBarred
}
