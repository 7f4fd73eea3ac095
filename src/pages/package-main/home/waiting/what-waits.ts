import { read } from '@/api/read'
import type { WaitingBill } from '@/api/records/approval'
import type { Page } from '@/api/records/common'
import type { TripToReimburse } from '@/api/records/home'
import type { PrivateOrder } from '@/api/records/order'
import { loginContext } from '@/session'
import { readWaitingBills } from '@/utils/flow/waiting-bills'
import type { Asked } from '@/utils/asked'
import { privateOrders } from '@/utils/company-settings/orders'
import { tripReimbursement } from '@/utils/company-settings/reimbursement'
import type { Home } from '../home'

/** What somebody still has to decide, to pay and to hand in. The tiles count it, and a card tells of it. */
export interface WhatWaits {
  bills: Asked<WaitingBill[]>
  /** Of the company's orders: what the person is to pay. */
  privateOrders: Asked<PrivateOrder[]>
  /** `total` counts those, too, that the platform hasn't listed. */
  trips: Asked<Required<Page<TripToReimburse>>>
}

export function askWhatWaits({ keepFresh, info }: Home): WhatWaits {
  const own = () => {
    const { userId, loginOrgId: cid } = loginContext()
    return { userId, cid }
  }
  return {
    bills: keepFresh(async () => (await readWaitingBills()).toReversed(), 'refreshHomeTravelApprovalCount'),
    privateOrders: keepFresh(async () => {
      if (!(await info.known()).setting(privateOrders)) return []
      const query = { ...own(), pageNum: 1, pageSize: 9999, searchType: 1 }
      return (await read.converPrivateOrderlist(query))?.rows ?? []
    }),
    trips: keepFresh(async () => {
      const isWanted = (await info.known()).setting(tripReimbursement)
      const { rows = [], total = rows.length } = (isWanted && (await read.travelReimbursement(own()))) || {}
      return { rows, total: Number(total) }
    }),
  }
}
