import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightStandard } from '@/api/records/flight'
import type { FlightSearch } from '@/api/records/flight-booking'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { findRank } from '@/utils/login/login-context'

/** What the travellers may book, all of them together. */
export interface Standards {
  all: FlightStandard[]
  /** By which the company's rules go; undefined where a rank has none: then every seat is above the standard. */
  lowest?: FlightStandard
}

type Travellers = Pick<FlightSearch, 'isBookOther' | 'passengers'>

async function ranksOf({ isBookOther, passengers }: Travellers): Promise<string[]> {
  const ranks: (Id | undefined)[] = isBookOther ? passengers.map(({ rankId }) => rankId) : [await findRank()]
  return [...new Set(ranks.filter((rank) => !isNullOrUndefined(rank)).map(String))]
}

export async function readStandards(travellers: Travellers, isInter: boolean): Promise<Standards> {
  const ranks = await ranksOf(travellers)
  if (!ranks.length) return { all: [] }
  const data = await read.queryFlightmanagementByRankIds({
    rankId: ranks.join(','),
    cid: loginContext().loginOrgId,
  })
  const all = Array.isArray(data)
    ? data.filter(({ substandardType }) => codeIs(substandardType, isInter ? 1 : 0))
    : []
  // Most platforms list the strictest last.
  return { all, lowest: ranks.length > all.length ? undefined : all.at(-1) }
}
