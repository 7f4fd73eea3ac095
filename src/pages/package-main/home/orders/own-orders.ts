import type { OwnOrdersQuery } from '@/api/records/order'
import { loginContext } from '@/session'

/** All of the company's orders on which this person travels. */
export function ownOrders(): OwnOrdersQuery {
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  return { cid, userId, passengerMobile, pageNum: 0, pageSize: 1000, corpPayType: 0 }
}
