/*
 * Describes train tickets as one Kind, joining the status lists kept here with the rules for
 * leaving, giving up and concluding. An order that is held, in review or being refunded is in
 * neither list, so it counts neither as ended nor as a trip.
 */
import {
  concludeTrain,
  giveUp,
  hasLeft,
  leavesAt,
  trainStatus,
  type TrainOrder,
} from '../rules/train-orders.ts'
import { asBooked } from '../data/train-ticket.ts'
import { orderKind } from '../state/orders.ts'
import { holdsSeat } from '../state/trains.ts'
import type { Kind } from './kind.ts'

const { notIssued, refunded, cancelled, paidBack, changed, notChanged, changeCancelled } = trainStatus
const ended: string[] = [notIssued, refunded, cancelled, paidBack, changed, notChanged, changeCancelled]
/** A ticket is good until another one has taken its place. */
const valid: string[] = [trainStatus.issued, trainStatus.changing]

export const train: Kind<TrainOrder> = {
  typeId: orderKind.train,
  names: { O: '火车订单', G: '火车改签', T: '火车退票' },
  billType: () => '10004',
  ordinary: {
    orderStatus: trainStatus.issued,
    flightNum: 'G107',
    takeoffTime: '08:05',
    landingTime: '13:38',
    cabinName: '二等座',
    totalAmount: 553,
  },
  complete: asBooked,
  // Its number and its cities stand with all else that was booked.
  details: ({ flightNum: _number, dCityName: _from, aCityName: _to, ...order }) => order,
  isUnpaid: ({ orderStatus }) => orderStatus === trainStatus.held,
  hasEnded: ({ orderStatus }) => ended.includes(orderStatus),
  isGoingBack: ({ orderStatus }) => orderStatus === trainStatus.refunding,
  // A refund row is not a trip, whatever its status.
  isTrip: ({ orderStatus, orderType }) => orderType !== 'T' && valid.includes(orderStatus),
  takesPlace: holdsSeat,
  title: ({ dCityName, aCityName }) => `${String(dCityName)}-${String(aCityName)}`,
  conclude: concludeTrain,
  canBeCancelled: ({ orderStatus }) => orderStatus === trainStatus.inReview,
  cancel: giveUp,
  startOf: leavesAt,
  closedBecause: '列车已发车，该订单已自动关闭',
  // The empty string means no objection. Status is checked first, so the later rules see issued
  // tickets only. Departure matters just for wishes other than a change, and an issued G order can
  // still be refunded before its train leaves.
  refusalOf(_, order, wish) {
    if (order.orderStatus !== trainStatus.issued) return '该车票不可退改'
    if (wish === 'change') return order.orderType === 'G' ? '该车票已改签过，不可再次改签' : ''
    return hasLeft(order) ? '已过列车发车时间，不允许退票' : ''
  },
}
