import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelOrder } from '@/api/records/hotel-order'
import { existing } from '@/api/refusal'
import { getRefundDateList } from '@/utils/common'
import { isNullOrUndefined } from '@/utils/commonUtil'
import type { ApprovalLink } from '@/utils/flow/records'
import { toBill, type OrderBill } from '../bill'
import { archiveIn } from '../open-order'
import { isPrivate } from '../paid-by'
import { hotelStatus, isIn } from './stay'

/**
 * The `sums` of a refund are the order from which it was taken. Those of a private stay that was given back are its refund, which
 * has no page of its own.
 */
export type HotelBill = OrderBill<HotelOrder, HotelOrder>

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
  const find = counterpartOf(order, archiveYear)
  return toBill(order, find && (async () => existing(await find())))
}

function counterpartOf(order: HotelOrder, archiveYear?: Id) {
  const { id, orderType, refundOrderId } = order
  if (orderType === 'T') return () => findBooked(id, archiveYear)
  const isPrivateRefund = isPrivate(order) && isIn(order, hotelStatus.refunded) && !!refundOrderId
  return isPrivateRefund ? () => findHotelOrder(refundOrderId, archiveYear) : undefined
}

async function findBooked(id: Id, archiveYear?: Id): Promise<HotelOrder | null> {
  const found = archiveYear
    ? read.queryArchiveOrderRefundDetails({ id, archiveYear })
    : read.queryOrderRefundDetails({ id })
  const order = (await found) as HotelOrder | null
  return order && evened(order)
}
