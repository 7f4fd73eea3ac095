import type { Traveller } from '@/api/records/application'
import type { CostShare } from './apply-form'

/** Where costs aren't shared, each traveller's go to his or her own cost centre. */
export const costsOf = (travellers: readonly Traveller[], isShareCost: boolean): CostShare[] =>
  isShareCost
    ? sharesOf(travellers)
    : travellers.flatMap(({ userId, userCnName, costCenterId, costCenterName }) =>
        costCenterId
          ? [{ costCenterId, costCenterName, percentage: 100, userId: String(userId), userCnName }]
          : [],
      )

/** Each cost centre bears what its travellers cost; the first one also what can't be divided. */
function sharesOf(travellers: readonly Traveller[]): CostShare[] {
  const shares = new Map<string, CostShare & { count: number }>()
  for (const { userId, costCenterId, costCenterName } of travellers) {
    if (!costCenterId) continue
    const share = shares.get(String(costCenterId))
    if (share) Object.assign(share, { userId: `${share.userId},${userId}`, count: share.count + 1 })
    else
      shares.set(String(costCenterId), {
        costCenterId,
        costCenterName,
        percentage: 0,
        userId: String(userId),
        count: 1,
      })
  }
  const base = Math.floor(100 / travellers.length)
  return [...shares.values()].map(({ count, ...share }, at) => ({
    ...share,
    percentage: base * count + (at ? 0 : 100 - base * travellers.length),
  }))
}
