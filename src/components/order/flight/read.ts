import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { FlightOrder } from '@/api/records/flight-order'
import { orderType } from '@/utils/common'
import { isOn } from '@/utils/commonUtil'
import { refundCosts } from '@/utils/flight/order-amounts'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import type { Costs } from '@/utils/money'

/** A flight order as its pages know it. */
export type FlightBill = FlightOrder & BillRecord & { refund?: Costs }

/** Orders of past years lie in an archive. What a refund is made up of is an answer of its own. */
export async function readFlightOrder(id: Id, link: ApprovalLink = {}): Promise<FlightBill> {
  const archiveYear = isOn(link.isArchiveYearQuery) ? link.archiveYear : undefined
  const { data } = await (archiveYear
    ? httpService.findArchiveOrder({ id, archiveYear })
    : httpService.queryFlightOrderDetails({ id }))
  const order = data as FlightBill | null
  // An empty answer is no order.
  if (!order?.id) throw order
  const said = order.orderCreateDetails?.consumeConfirmFlag ?? order.comfirmStatus
  return {
    ...order,
    orderCreateDetails: { ...order.orderCreateDetails, consumeConfirmFlag: said },
    refund: order.orderType === orderType.T ? await readRefund(order, archiveYear) : undefined,
  }
}

async function readRefund(order: FlightBill, archiveYear?: Id): Promise<Costs> {
  const { id } = order
  const { data } = await (archiveYear
    ? httpService.getArchiveFlightOrderRefundPrices({ id, archiveYear })
    : httpService.queryFlightOrderRefundPrices({ id }))
  return refundCosts(order, data ?? {})
}
