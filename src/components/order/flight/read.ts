import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { FlightOrder, RefundPrices } from '@/api/records/flight-order'
import { existing } from '@/api/refusal'
import { orderType } from '@/utils/common'
import { ask, type Asked } from '@/utils/asked'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import { askForExpense, type ExpenseName } from '../attribution'
import { archiveIn } from '../open-order'
import { findFlightOrder } from './record'

/** A flight order as its pages know it. What a refund is made up of is an answer of its own, for which nobody waits. */
export type FlightBill = FlightOrder & BillRecord & { sums?: Asked<RefundPrices>; expense?: ExpenseName }

export async function readFlightOrder(
  id: Id,
  link: ApprovalLink = {},
  /** The answer, where the question has left before. */
  found?: ReturnType<typeof findFlightOrder>,
): Promise<FlightBill> {
  const archiveYear = archiveIn(link)
  const order = existing(await (found ?? findFlightOrder(id, archiveYear))) as FlightBill
  const said = order.orderCreateDetails?.consumeConfirmFlag ?? order.comfirmStatus
  const sums = order.orderType === orderType.T ? ask(() => readSums(order, archiveYear)) : undefined
  const expense = askForExpense(order)
  await Promise.all([expense?.soon(), sums?.soon()])
  return {
    ...order,
    orderCreateDetails: { ...order.orderCreateDetails, consumeConfirmFlag: said },
    sums,
    expense,
  }
}

async function readSums({ id }: FlightBill, archiveYear?: Id): Promise<RefundPrices> {
  const data = await (archiveYear
    ? read.getArchiveFlightOrderRefundPrices({ id, archiveYear })
    : read.queryFlightOrderRefundPrices({ id }))
  return data ?? {}
}
