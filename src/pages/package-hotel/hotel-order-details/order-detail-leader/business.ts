import type { Id } from '@/api/records/common'
import type { Verdict } from '@/components/approval/use-approval'
import { priceNow } from '@/components/hotel/ordering/room-price'
import { readHotelOrder, type HotelBill } from '@/components/order/hotel/read'
import { stayDataOf } from '@/components/order/hotel/stay'
import { findClosure, readUnderReview, type UnderReview } from '@/components/order/under-review'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { Outcome } from '@/utils/flow/flow-bill'
import type { ApprovalAction, ApprovalLink } from '@/utils/flow/records'
import { modal } from '@/utils/ModalsManager'
import { inYuan } from '@/utils/money'

export type HotelUnderReview = UnderReview<HotelBill>

/**
 * A booking comes with what the room costs now, where it can still be had. Of a cost that its guest was to pay, no other
 * price counts.
 */
export async function readForApproval(id: Id, link: ApprovalLink): Promise<HotelUnderReview> {
  const reading = readHotelOrder(id)
  const [order, newPriceWithAddPrice] = await Promise.all([
    readUnderReview(reading, { ...link, id }),
    reading.then((order) => readAmount(order, link)),
  ])
  return { ...order, newPriceWithAddPrice }
}

async function readAmount(order: HotelUnderReview, link: ApprovalLink): Promise<Id | undefined> {
  if (isOwnCost(link)) return order.checkRefundFee
  return isOn(link.aprv) ? readPriceNow(order).catch(() => undefined) : order.newPriceWithAddPrice
}

const isOwnCost = ({ aprvType }: ApprovalLink): boolean =>
  looseEqual(aprvType, billTypeTravel.toPrivateHotelRefund)

const readPriceNow = (order: HotelBill): Promise<number | undefined> =>
  priceNow({ ...stayDataOf(order), cid: order.cid, source: order.source })

/** A room is booked at what it costs by then: nobody agrees to another price than the one that was read. */
export async function findObjection(
  order: HotelUnderReview,
  verdict: Verdict,
  link: ApprovalLink,
): Promise<Outcome | undefined> {
  const isPriced = verdict === 'agree' && !isOwnCost(link)
  const [closure, now] = await Promise.all([
    findClosure(order),
    isPriced ? readPriceNow(order).catch(() => undefined) : undefined,
  ])
  if (closure || now === undefined || now === Number(amountOf(order))) return closure
  return { complaint: `房价已变为${inYuan(now)}，请核对后重新审批` }
}

const amountOf = ({ newPriceWithAddPrice, totalAmount }: HotelUnderReview) =>
  newPriceWithAddPrice ?? totalAmount

/** The decision's own record says what was agreed to, as whoever decides next reads it. */
export function decisionOf(order: HotelUnderReview): ApprovalAction {
  const amount = amountOf(order)
  return { originalPrice: amount, aprvAmount: amount }
}

/** Whoever asked knew that nobody would have had to be asked for another room. */
export function tellCheaperRooms({ overApprovalFlg, isEmergency }: HotelBill): void {
  if (looseEqual(overApprovalFlg, 1) && !looseEqual(isEmergency, 1))
    void modal.showAlert(getLan('tips'), '该酒店存在其他不超标房型，请酌情审批。')
}
