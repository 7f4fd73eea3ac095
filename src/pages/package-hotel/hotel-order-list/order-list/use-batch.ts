/*
 * Lets a user tick several hotel orders of a list and open one refund for them together. Switching
 * the mode on narrows the list to orders that qualify, and ticks are kept as ids, apart from the
 * rows. Before the refund opens, each chosen order is read afresh and judged, and a single
 * objection holds all of them back.
 */
import { computed, ref } from 'vue'
import type { HotelOrder } from '@/api/records/hotel-order'
import { existing } from '@/api/refusal'
import { findHotelOrder } from '@/components/order/hotel/read'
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
import { refuse, type Objection } from '@/utils/gates/gate'
import { withLoading } from '@/utils/ModalsManager'

/** The list doesn't tell all that speaks against it. */
async function judge({ id }: HotelOrder): Promise<{ order: HotelOrder; objection?: Objection }> {
  const order = existing(await findHotelOrder(id))
  const objection = objectionToBatch(order)
  // Terms are only asked for where the order itself raises no objection, which spares a request.
  if (objection) return { order, objection }
  const terms = await findTerms(order)
  return { order, objection: isRefused(terms) ? terms : undefined }
}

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
    // Ticks are dropped on leaving the mode as well as on entering it, so none survives unseen.
    ticked.value.clear()
  }

  function tick(order: HotelOrder): void {
    // `delete` tells whether the id was there: a second tap takes the tick away, a first one adds
    // it.
    const objection = objectionToBatch(order)
    if (objection) refuse(objection)
    else if (!ticked.value.delete(order.id)) ticked.value.add(order.id)
  }

  /** One that can't go back keeps the others, until it is taken out. */
  async function giveBack(): Promise<void> {
    const rows = chosen.value
    const button = getLan('iKnow')
    if (!rows.length)
      return void refuse({ text: getLan('hotel_order_button.selectBatchRefundOrder'), button })
    // If one of these reads fails, `Promise.all` rejects and no refund is opened for the others
    // either.
    const found = await withLoading(Promise.all(rows.map(judge)))
    const refused = found.findLast(({ objection }) => objection)
    // The orders just read are passed on, not the list's rows, which may be older and tell less.
    if (!refused) return openBatchRefund(found.map(({ order }) => order))
    refuse({ text: `${hotelAndGuests(refused.order)}：${refused.objection!.text}`, button })
  }

  return { isOn, shown, chosen, toggle, tick, giveBack }
}
