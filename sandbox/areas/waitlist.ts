/*
 * Answers a member's requests about waiting for a seat on a train, from placing the order to
 * paying, cancelling or moving its deadline. Existing orders are looked up among those that
 * `ownWaits` yields for the member who asks. Requests that alter one go through `changing`, which
 * finds the order, checks its state, lets the given function alter it in place and turns a text
 * from that function into a refusal.
 */
import { asks, envelope, needs, numberedPage, refused, type Area, type Member } from '../area.ts'
import { joinWaitlist, moveDeadline, ownWaits, startWaiting, type SentWait } from '../rules/waitlist.ts'
import * as shapes from '../shapes/trains.ts'
import { dice } from '../state/flights.ts'
import { waitStatus, type WaitOrder } from '../state/waitlist.ts'

/** Changes an own order while it is in one of these states; a text says why that can't be. */
const changing = (
  states: WaitOrder['orderStatus'][],
  change: (order: WaitOrder, member: Member, sent: Record<string, unknown>) => string | void,
) =>
  asks(['orderNum'], (sent, member: Member) => {
    const order = ownWaits(member).find(({ orderNum }) => orderNum === sent.orderNum)
    // An unknown number and an order in another state get the same refusal, so `change` runs only
    // on an order found in one of `states`.
    if (!order || !states.includes(order.orderStatus)) return refused('该候补订单状态已变更，请刷新后查看')
    const objection = change(order, member, sent)
    // An empty text counts as consent just like undefined: moving the deadline gives '' when it
    // worked.
    return objection ? refused(objection) : envelope(null)
  })

/**
 * `void` drops the assigned status, which `changing` would take for an objection if it were
 * truthy.
 */
const cancel = (order: WaitOrder): void => void (order.orderStatus = waitStatus.cancelled)

/** Places on the railway's waiting list, for trains that are sold out. */
export const waitlist: Area = {
  members: {
    /** Only one of the wishes will be paid: all rows are of the same order. */
    '/travel/train/createHbOrder': needs(shapes.wait, (sent: SentWait, member: Member) => {
      const order = joinWaitlist(member, sent)
      if (typeof order === 'string') return refused(order)
      const { orderNum, prepayAmount, lostTime, hbOrderId } = order
      // An order with three tickets answers three equal rows; adding up their `prepayAmount` would
      // count the one order three times.
      return envelope(order.tickets.map(() => ({ orderNum, hbOrderId, prepayAmount, lostTime })))
    }),
    '/travel/train/getHbOrderSuccessRate': needs(shapes.wishes, ({ tickets = [] }: SentWait) =>
      envelope(
        tickets.map(({ trainNum, cabin, trainDate }) => ({
          trainNum,
          cabin,
          trainDate,
          level: 1 + (dice(trainNum + cabin + trainDate) % 3),
        })),
      ),
    ),
    '/travel/train/getHbOrderList': needs(
      { ...shapes.bookedBy, pageNum: 'value', pageSize: 'value' },
      (query: Record<string, unknown>, member: Member) => envelope(numberedPage(ownWaits(member), query)),
    ),
    '/travel/train/getHbOrderDetail': asks(['hbOrderId'], ({ hbOrderId }, member: Member) =>
      envelope(ownWaits(member).find((order) => order.hbOrderId === hbOrderId) ?? null),
    ),
    '/travel/train/payHbOrder': changing([waitStatus.unconfirmed], (order, { platform }) =>
      startWaiting(platform, order),
    ),
    '/travel/train/cancelHbOrder': changing([waitStatus.unconfirmed], cancel),
    /** It was paid before. */
    '/travel/train/refundHbOrder': changing([waitStatus.waiting], cancel),
    '/travel/train/updateHbOrderRealizeLimitTime': changing(
      [waitStatus.unconfirmed, waitStatus.waiting],
      (order, { platform }, { realizeLimitTimeType }) =>
        moveDeadline(platform, order, String(realizeLimitTimeType)) ? '' : '截止兑换时间已过，请重新选择',
    ),
  },
}
