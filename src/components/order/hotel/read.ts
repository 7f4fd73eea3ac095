import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { existing } from '@/api/refusal'
import { findExpense } from '@/components/application/travel-type'
import { isNullOrUndefined, isOn } from '@/utils/commonUtil'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import { isPrivate } from '../paid-by'
import { hotelStatus, isIn } from './stay'

/** A hotel order as its pages know it. */
export type HotelBill = HotelOrder &
  BillRecord & {
    /** Of what was given back: the order from which it was taken. */
    booked?: HotelOrder
    /** Of a private stay that was given back: what comes back of its price. It has no page of its own. */
    refund?: HotelOrder
  }

/** An order as the platform keeps it; those of past years lie in an archive. */
export const findHotelOrder = (id: Id, archiveYear?: Id) =>
  (archiveYear ? read.findArchiveOrder({ id, archiveYear }) : read.queryOrderDetails({ id })) as Promise<
    HotelOrder | null | undefined
  >

export async function readHotelOrder(
  id: Id,
  link: ApprovalLink = {},
  /** The answer, where the question has left before. */
  found?: ReturnType<typeof findHotelOrder>,
): Promise<HotelBill> {
  const archiveYear = isOn(link.isArchiveYearQuery) ? link.archiveYear : undefined
  const order = existing(await (found ?? findHotelOrder(id, archiveYear))) as HotelBill
  const isPrivateRefund = isPrivate(order) && isIn(order, hotelStatus.refunded) && !!order.refundOrderId
  const [booked, refund, costItemName] = await Promise.all([
    order.orderType === 'T' ? findBooked(order.id, archiveYear) : undefined,
    isPrivateRefund ? findHotelOrder(order.refundOrderId!, archiveYear).then(existing) : undefined,
    nameOfExpense(order),
  ])
  return { ...order, orderCreateDetails: { ...order.orderCreateDetails, costItemName }, booked, refund }
}

const findBooked = async (id: Id, archiveYear?: Id): Promise<HotelOrder | undefined> =>
  ((await (archiveYear
    ? read.queryArchiveOrderRefundDetails({ id, archiveYear })
    : read.queryOrderRefundDetails({ id }))) as HotelOrder | null) ?? undefined

/** Shown only where no application says it; the order may know no more than its number. */
async function nameOfExpense({ applyId, costItemID, orderCreateDetails }: HotelBill) {
  const known = orderCreateDetails?.costItemName
  if (known || isNullOrUndefined(costItemID) || !isNullOrUndefined(applyId)) return known
  return (await findExpense(costItemID!).catch(() => undefined))?.costItemName
}
