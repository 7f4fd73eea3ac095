import { read } from '@/api/read'
import type { FollowedUser } from '@/api/records/trip'
import { loginContext } from '@/session'

/** Whose trips the user may see besides the own ones. */
export async function findFollowed(): Promise<FollowedUser[]> {
  const { userId, loginOrgId: cid } = loginContext()
  return (await read.getLeaderTripSummary({ userId, cid })) ?? []
}
