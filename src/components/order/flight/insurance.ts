import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { InsuranceOrder } from '@/api/records/insurance'
import { orderType } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'

/** A ticket's insurance is an order of its own; giving the ticket back makes a further one. */

/** The last one of the kind counts. */
export async function readInsurance(id: Id, kind?: string): Promise<InsuranceOrder | undefined> {
  const wanted = kind === orderType.T ? orderType.T : orderType.O
  const orders = (await read.getInsureByOrderId({ origOrderId: id })) ?? []
  return orders.findLast((order) => order.orderType === wanted)
}

/** A refund is shown with its sign; of the amount itself only the size counts. */
export const insuranceFee = (order: InsuranceOrder | undefined): number =>
  Math.abs(Number(order?.totalAmount) || 0)

export const isRefund = (kind?: string): boolean => looseEqual(kind, orderType.T)
