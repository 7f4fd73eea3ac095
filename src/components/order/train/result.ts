/*
 * Turns a train order into what the result page shows after booking. `read` fetches the order
 * afresh, takes times and places from `legOf`, and tells whether it is paid and private.
 */
import { trainStatus } from '@/utils/train/order'
import { isPrivate } from '../paid-by'
import type { ResultKind } from '../result/kinds'
import BookedTrain from './booked-train.vue'
import { findTrainOrder, isIn, trainDataOf } from './record'
import { legOf } from './ride'

export interface ShownTrain {
  trainNo?: string
  /** yyyyMMdd, or with dashes. */
  startDate?: string
  /** HH:mm, like `lastTime`, the length of the journey. */
  startTime?: string
  arriveTime?: string
  lastTime?: string
  from?: string
  to?: string
}

export const trainResult: ResultKind<ShownTrain> = {
  view: BookedTrain,
  list: '/src/pages/package-train/train-order-list/order-list/order-list',
  stillBooked: 'train_apply_refund.tipsMessage.existOtherSimilarTrainOrderTips',
  feeTip: 'toPrivate.orderResultTip',
  async read(id) {
    const order = await findTrainOrder(id)
    // `legOf` prefers the station names of the order data to the city names, and gives an empty
    // string where it finds no place.
    const { start, end } = legOf(order)
    // `isPaid` is merely the absence of the held state: an order in another state counts as paid.
    return {
      order: {
        trainNo: order.flightNum,
        startDate: order.startDate,
        startTime: start.time,
        arriveTime: end.time,
        lastTime: trainDataOf(order).lastTimeText,
        from: start.place,
        to: end.place,
      },
      isPaid: !isIn(order, trainStatus.held),
      isPrivate: isPrivate(order),
    }
  },
}
