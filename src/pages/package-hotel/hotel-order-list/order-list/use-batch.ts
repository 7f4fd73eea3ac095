import { computed, ref } from 'vue'
import type { HotelOrder } from '@/api/records/hotel-order'
import {
  findTerms,
  isForBatch,
  isRefused,
  objectionToBatch,
  openBatchRefund,
} from '@/components/order/hotel/refund'
import { hotelAndGuests } from '@/components/order/hotel/stay'
import type { PagedRows } from '@/components/page/paged-list/use-paged-list'
import { getLan } from '@/locales'
import { isShowOptOrderBtn } from '@/utils/common-buession'
import { refuse } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'

/** Several stays of the list that go back at once. */
export function useBatch(list: PagedRows<HotelOrder>, userId: HotelOrder['id']) {
  const isOn = ref(false)
  const ticked = ref(new Set<HotelOrder['id']>())

  const isOffered = (order: HotelOrder): boolean =>
    isForBatch(order) && isShowOptOrderBtn({ userId }, order.replaceUserId, order.userId)
  const shown = computed((): PagedRows<HotelOrder> =>
    isOn.value ? { ...list, rows: list.rows.filter(isOffered) } : list,
  )
  /** What has changed since it was ticked may have left the list. */
  const chosen = computed(() => shown.value.rows.filter(({ id }) => ticked.value.has(id)))

  function toggle(): void {
    isOn.value = !isOn.value
    ticked.value.clear()
  }

  function tick(order: HotelOrder): void {
    const objection = objectionToBatch(order)
    if (objection) refuse(objection)
    else if (!ticked.value.delete(order.id)) ticked.value.add(order.id)
  }

  /** One that can't go back keeps the others, until it is taken out. */
  async function giveBack(): Promise<void> {
    const orders = chosen.value
    const button = getLan('iKnow')
    if (!orders.length)
      return void refuse({ text: getLan('hotel_order_button.selectBatchRefundOrder'), button })
    const terms = await withLoading(Promise.all(orders.map(findTerms)))
    const at = terms.findLastIndex(isRefused)
    if (at < 0) return openBatchRefund(orders)
    const { text } = terms[at] as { text: string }
    refuse({ text: `${hotelAndGuests(orders[at]!)}：${text}`, button })
  }

  return { isOn, shown, chosen, toggle, tick, giveBack }
}
