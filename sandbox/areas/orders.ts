/*
 * Answers requests about bookings. Each handler gets its orders through the ownership and
 * visibility rules of rules/orders.ts, then hands them on as records, as a page or in an envelope.
 * Lookups that only show something accept an order the member may see, while cancelling, typing
 * and linking need one of the member's own. What differs between flights, trains and hotels, such
 * as reasons to refuse a refund, comes from kindOf.
 */
import { asks, asksAs, envelope, needs, page, refused, type Area, type Member } from '../area.ts'
import { kindOf, recordOf } from '../kinds/index.ts'
import {
  cancelOrder,
  canHold,
  findOwnOrder,
  findVisibleOrder,
  isToTravel,
  isUnlinked,
  ownOrders,
  paidAs,
} from '../rules/orders.ts'
import { withdrawFee } from '../rules/private-fees.ts'
import { isFeeInReview } from '../state/fee-status.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { orderKind, ordersOf, type Order } from '../state/orders.ts'
import { travelTypesOf } from '../state/travel-types.ts'

/**
 * Either of the two fields is enough to take an order off the list. The list and its count share
 * this test; the list is narrowed further by paidAs before it is cut into pages.
 */
const isUntyped = ({ travelTypeId, corpPayType }: Order): boolean => !travelTypeId && !corpPayType

/**
 * Builds a handler from a test for orders. Both filters run before page, so that pages are cut
 * from what is wanted and not from everything the member owns.
 */
const listed = (isWanted: (order: Order) => boolean) =>
  asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
    page(ownOrders(member).filter(isWanted).filter(paidAs(query)), query),
  )

/** Whose people travel, and whose have booked: colleagues only. */
const companiesOf = ({ company: { cname } }: Member) => ({
  passengerCompName: cname,
  submitCompanyName: cname,
})

/** The booking of which something was given back. */
const ofRefund = asks(['id'], ({ id }, member: Member) =>
  recordOf(
    ordersOf(member.platform).find(
      ({ refundOrderId, id: booked }) => refundOrderId === id && !!findVisibleOrder(member, booked),
    ),
  ),
)

/** Orders of one booking share their number: the asker's own is meant, and once that is gone, another one. */
function checkRefund(
  { orderNum, typeId, handleType }: Record<'orderNum' | 'typeId' | 'handleType', string>,
  member: Member,
) {
  // The value arrives as text: "1" means a change, and anything else, even text that is no number,
  // counts as a refund.
  const wish = Number(handleType) === 1 ? 'change' : 'refund'
  // A kind without refusalOf gives undefined here, which counts as no objection.
  const refusalOf = (one: Order) => kindOf(one).refusalOf?.(member.platform, one, wish)
  // Puts orders on which the member travels first: if b is the member's and a isn't, 1 - 0 is
  // positive and b moves ahead. The sort is stable, so the others keep their order.
  const all = ownOrders(member)
    .filter((one) => one.orderNum === orderNum && String(one.typeId) === typeId)
    .toSorted((a, b) => Number(isTravelling(member, b)) - Number(isTravelling(member, a)))
  // Takes the first order that nothing speaks against. If the member's own is refused and a second
  // one isn't, the second is meant; if all are refused, the first is kept so that its reason can
  // be told.
  const order = all.find((one) => !refusalOf(one)) ?? all[0]
  if (!order) return refused('订单不存在', '500')
  const { refundTerms } = kindOf(order)
  const refusal = refusalOf(order)
  // A kind without refundTerms still succeeds, with null as its data.
  return refusal ? refused(refusal, '500') : envelope(refundTerms?.(order) ?? null, '200')
}
const isTravelling = ({ user }: Member, { replaceUserId }: Order): boolean => replaceUserId === user.userId

/** Whether others still have the same for the trip of which somebody has given back one, or anybody something else. */
function othersOnTrip({ platform, company }: Member, order: Order) {
  // Leaves out the same traveller's orders of the same kind, and so the order itself. For
  // somebody's flight, a fellow traveller's flight counts, and so does the person's own hotel
  // under the same application. The test for a filled applyId keeps orders without an application
  // from matching each other.
  const others = ordersOf(platform).filter(
    (one) =>
      one.cid === company.cid &&
      (one.replaceUserId !== order.replaceUserId || one.typeId !== order.typeId) &&
      (one.orderNum === order.orderNum || (!!order.applyId && one.applyId === order.applyId)) &&
      isToTravel(one) &&
      !kindOf(one).isGoingBack?.(one),
  )
  const has = (kind: number): boolean => others.some(({ typeId }) => typeId === kind)
  return { hotel: has(orderKind.hotel), train: has(orderKind.train), flight: has(orderKind.flight) }
}

/**
 * An order whose fee is in review has that request withdrawn instead of being cancelled. When no
 * own order is found, cancelOrder still gets the id, and a falsy answer from it becomes the
 * refusal. Success has no body of its own.
 */
const cancelBill = asks(['id'], ({ id }, member: Member) => {
  const order = findOwnOrder(member, id)
  const isDone = order && isFeeInReview(order) ? withdrawFee(member, order) : cancelOrder(member, id)
  return isDone ? undefined : refused('该订单不可取消')
})

/** Bookings of all kinds, and what they still lack. */
export const orders: Area = {
  members: {
    '/travel/orderCreate/findOrder': asks(['id'], ({ id }, member: Member) => {
      // An unknown order gives an empty object, not a refusal. The record is spread last, so its
      // fields win over the company names.
      const order = findVisibleOrder(member, id)
      return order ? { ...companiesOf(member), ...recordOf(order) } : {}
    }),
    '/travel/orderCreate/findOOrderbyRefundId': ofRefund,
    '/travel/orderArchiveQuery/findOrderByRefundId': ofRefund,
    '/travel/orderCreate/cancelBill': cancelBill,
    '/travel/orderCreate/cancelApproveTourismBill': cancelBill,
    '/travel/orderCreate/changeRefundCheck': asks(
      ['orderNum', 'typeId', 'orderType', 'handleType'],
      checkRefund,
    ),
    '/travel/orderCreate/countOtherSimilarOrder': asks(['id', 'userId'], ({ id }, member: Member) => {
      const order = findOwnOrder(member, id)
      return order ? envelope(othersOnTrip(member, order), 200) : refused('订单不存在')
    }),
    '/travel/home/getUnTravelOrder': listed(
      (order) => isToTravel(order) && order.userId !== order.replaceUserId,
    ),
    '/travel/home/getNoTravelTypeOrder': listed(isUntyped),
    '/travel/home/getNoTravelTypeOrderCount': (_, member) => ownOrders(member).filter(isUntyped).length,
    '/travel/home/getNoTravelApplyOrder': asksAs('userId', ['cid'], (_, member) =>
      ownOrders(member).filter(isUnlinked),
    ),

    '/travel/home/updateOrderTravelType': needs(
      { cid: 'value', id: 'value', travelTypeId: 'value', travelType: 'value' },
      asks(['id', 'travelTypeId', 'travelType'], ({ id, travelTypeId, travelType }, member: Member) => {
        const order = findOwnOrder(member, id)
        // The id has to be one of the platform's types, whereas travelType is stored just as it
        // was sent.
        const type = travelTypesOf(member.platform).find((one) => one.id === travelTypeId)
        if (!order || !type) return refused('订单不存在')
        Object.assign(order, { travelTypeId: type.id, travelType })
        return envelope(null, 200, '修改成功')
      }),
    ),
    /** 4: it belongs to an application for recuperation. */
    '/travel/travelApply/isRecuperationByOrderId': asks(['id'], ({ id }, member: Member) => {
      // The result stays undefined when the order or its application can't be found for this
      // member.
      const order = findVisibleOrder(member, id)
      return { result: order && findVisibleApplication(member, order.applyId)?.applyType }
    }),
    /** Books an order to an application that was there already. */
    '/travel/travelApply/updateApplyIdByOrderId': asks(['id', 'applyId'], (sent, member: Member) => {
      // Order and application are both checked before applyId is written, so a refusal leaves the
      // order as it was. An order that is linked already can't be moved to another application
      // this way.
      const order = findOwnOrder(member, sent.id)
      if (!order || !isUnlinked(order)) return refused('该订单不可关联', '500')
      const application = findVisibleApplication(member, sent.applyId)
      if (!application || !canHold(application, order)) return refused('该申请单不可关联此订单', '500')
      order.applyId = sent.applyId
      return envelope(null, '200')
    }),
  },
}
