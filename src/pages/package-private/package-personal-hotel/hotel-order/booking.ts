import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelBooking } from '@/api/records/hotel-booking'
import type { HotelOrder } from '@/api/records/hotel-order'
import { paidPrivately, type OrderKind } from '@/components/booking/ordering/use-ordering'
import { withHotline } from '@/components/hotel/ordering/refusal'
import { priceOfRoom, roomToRecord, type RoomOrder } from '@/components/hotel/ordering/room-order'
import { leaveForNewPrices, objectionToPrice } from '@/components/hotel/ordering/room-price'
import { payKinds } from '@/components/payment/kinds'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { modal, withLoading } from '@/utils/ModalsManager'
import { added } from '@/utils/sending-once'

/** Its guest pays it all: no application, no cost centre and no approver has a part in it. */
export function toBooking(order: RoomOrder): HotelBooking {
  const { userId, rankId } = loginContext()
  const room = roomToRecord(order, { comPayAmount: 0, personPayAmount: priceOfRoom(order) })
  return {
    ...room,
    orderCreate: {
      ...room.orderCreate,
      corpPayType: 1,
      isEmergency: 0,
      overApprovalFlg: 0,
      overproofReason: '',
      remark: '',
      chaibiaoDiscount: 0,
      passengerList: order.travelApplyUsers,
      replaceUserId: userId,
      replaceRankId: rankId,
      billCostCenters: [],
    },
    orderCreateDetails: {},
  }
}

const NEWEST = 20

async function readNewest(): Promise<HotelOrder[]> {
  const { loginOrgId: cid, userId } = loginContext()
  const page = await read.getHotelOrderList({ cid, userId, pageNum: 1, pageSize: NEWEST, corpPayType: 1 })
  return page?.rows ?? []
}

export const privateBooking = (form: RoomOrder): OrderKind<HotelBooking, Id> => ({
  ...paidPrivately,
  list: payKinds.personalHotel.list,
  send: async (booking) => (await write.submitPrivateOrderBatch(booking))!,
  /** A room whose price has changed, or that is gone, is chosen anew. */
  async tellRefusal(reason) {
    const objection = await withLoading(objectionToPrice(toBooking(form))).catch(() => undefined)
    if (objection !== undefined) void leaveForNewPrices(objection)
    else await modal.showAlert(getLan('tips'), withHotline(reason))
  },
  arrival: ({ hotelOrderData: { hotelName, checkinDate, checkoutDate } }) =>
    added({
      among: readNewest,
      maker: 'userId',
      facts: { hotelName, startDate: checkinDate, endDate: checkoutDate },
      result: ({ id }) => id,
    }),
})
