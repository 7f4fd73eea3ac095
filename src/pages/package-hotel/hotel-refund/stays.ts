import type { HotelOrder, HotelRefundKind } from '@/api/records/hotel-order'
import { existing, Refused } from '@/api/refusal'
import { findHotelOrder } from '@/components/order/hotel/read'
import { findTerms, isRefused, isSlept, type RefundTerms } from '@/components/order/hotel/refund'
import { isByNights } from '@/components/order/hotel/stay'
import { askForReasons, type ReasonsOffered } from '@/components/order/reason/reason'
import { pageNav } from '@/platform/navigation'
import { nightsBetween } from '@/utils/common'
import { initSensitiveWord } from '@/utils/sensitivewordfilter'

/** What a person has to know who gives back a stay, some of its nights, or several stays at once. */
export interface StaysInHand {
  orders: HotelOrder[]
  isBatch: boolean
  refundType?: HotelRefundKind
  /** Of a stay that goes back by nights, those that can still go. */
  nights: string[]
  reasons: ReasonsOffered
}

export const nightsBooked = ({ startDate = '', endDate = '' }: HotelOrder): string[] =>
  nightsBetween(startDate, endDate)

/**
 * The platform says which nights it takes back, in whatever order; where it doesn't, all that are still ahead can go. It
 * hears of them as bare days.
 */
export function nightsLeft(order: HotelOrder, { refundType, partialRefundDate }: RefundTerms): string[] {
  if (!isByNights({ refundType })) return []
  const nights = partialRefundDate?.map(({ date }) => date.slice(0, 10)).toSorted() ?? nightsBooked(order)
  return nights.filter((night) => !isSlept(night))
}

export async function readStaysInHand({ id, ids }: { id?: string; ids?: string }): Promise<StaysInHand> {
  const reasons = askForReasons('HOTEL_CANCEL_REASON')
  initSensitiveWord()
  const { orders, terms } = await (ids ? readBatch(ids.split(',')) : readStay(id!))
  return {
    orders,
    isBatch: !!ids,
    refundType: terms.refundType,
    nights: ids ? [] : nightsLeft(orders[0]!, terms),
    reasons,
  }
}

type Found = Pick<StaysInHand, 'orders'> & { terms: RefundTerms }

async function readStay(id: string): Promise<Found> {
  const { refundOrderData: handed, refundType, partialRefundDate } = pageNav.getParams()
  if (handed) return { orders: [handed], terms: { refundType, partialRefundDate } }
  const order = await find(id)
  const terms = await findTerms(order)
  if (isRefused(terms)) throw new Refused(terms.text)
  return { orders: [order], terms }
}

async function readBatch(ids: string[]): Promise<Found> {
  const { refundOrderData: handed } = pageNav.getParams()
  return { orders: handed ?? (await Promise.all(ids.map(find))), terms: {} }
}

const find = async (id: string): Promise<HotelOrder> => existing(await findHotelOrder(id))
