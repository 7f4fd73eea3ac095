import type { Traveller } from '@/api/records/application'
import type { CostShare } from './apply-form'

/** Each cost centre bears what its travellers cost; the first one also what can't be divided. */
export function sharesOf(travellers: readonly Traveller[]): CostShare[] {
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
