import httpService from '@/api'
import type { FollowedUser } from '@/api/records/trip'
import { codeIs } from '@/api/result'
import { loginContext } from '@/session'

/** Whose trips the user may see besides the own ones. */
export async function findFollowed(): Promise<FollowedUser[]> {
  const { userId, loginOrgId: cid } = loginContext()
  const answer = await httpService.getLeaderTripSummary({ userId, cid })
  if (!codeIs(answer, 200)) throw answer
  return answer.data ?? []
}
