import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightOrder, RefundPrices } from '@/api/records/flight-order'
import { existing } from '@/api/refusal'
import { orderType } from '@/utils/common'
import type { ApprovalLink } from '@/utils/flow/records'
import { toBill, type OrderBill } from '../bill'
import { withOpinion } from '../consumption'
import { archiveIn } from '../open-order'
import { findFlightOrder } from './record'

export type FlightBill = OrderBill<FlightOrder, RefundPrices>

export async function readFlightOrder(
  id: Id,
  link: ApprovalLink = {},
  /** The answer, where the question has left before. */
  found?: ReturnType<typeof findFlightOrder>,
): Promise<FlightBill> {
  const archiveYear = archiveIn(link)
  const order = existing(await (found ?? findFlightOrder(id, archiveYear))) as FlightBill
  const isRefund = order.orderType === orderType.T
  return toBill(withOpinion(order), isRefund ? () => readSums(order, archiveYear) : undefined)
}

async function readSums({ id }: FlightBill, archiveYear?: Id): Promise<RefundPrices> {
  const data = await (archiveYear
    ? read.getArchiveFlightOrderRefundPrices({ id, archiveYear })
    : read.queryFlightOrderRefundPrices({ id }))
  return data ?? {}
}
