import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelProduct } from '@/api/records/hotel'
import { readHotelOrder, type HotelBill } from '@/components/order/hotel/read'
import { stayDataOf } from '@/components/order/hotel/stay'
import { readUnderReview, type UnderReview } from '@/components/order/under-review'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { ApprovalAction, ApprovalLink } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'
import { sumOf } from '@/utils/money'

export type HotelUnderReview = UnderReview<HotelBill>

/**
 * A booking comes with what the room costs now, where it can still be had. Of a cost that its guest was to pay, no other
 * price counts.
 */
export async function readForApproval(id: Id, link: ApprovalLink): Promise<HotelUnderReview> {
  const order = await readUnderReview(readHotelOrder(id), { ...link, id })
  if (looseEqual(link.aprvType, billTypeTravel.toPrivateHotelRefund))
    return { ...order, newPriceWithAddPrice: order.checkRefundFee }
  if (!isOn(link.aprv)) return order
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
export function decisionOf({ newPriceWithAddPrice, totalAmount }: HotelUnderReview): ApprovalAction {
  const amount = newPriceWithAddPrice ?? totalAmount
  return { originalPrice: amount, aprvAmount: amount }
}

/** Whoever asked knew that nobody would have had to be asked for another room. */
export function tellCheaperRooms({ overApprovalFlg, isEmergency }: HotelBill): void {
  if (looseEqual(overApprovalFlg, 1) && !looseEqual(isEmergency, 1))
    void modal.showAlert(getLan('tips'), '该酒店存在其他不超标房型，请酌情审批。')
}
