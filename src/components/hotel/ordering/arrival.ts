import { read } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { HotelBooking, HotelStayData } from '@/api/records/hotel-booking'
import type { HotelOrder } from '@/api/records/hotel-order'
import { existing } from '@/api/refusal'
import { findHotelOrder } from '@/components/order/hotel/read'
import { loginContext } from '@/session'
import { orderDataOf } from '@/utils/order-data'
import { added } from '@/utils/sending-once'
import { wholeList } from '@/utils/whole-list'

/** `corpPayType`: 0 those that the company pays, 1 people's own. */
export function readAllStays(corpPayType: 0 | 1): Promise<readonly HotelOrder[]> {
  const { loginOrgId: cid, userId } = loginContext()
  return wholeList(({ page: pageNum, size: pageSize }) =>
    read.getHotelOrderList({ cid, userId, pageNum, pageSize, corpPayType }),
  )
}

/** Lists needn't say more of a stay than stands in the order's data. */
function stayIn(order: HotelOrder, guests: readonly Traveller[]) {
  const stay = orderDataOf<HotelStayData>(order)
  const names = `${stay.checkiners?.map(({ checkinerName }) => checkinerName) ?? ''}${order.passengerName ?? ''}`
  return {
    ...order,
    hotelName: stay.hotelName ?? order.hotelName,
    checkinDate: stay.checkinDate ?? order.startDate,
    checkoutDate: stay.checkoutDate ?? order.endDate,
    roomName: stay.roomName ?? order.roomName,
    productId: stay.productId,
    isTheirs: names ? guests.some(({ userCnName }) => names.includes(userCnName!)) : undefined,
  }
}

interface Expected {
  corpPayType: 0 | 1
  known?: Id[]
  /** What the order itself says besides. */
  details?: Partial<Record<keyof HotelOrder, unknown>>
}

/** By what a stay is known that was booked, though the answer was lost. */
export const stayBooked = (
  { hotelOrderData: stay, orderCreate }: HotelBooking,
  { corpPayType, details, ...expected }: Expected,
) => {
  const { hotelName, checkinDate, checkoutDate, roomName, productId } = stay
  const guests = orderCreate.passengerList ?? []
  return added({
    among: async () => (await readAllStays(corpPayType)).map((order) => stayIn(order, guests)),
    maker: 'userId',
    // The same person may take another room for a colleague.
    facts: { hotelName, checkinDate, checkoutDate, isTheirs: true },
    details: {
      read: async ({ id }) => stayIn(existing(await findHotelOrder(id)), guests),
      facts: { roomName, productId, ...details },
    },
    ...expected,
    result: ({ id }): Id => id,
  })
}
