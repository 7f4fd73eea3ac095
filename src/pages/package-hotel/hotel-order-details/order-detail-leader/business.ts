import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelProduct } from '@/api/records/hotel'
import { readHotelOrder, type HotelBill } from '@/components/order/hotel/read'
import { stayDataOf } from '@/components/order/hotel/stay'
import { readUnderReview, type UnderReview } from '@/components/order/under-review'
import { getLan } from '@/locales'
import { orderType } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { ApprovalAction, ApprovalLink } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'
import { sumOf } from '@/utils/money'

export type HotelUnderReview = UnderReview<HotelBill>

/** Whoever gives a room back books none: what is agreed to is the fee. */
const isRefund = (order: HotelBill): boolean => order.orderType === orderType.T

/** A booking comes with what the room costs now, where it can still be had. */
export async function readForApproval(id: Id, link: ApprovalLink): Promise<HotelUnderReview> {
  const order = await readUnderReview(readHotelOrder(id), { ...link, id })
  if (!isOn(link.aprv) || isRefund(order)) return order
  return { ...order, newPriceWithAddPrice: await readPriceNow(order).catch(() => undefined) }
}

async function readPriceNow(order: HotelBill): Promise<number | undefined> {
  const { hotelId, roomTypeId, productId, checkinDate, checkoutDate, sellChannels, hotelRoomType } =
    stayDataOf(order)
  const offer: Partial<HotelProduct> | null = await read.getHotelProductByProductId({
    cid: order.cid,
    hotelId,
    roomTypeId,
    productId,
    checkinDate,
    checkoutDate,
    sellChannels,
    hotelSrc: order.source,
    hotelRoomType,
  })
  const isAnother = offer?.productId && !looseEqual(offer.productId, productId)
  const nights = (!isAnother && offer?.dailyPrices) || []
  return nights.length ? sumOf(nights.map(({ price }) => price)) : undefined
}

/** The decision's own record says what was agreed to, as whoever decides next reads it. */
export function decisionOf(order: HotelUnderReview): ApprovalAction {
  const { checkRefundFee, newPriceWithAddPrice, totalAmount } = order
  const amount = (isRefund(order) ? checkRefundFee : newPriceWithAddPrice) ?? totalAmount
  return { originalPrice: amount, aprvAmount: amount }
}

/** Whoever asked knew that nobody would have had to be asked for another room. */
export function tellCheaperRooms({ overApprovalFlg, isEmergency }: HotelBill): void {
  if (looseEqual(overApprovalFlg, 1) && !looseEqual(isEmergency, 1))
    void modal.showAlert(getLan('tips'), '该酒店存在其他不超标房型，请酌情审批。')
}
