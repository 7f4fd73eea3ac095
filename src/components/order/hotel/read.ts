import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { existing } from '@/api/refusal'
import { getRefundDateList } from '@/utils/common'
import { ask, type Asked } from '@/utils/asked'
import { isNullOrUndefined } from '@/utils/commonUtil'
import type { ApprovalLink, BillRecord } from '@/utils/flow/records'
import { askForExpense, type ExpenseName } from '../attribution'
import { archiveIn } from '../open-order'
import { isPrivate } from '../paid-by'
import { hotelStatus, isIn } from './stay'

/** A hotel order as its pages know it. */
export type HotelBill = HotelOrder &
  BillRecord & {
    /**
     * What a refund is reckoned with, for which nobody waits: the order from which it was taken. Of a private stay that was
     * given back it is the refund, which has no page of its own.
     */
    sums?: Asked<HotelOrder>
    expense?: ExpenseName
  }

/** An order as the platform keeps it; those of past years lie in an archive. */
export async function findHotelOrder(id: Id, archiveYear?: Id): Promise<HotelOrder | null | undefined> {
  const found = archiveYear ? read.findArchiveOrder({ id, archiveYear }) : read.queryOrderDetails({ id })
  const order = (await found) as HotelOrder | null
  return order && evened(order)
}

/**
 * Some platforms tell nights that go back by the days of arrival and departure. Rows of lists say themselves that a room is
 * one by the hour, an order's own record only among its details.
 */
function evened(order: HotelOrder): HotelOrder {
  const { hotelRoomType, hourRoomStartTime, hourRoomEndTime } = order.orderCreateDetails ?? {}
  const isTold = !isNullOrUndefined(hotelRoomType)
  return {
    ...order,
    refundDate: getRefundDateList(order.refundDate).join(),
    ...(isTold && { hotelRoomType, hourRoomStartTime, hourRoomEndTime }),
  }
}

export async function readHotelOrder(
  id: Id,
  link: ApprovalLink = {},
  /** The answer, where the question has left before. */
  found?: ReturnType<typeof findHotelOrder>,
): Promise<HotelBill> {
  const archiveYear = archiveIn(link)
  const order = existing(await (found ?? findHotelOrder(id, archiveYear))) as HotelBill
  const find = counterpartOf(order)
  const sums = find && ask(async () => existing(await find(archiveYear)))
  const expense = askForExpense(order)
  await Promise.all([expense?.soon(), sums?.soon()])
  return { ...order, sums, expense }
}

function counterpartOf(order: HotelOrder) {
  const { id, orderType, refundOrderId } = order
  if (orderType === 'T') return (archiveYear?: Id) => findBooked(id, archiveYear)
  const isPrivateRefund = isPrivate(order) && isIn(order, hotelStatus.refunded) && !!refundOrderId
  return isPrivateRefund ? (archiveYear?: Id) => findHotelOrder(refundOrderId, archiveYear) : undefined
}

async function findBooked(id: Id, archiveYear?: Id): Promise<HotelOrder | null> {
  const found = archiveYear
    ? read.queryArchiveOrderRefundDetails({ id, archiveYear })
    : read.queryOrderRefundDetails({ id })
  const order = (await found) as HotelOrder | null
  return order && evened(order)
}
