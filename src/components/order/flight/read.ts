import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightOrder } from '@/api/records/flight-order'
import { existing } from '@/api/refusal'
import { findExpense } from '@/components/application/travel-type'
import { orderType } from '@/utils/common'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import { refundCosts } from '@/utils/flight/order-amounts'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import type { Costs } from '@/utils/money'
import { findFlightOrder } from './record'

/** A flight order as its pages know it. */
export type FlightBill = FlightOrder & BillRecord & { refund?: Costs }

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
  const [refund, costItemName] = await Promise.all([
    order.orderType === orderType.T ? readRefund(order, archiveYear) : undefined,
    nameOfExpense(order),
  ])
  return {
    ...order,
    orderCreateDetails: { ...order.orderCreateDetails, consumeConfirmFlag: said, costItemName },
    refund,
  }
}

/** Shown only where no application says it; the order may know no more than its number. */
async function nameOfExpense({ applyId, costItemID, orderCreateDetails }: FlightBill) {
  const known = orderCreateDetails?.costItemName
  if (known || isNullOrUndefined(costItemID) || !isNullOrUndefined(applyId)) return known
  const found = await findExpense(costItemID!).catch(() => undefined)
  return found?.costItemName
}

async function readRefund(order: FlightBill, archiveYear?: Id): Promise<Costs> {
  const { id } = order
  const data = await (archiveYear
    ? read.getArchiveFlightOrderRefundPrices({ id, archiveYear })
    : read.queryFlightOrderRefundPrices({ id }))
  return refundCosts(order, data ?? {})
}
