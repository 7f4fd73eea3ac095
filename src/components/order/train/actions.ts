import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'
import type { Action } from '@/components/form/action'
import type { OrderViewer } from '@/components/order/viewer'
import { getLan, type TextKey } from '@/locales'
import { pageNav, type Address } from '@/platform/navigation'
import { loginContext } from '@/session'
import { orderType } from '@/utils/common'
import {
  goBookReturnTrip,
  isShowOptOrderBtn,
  isShowReturnBtn,
  type BookedTrip,
} from '@/utils/common-buession'
import { getNowFormatDate } from '@/utils/DateUtil'

/** What can be done with a train order. */

export interface TrainOrder extends BookedTrip {
  id: Id
  orderNum?: string
  orderType?: string
  startDate?: string
  /** Who booked it, and who travels. */
  userId?: Id
  replaceUserId?: Id
}

export interface TrainViewer extends OrderViewer {
  /** What must be known before a ticket is changed or given back. False: the person thinks better of it. */
  remind(): Promise<boolean>
}

interface Rule {
  text: TextKey
  isOffered(order: TrainOrder, viewer: TrainViewer): boolean
  run(order: TrainOrder, viewer: TrainViewer): Promise<unknown>
}

const ISSUED = 1
/** A ticket can be changed, and given back, to the end of the day on which the train leaves. */
const isOpen = ({ orderStatus, startDate = '' }: TrainOrder): boolean =>
  codeIs(orderStatus, ISSUED) && startDate.slice(0, 10) >= getNowFormatDate()

const openForm =
  (url: Address): Rule['run'] =>
  async ({ id: orderId, orderNum }, { remind, from: fromPage }) => {
    if (await remind()) await pageNav.navigateTo({ url, params: { orderId, orderNum, fromPage } })
  }

const rules: Rule[] = [
  {
    text: 'trips.btnContent.change',
    isOffered: (order) => isOpen(order) && order.orderType !== orderType.G,
    run: openForm('/src/pages/package-train/train-apply-change/train-apply-change'),
  },
  {
    text: 'trips.btnContent.refund',
    isOffered: isOpen,
    run: openForm('/src/pages/package-train/train-apply-refund/train-apply-refund'),
  },
  {
    text: 'trips.btnContent.transferStation',
    isOffered: (_, { callCar }) => !!callCar,
    run: async (order, { callCar }) => callCar?.(order),
  },
  {
    text: 'trips.btnContent.bookReturnTrip',
    isOffered: (order, { canReturn }) => !!canReturn && isShowReturnBtn(order),
    run: (order) => goBookReturnTrip([order, loginContext(), pageNav]),
  },
]

/** In the order in which they are wanted. Who neither travels nor has booked it does nothing with it. */
export const trainActions = (order: TrainOrder, viewer: TrainViewer): Action[] =>
  isShowOptOrderBtn(viewer, order.replaceUserId, order.userId)
    ? rules
        .filter(({ isOffered }) => isOffered(order, viewer))
        .map(({ text, run }) => ({ text: getLan(text), run: () => run(order, viewer) }))
    : []
