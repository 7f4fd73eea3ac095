import { read } from '@/api/read'
import type { TravelApply, Traveller } from '@/api/records/application'
import { existing } from '@/api/refusal'
import type { Bookable } from './application-kinds'
import { isNullOrUndefined, isOn, looseEqual } from './commonUtil'
import { isTripCancelled } from './listed-applications'
import { retryOnce } from './retry-once'

/**
 * The application that somebody books against. Its row in a list needn't tell the cities, the type of bill, by which the
 * company's rule on cities goes, or who of the travellers is who.
 */
export async function readToBook(row: TravelApply, kind: Bookable): Promise<TravelApply> {
  const [record, members] = await Promise.all([
    retryOnce(() => read.getTravelApply({ id: row.id! })).then(existing),
    readMembers(row, kind),
  ])
  return {
    ...row,
    ...record,
    isCanceledTrip: Number(isOn(row.isCanceledTrip) || (await isGivenUp(record))),
    travelApplyUsers: joined(record, members, row.travelApplyUsers),
  }
}

/** The same for whoever has the record already. */
export async function completeToBook(record: TravelApply, kind: Bookable): Promise<TravelApply> {
  const [isCanceledTrip, members] = await Promise.all([isGivenUp(record), readMembers(record, kind)])
  return { ...record, isCanceledTrip: Number(isCanceledTrip), travelApplyUsers: joined(record, members) }
}

/** Given up on another phone, its trip still stands on the card or the order from which somebody books. */
const isGivenUp = (record: TravelApply): Promise<boolean> => retryOnce(() => isTripCancelled(record))

/** Only here the platform is bound to tell their ranks, phones and credit. */
async function readMembers({ id }: TravelApply, orderType: Bookable): Promise<Traveller[]> {
  // Their rank and credit have no part in it.
  if (orderType === 'recuperation') return []
  const question = { source: '', orderType, travelApplyId: id! }
  const ranks = (await retryOnce(() => read.getApplyUsersByRank(question))) ?? []
  return ranks.flatMap(({ name: rankName, travelApplyUsers = [] }) =>
    travelApplyUsers.map((one) => ({ rankName, ...one })),
  )
}

/** People book by the rank that they have today, and not by that of the day when they applied. */
export const rankOfToday = (now: Partial<Traveller> | undefined): Pick<Traveller, 'rankId' | 'rankName'> =>
  now && !isNullOrUndefined(now.rankId) ? { rankId: now.rankId, rankName: now.rankName } : {}

/** All that is known of each traveller; the record's word counts most, but for the rank. */
function joined(
  { travelApplyUsers = [] }: TravelApply,
  members: Traveller[],
  listed: Traveller[] = [],
): Traveller[] {
  const travellers = [travelApplyUsers, members, listed].find(({ length }) => length) ?? []
  const find = (all: Traveller[], { userId }: Traveller) => all.find((one) => looseEqual(one.userId, userId))
  return travellers.map((one) => {
    const member = find(members, one)
    return { ...member, ...find(listed, one), ...one, ...rankOfToday(member) }
  })
}
