import { computed } from 'vue'
import type { Id } from '@/api/records/common'
import { loginContext } from '@/session'
import { getOpenReturnOrder, isLeader } from '@/utils/common-buession'
import { flightRefundsAreApproved } from '@/utils/company-settings/approval'
import { readSettings } from '@/utils/settings'
import { useBeside } from './use-beside'

/** Who looks at an order, and what the company lets such a person do with it. */
export interface OrderViewer {
  userId: Id
  /** The company has refunds approved: a refund can be looked at while that lasts. */
  areRefundsApproved?: boolean
  /** Approvers look, and so does whoever reads an archive. */
  isReader?: boolean
  /** Orders of past years lie in an archive. */
  archiveYear?: Id
  /** Return trips can be booked by whoever needs an application for them. */
  canReturn?: boolean
  /** Cars can be had to and from airports and stations. */
  callCar?: (order: { applyId?: Id }) => Promise<unknown>
  /** Where the order shows, when the refund has to know its way back. */
  from?: 'flightDetail' | 'hotelDetail' | 'schedule'
  /** The company has its travellers confirm what they consumed; this asks why one doesn't. */
  askWhy?: () => Promise<string | undefined>
}

/** An order shows without what the company says, too. */
export async function readViewer(): Promise<OrderViewer> {
  const user = loginContext()
  const [approved, isOpen, leads] = await Promise.allSettled([
    readSettings({ areRefundsApproved: flightRefundsAreApproved }),
    getOpenReturnOrder(),
    isLeader(user),
  ])
  const isYes = (answer: PromiseSettledResult<boolean>) => answer.status === 'fulfilled' && answer.value
  return {
    userId: user.userId,
    areRefundsApproved: approved.status === 'fulfilled' && approved.value.areRefundsApproved,
    canReturn: isYes(isOpen) && leads.status === 'fulfilled' && !leads.value,
  }
}

/** Of a list's page, which asks for its orders `beside`. */
export function useOrderViewer() {
  const { shown, beside } = useBeside(readViewer)
  return { viewer: computed((): OrderViewer => shown.value ?? { userId: loginContext().userId }), beside }
}
