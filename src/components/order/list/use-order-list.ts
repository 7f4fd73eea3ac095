import type { Page } from '@/api/records/common'
import { usePagedList, type PagedRows, type Part } from '@/components/page/paged-list/use-paged-list'
import { checkAccessValid } from '@/mixins/travelMixin'
import { on, type EventName } from '@/platform/events'
import { onLoad, onPullDownRefresh, onShow } from '@/platform/navigation'
import { refreshAfterDoubt } from '@/utils/sending-once'

interface Orders<Order> {
  fetch(part: Part): Promise<Page<Order> | null | undefined>
  /** Tells that an order has changed. */
  event?: EventName
  /** Whether somebody else is at work on it: an approver, an airline. */
  isPending?(order: Order): boolean
}

/** The orders of a list page, which shows them by `order-list`. They are read by themselves. */
export function useOrderList<Order>({
  fetch,
  event,
  isPending = () => false,
}: Orders<Order>): PagedRows<Order> {
  const list = usePagedList(fetch)
  onLoad(() => {
    if (!checkAccessValid()) return undefined
    if (event) on(event, () => list.refresh())
    return list.start()
  })
  onPullDownRefresh(() => list.refresh())
  refreshAfterDoubt(list.refresh)
  // Others go on while the person looks elsewhere: cards that wait for them may be out of date.
  onShow(() => {
    if (list.state === 'done' && list.rows.some(isPending)) void list.refresh()
  })
  return list
}
