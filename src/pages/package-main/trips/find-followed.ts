import { read } from '@/api/read'
import type { FollowedUser } from '@/api/records/trip'
import { loginContext } from '@/session'

/** Whose trips the user may see besides the own ones. Their page opens with the first, so whoever travels stands in front. */
export async function findFollowed(): Promise<FollowedUser[]> {
  const { userId, loginOrgId: cid } = loginContext()
  const people = (await read.getLeaderTripSummary({ userId, cid })) ?? []
  const travels = ({ tripCount }: FollowedUser) => Number(tripCount > 0)
  return people.toSorted((one, other) => travels(other) - travels(one))
}
