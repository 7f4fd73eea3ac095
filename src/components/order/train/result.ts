import type { ResultKind } from '../result/kinds'
import BookedTrain from './booked-train.vue'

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
}
