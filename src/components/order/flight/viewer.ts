import { loginContext } from '@/session'
import { getOpenReturnOrder, isLeader } from '@/utils/common-buession'
import { isTrueInAnyCase, readSettings } from '@/utils/settings'
import type { OrderViewer } from './actions'

/** Who looks at a list of flight orders, and what the company lets such a person do. An order shows without it, too. */
export async function readViewer(): Promise<OrderViewer> {
  const user = loginContext()
  const [approved, isOpen, leads] = await Promise.allSettled([
    readSettings({ areRefundsApproved: ['FLIGHT_REFUND_APPROVAL_CONTROL', isTrueInAnyCase] }),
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
