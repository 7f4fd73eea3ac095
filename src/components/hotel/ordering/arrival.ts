import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelBooking, HotelStayData } from '@/api/records/hotel-booking'
import type { HotelOrder } from '@/api/records/hotel-order'
import { existing } from '@/api/refusal'
import { findHotelOrder } from '@/components/order/hotel/read'
import { loginContext } from '@/session'
import { orderDataOf } from '@/utils/order-data'
import { added } from '@/utils/sending-once'

/** One booking makes fewer orders than this. */
const NEWEST = 20

/** `corpPayType`: 0 those that the company pays, 1 people's own. */
export async function readNewest(corpPayType: 0 | 1): Promise<HotelOrder[]> {
  const { loginOrgId: cid, userId } = loginContext()
  const page = await read.getHotelOrderList({ cid, userId, pageNum: 1, pageSize: NEWEST, corpPayType })
  return page?.rows ?? []
}

/** Lists needn't say more of a stay than stands in the order's data. */
function stayIn(order: HotelOrder) {
  const stay = orderDataOf<HotelStayData>(order)
  return {
    ...order,
    hotelName: stay.hotelName ?? order.hotelName,
    checkinDate: stay.checkinDate ?? order.startDate,
    checkoutDate: stay.checkoutDate ?? order.endDate,
    roomName: stay.roomName ?? order.roomName,
    productId: stay.productId,
  }
}

interface Expected {
  corpPayType: 0 | 1
  /** For whom it is: the same person may have taken another room for a colleague. */
  isFor?(order: HotelOrder): boolean
  known?: Id[]
  /** What the order itself says besides. */
  details?: Partial<Record<keyof HotelOrder, unknown>>
}

/** By what a stay is known that was booked, though the answer was lost. */
export const stayBooked = (
  { hotelOrderData: stay }: HotelBooking,
  { corpPayType, isFor = () => true, details, ...expected }: Expected,
) => {
  const { hotelName, checkinDate, checkoutDate, roomName, productId } = stay
  return added({
    among: async () => (await readNewest(corpPayType)).filter(isFor).map(stayIn),
    maker: 'userId',
    facts: { hotelName, checkinDate, checkoutDate },
    details: {
      read: async ({ id }) => stayIn(existing(await findHotelOrder(id))),
      facts: { roomName, productId, ...details },
    },
    ...expected,
    result: ({ id }): Id => id,
  })
}
