import { asks, asksAs, envelope, page, refused, type Area, type Member } from '../area.ts'
import {
  canHold,
  findOwnOrder,
  findVisibleOrder,
  isToTravel,
  isUnlinked,
  ownOrders,
  paidAs,
} from '../rules/orders.ts'
import { findVisibleApplication } from '../rules/approval.ts'
import { orderKind, type Order } from '../state/orders.ts'
import { travelTypes } from '../state/travel-types.ts'

const isUntyped = ({ travelTypeId, corpPayType }: Order): boolean => !travelTypeId && !corpPayType

const listed = (isWanted: (order: Order) => boolean) =>
  asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
    page(ownOrders(member).filter(isWanted).filter(paidAs(query)), query),
  )

/** What was booked for applications for recuperation, by their numbers. */
const stays = ({ travelApplyNumList = [] }: { travelApplyNumList?: string[] }, member: Member) =>
  page(
    ownOrders(member).filter(
      ({ typeId, applyId }) =>
        typeId === orderKind.recuperation &&
        travelApplyNumList.includes(findVisibleApplication(member, applyId)?.travelApplyNum ?? ''),
    ),
  )

/** Bookings of all kinds, and what they still lack. */
export const orders: Area = {
  members: {
    '/travel/orderCreate/findOrder': asks(
      ['id'],
      ({ id }, member: Member) => findVisibleOrder(member, id) ?? {},
    ),
    '/travel/home/getUnTravelOrder': listed(isToTravel),
    '/travel/home/getNoTravelTypeOrder': listed(isUntyped),
    '/travel/home/getNoTravelTypeOrderCount': (_, member) => ownOrders(member).filter(isUntyped).length,
    '/travel/home/getNoTravelApplyOrder': asksAs('userId', ['cid'], (_, member) =>
      ownOrders(member).filter(isUnlinked),
    ),

    '/travel/home/updateOrderTravelType': asks(['id', 'travelTypeId'], (sent, member: Member) => {
      const order = findOwnOrder(member, sent.id)
      const type = travelTypes().find(({ id }) => id === sent.travelTypeId)
      if (!order || !type) return refused('订单不存在')
      Object.assign(order, { travelTypeId: type.id, travelType: type.paramValue })
      return envelope(null, 200, '修改成功')
    }),
    /** 4: it belongs to an application for recuperation. */
    '/travel/travelApply/isRecuperationByOrderId': asks(['id'], ({ id }, member: Member) => {
      const order = findVisibleOrder(member, id)
      return { result: order && findVisibleApplication(member, order.applyId)?.applyType }
    }),
    '/travel/recuperation/orderList': stays,
    '/travel/travelApply/getRecuperationByApplyNum': stays,
    /** Books an order to an application that was there already. */
    '/travel/travelApply/updateApplyIdByOrderId': asks(['id', 'applyId'], (sent, member: Member) => {
      const order = findOwnOrder(member, sent.id)
      if (!order || !isUnlinked(order)) return refused('该订单不可关联', '500')
      const application = findVisibleApplication(member, sent.applyId)
      if (!application || !canHold(application, order)) return refused('该申请单不可关联此订单', '500')
      order.applyId = sent.applyId
      return envelope(null, '200')
    }),
  },
}
