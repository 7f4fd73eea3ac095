/*
 * Gathers the reasons stored with a set of orders and shows them together in one alert. Rides are
 * left out; for the others the order itself is read by its id, with flights going through a lookup
 * of their own. The texts are then merged into one message.
 */
import { read } from '@/api/read'
import type { OrderToConfirm } from '@/api/records/order-confirmation'
import { findFlightOrder } from '@/components/order/flight/record'
import { getLan, textsOf } from '@/locales'
import { orderTypeId } from '@/utils/common/codes'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'

const isOf = ({ typeId }: OrderToConfirm, kind: number) => looseEqual(typeId, kind)

/** Of a ride no platform tells it. */
export const hasReason = (order: OrderToConfirm): boolean => !isOf(order, orderTypeId.useCar)

async function readReason(order: OrderToConfirm): Promise<string | undefined> {
  const { id } = order
  const found = isOf(order, orderTypeId.flight) ? findFlightOrder(id) : read.queryOrderDetails({ id })
  return ((await found) as { comfirmReason?: string } | null | undefined)?.comfirmReason
}

/** What somebody has said is wrong with these orders. Lists don't have it, the orders do. */
export async function showObjection(orders: readonly OrderToConfirm[]): Promise<void> {
  const text = textsOf('order_confirm')
  // The orders are read side by side, and a single failing read rejects the whole batch.
  const reasons = await withLoading(Promise.all(orders.filter(hasReason).map(readReason)))
  // Orders without a reason drop out and equal reasons show once: "late", "late" and nothing give
  // the one line "late".
  const said = [...new Set(reasons.filter(Boolean))].join('\n')
  await modal.showAlert(text('objectReason'), said || getLan('noData'), {
    confirmText: text('buttons.btnClose'),
  })
}
