import type { Id } from '@/api/records/common'
import type { Asked } from '@/utils/asked'

interface Refund {
  checkRefundFee?: Id
  /** What it is made up of is an answer of its own. */
  sums?: Asked<{ checkRefundFeeT?: Id }>
}

/** Travellers read a refund without its sums. Whoever decides about it needs the fee, which the order doesn't always name. */
export async function withRefundFee<Order extends Refund>(reading: Promise<Order>): Promise<Order> {
  const order = await reading
  const sums = await order.sums?.known()
  return { ...order, checkRefundFee: order.checkRefundFee ?? sums?.checkRefundFeeT }
}
