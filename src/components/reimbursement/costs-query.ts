import type { CostsQuery, PushChoice } from '@/api/records/push'
import { loginContext } from '@/session'

/** As many as were chosen, or some would be left out without a word. */
const LEAST = 10

/** Asks for chosen trips with what they have cost, by its kinds, or for the pictures of it. Business trips need no type. */
export function costsQuery(
  applyList: PushChoice[],
  orderTypeIdList: readonly number[],
  applyType?: number,
): CostsQuery {
  const { userId, loginOrgId: cid } = loginContext()
  return {
    userId,
    cid,
    pageIndex: 0,
    pageSize: Math.max(LEAST, applyList.length),
    loadOrderList: true,
    orderTypeIdList,
    applyList,
    ...(applyType && { applyType }),
  }
}
