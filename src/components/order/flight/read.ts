import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightOrder, RefundPrices } from '@/api/records/flight-order'
import { existing } from '@/api/refusal'
import { orderType } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'
import { refundCosts } from '@/utils/flight/order-amounts'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import type { Costs } from '@/utils/money'
import { nameOfExpense } from '../expense-name'
import { findFlightOrder } from './record'

/** A flight order as its pages know it. */
export type FlightBill = FlightOrder & BillRecord & { refund?: Costs; checkRefundFee?: Id }

/** What a refund is made up of is an answer of its own. */
export async function readFlightOrder(
  id: Id,
  link: ApprovalLink = {},
  /** The answer, where the question has left before. */
  found?: ReturnType<typeof findFlightOrder>,
): Promise<FlightBill> {
  const archiveYear = isOn(link.isArchiveYearQuery) ? link.archiveYear : undefined
  const order = existing(await (found ?? findFlightOrder(id, archiveYear))) as FlightBill
  const said = order.orderCreateDetails?.consumeConfirmFlag ?? order.comfirmStatus
  const [prices, costItemName] = await Promise.all([
    order.orderType === orderType.T ? readRefund(order, archiveYear) : undefined,
    nameOfExpense(order),
  ])
  return {
    ...order,
    orderCreateDetails: { ...order.orderCreateDetails, consumeConfirmFlag: said, costItemName },
    ...(prices && {
      refund: refundCosts(order, prices),
      // The order doesn't always name it.
      checkRefundFee: order.checkRefundFee ?? prices.checkRefundFeeT,
    }),
  }
}

async function readRefund({ id }: FlightBill, archiveYear?: Id): Promise<RefundPrices> {
  const data = await (archiveYear
    ? read.getArchiveFlightOrderRefundPrices({ id, archiveYear })
    : read.queryFlightOrderRefundPrices({ id }))
  return data ?? {}
}
