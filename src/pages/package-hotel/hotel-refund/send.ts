import { read, write } from '@/api/read'
import type { HotelOrder, HotelRefund, HotelRefundAnswer } from '@/api/records/hotel-order'
import { Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { findHotelOrder } from '@/components/order/hotel/read'
import { objectionToWhole } from '@/components/order/hotel/refund'
import { hotelStatus, isIn } from '@/components/order/hotel/stay'
import type { ReasonGiven } from '@/components/order/reason/reason'
import type { ShownOrder } from '@/components/order/result/kinds'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { refuse } from '@/utils/gates/gate'
import { changed, formSender, type Sent } from '@/utils/sending-once'
import { nightsBooked, type StaysInHand } from './stays'

/** A stay that its hotel didn't take back with the others. */
export interface Kept {
  order: HotelOrder
  reason: string
}

const requestFor = (
  { id, orderNum }: HotelOrder,
  { refundType }: StaysInHand,
  { reason, remark }: ReasonGiven,
  nights: readonly string[],
): HotelRefund => ({
  id,
  orderNum,
  refundReason: reason?.name ?? '',
  refundReasonCode: reason?.value ?? '',
  refundRcExplain: remark,
  refundType,
  ...(nights.length && { refundDate: nights.join() }),
})

/** What the answer doesn't name has failed, too. */
export function keptOf(orders: readonly HotelOrder[], answers: readonly HotelRefundAnswer[]): Kept[] {
  return orders.flatMap((order) => {
    const answer = answers.find(({ id }) => looseEqual(id, order.id))
    return answer && codeIs(answer, 200) ? [] : { order, reason: answer?.message ?? '' }
  })
}

async function sendBatch(orders: readonly HotelOrder[], wishes: HotelRefund[]): Promise<Kept[]> {
  const kept = keptOf(orders, (await write.refundHotelBatch(wishes)) ?? [])
  if (kept.length === orders.length) throw new Refused(kept[0]!.reason || getLan('services.operateError'))
  return kept
}

async function sendOne(wish: HotelRefund): Promise<Kept[]> {
  await write.refundHotel(wish)
  return []
}

/** Stays go back once, whatever the line loses: their orders tell whether that has begun, and with which nights. */
export function sendingRefund() {
  const send = formSender<HotelRefund[], Kept[]>({ name: '退订', busy: getLan('hotel_refund.submitting') })

  /** Gives those that stay booked, and what counts of the form. */
  return (
    stays: StaysInHand,
    form: ReasonGiven,
    nights: readonly string[],
  ): Promise<Sent<HotelRefund[], Kept[]> | undefined> => {
    const { orders, isBatch } = stays
    const wishes = orders.map((order) => requestFor(order, stays, form, nights))
    const arrival = changed({
      async now() {
        const now = await Promise.all(orders.map(({ id }) => findHotelOrder(id)))
        const areGone = orders.map((order, at) => isOnItsWay(order, now[at]))
        const given = now[areGone.indexOf(true)]
        const kept = orders.flatMap((order, at) => (areGone[at] ? [] : { order, reason: '' }))
        return given && { refundDate: partOf(given, given.refundDate), kept }
      },
      facts: { refundDate: partOf(orders[0]!, nights.join()) },
      result: ({ kept }) => kept,
    })
    return send(wishes, async () => {
      const late = nights.length ? undefined : orders.find(objectionToWhole)
      if (late) return void refuse(objectionToWhole(late)!)
      return {
        work: () => (isBatch ? sendBatch(orders, wishes) : sendOne(wishes[0]!)),
        arrival,
      }
    })
  }
}

/** Nights that go back; nothing where all of them do. */
const partOf = (order: HotelOrder, nights = ''): string =>
  nights === nightsBooked(order).join() ? '' : nights

/** A refund that has failed earlier leaves its number at the order. */
const isOnItsWay = (before: HotelOrder, now: HotelOrder | null | undefined): boolean =>
  !!now &&
  (isIn(now, hotelStatus.refunding, hotelStatus.refunded) ||
    (!!now.refundOrderId && !looseEqual(now.refundOrderId, before.refundOrderId)))

/** Whether others on the trip still have a room. The refund has arrived, whether this is known or not. */
export async function stillBookedWith(orders: readonly HotelOrder[]): Promise<(keyof ShownOrder)[]> {
  const found = await Promise.allSettled(
    orders.map(({ id }) => read.countOtherSimilarOrder({ id, userId: loginContext().userId })),
  )
  const isBooked = found.some(
    (answer) => answer.status === 'fulfilled' && isOn((answer.value as { hotel?: unknown } | null)?.hotel),
  )
  return isBooked ? ['hotel'] : []
}
