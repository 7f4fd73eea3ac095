import { onBeforeUnmount, watch } from 'vue'
import type { TrainOrder } from '@/api/records/train-order'
import { looseEqual } from '@/utils/commonUtil'
import { trainStatus, underWay } from '@/utils/train/order'
import { tellTrainChanged } from './actions'
import { findTrainOrder, isIn } from './record'

const [FIRST_LOOK, LAST_WAIT] = [3000, 60_000]

/** The railway takes some seconds to find a seat or to make a ticket: whoever looks at the order sees how that ends. */
export function useRailwayWord(orderOf: () => TrainOrder | undefined): void {
  let timer: ReturnType<typeof setTimeout> | undefined

  const lookLater = (order: TrainOrder, wait: number): void => {
    timer = setTimeout(async () => {
      const { orderStatus } = await findTrainOrder(order.id).catch(() => order)
      if (!timer || orderOf() !== order) return
      if (!looseEqual(orderStatus, order.orderStatus)) tellTrainChanged()
      else if (wait < LAST_WAIT) lookLater(order, wait * 1.5)
    }, wait)
  }
  const stop = (): void => {
    clearTimeout(timer)
    timer = undefined
  }
  watch(
    orderOf,
    (order) => {
      stop()
      if (!order) return
      if (isIn(order, ...underWay)) lookLater(order, FIRST_LOOK)
      // A seat that nobody confirms is lost.
      const rest = Number(order.payLastTimeSec)
      if (isIn(order, trainStatus.held) && rest > 0) lookLater(order, rest + FIRST_LOOK)
    },
    { immediate: true },
  )
  onBeforeUnmount(stop)
}
