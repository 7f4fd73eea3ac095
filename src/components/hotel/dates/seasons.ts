import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotSeason } from '@/api/records/hotel'
import { loginContext } from '@/session'
import { nightsOf, type Stay } from './stay'

/** A city, or a part of it. */
export interface Destination {
  cityId: Id
  districtId?: Id
}

/** When hotels of a city are dear, and more may be spent on them. */
export async function readSeasons({ cityId, districtId }: Destination): Promise<HotSeason[]> {
  const query = { cid: loginContext().loginOrgId, cityId, districtId: districtId ?? '' }
  return (await read.getCityHotSeasonDate(query)) ?? []
}

/** Where a stay lies: what is partly within a season has no standard of its own. */
export function seasonOf(stay: Stay, seasons: readonly HotSeason[]): 'hot' | 'usual' | 'both' {
  const { checkinDate: from, checkoutDate: to } = stay
  // Of a single night, only its evening counts.
  const lastDay = nightsOf(stay) === 1 ? from : to
  const days = seasons.map(
    ({ startTime, endTime }) => [startTime.slice(0, 10), endTime.slice(0, 10)] as const,
  )
  if (days.some(([start, end]) => start <= from && lastDay <= end)) return 'hot'
  return days.some(([start, end]) => from <= end && start <= lastDay) ? 'both' : 'usual'
}
