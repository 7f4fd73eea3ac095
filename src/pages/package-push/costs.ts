import { read } from '@/api/read'
import type { PushApplication, PushChoice } from '@/api/records/push'
import { loginContext } from '@/session'
import { sumOf } from '@/utils/money'
import { retryOnce } from '@/utils/retry-once'

/** As many as were chosen, or some would be left out without a word. */
const LEAST = 10

/** The chosen trips with what they have cost, by its kinds. */
export async function readCosts(
  applyList: PushChoice[],
  orderTypeIdList: readonly number[],
  applyType?: number,
): Promise<PushApplication[]> {
  const { userId, loginOrgId: cid } = loginContext()
  const query = {
    pageSize: Math.max(LEAST, applyList.length),
    pageIndex: 0,
    loadOrderList: true,
    orderTypeIdList,
    applyList,
    cid,
    userId,
    ...(applyType && { applyType }),
  }
  return (await retryOnce(() => read.getNoPushApplyPage(query)))?.rows ?? []
}

export const totalOfTrips = (trips: readonly PushApplication[]): number =>
  sumOf(trips.map(({ totalAmount }) => totalAmount))
