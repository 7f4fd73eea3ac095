import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { TrainOrder } from '@/api/records/train-order'
import { Refused } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { timestamp } from '@/platform/clock'
import { orderType } from '@/utils/common'
import { formatDate } from '@/utils/date-format'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { reached, sendOnce } from '@/utils/sending-once'
import { trainStatus } from '@/utils/train/order'
import { confirmCancel } from '../cancel'
import { findTrainOrder, isIn } from './record'

/** Seats that the railway holds until somebody confirms them. The travellers of one booking keep or lose them together. */

const text = textsOf('train_order_detail')
const lines = (name: Parameters<typeof text>[0]): string => text(name).replace(/<br\s*\/?>/g, '\n')

/** Fails where the seats aren't held any more: then the cards are out of date. */
const countOf = async ({ id }: TrainOrder, tell: () => void): Promise<number> => {
  try {
    return Number(await withLoading(retryOnce(() => read.countSupplierOriginalOrder({ id }))))
  } catch (failure) {
    if (failure instanceof Refused) tell()
    throw failure
  }
}

const { paying, paid, issuing, issued } = trainStatus
/** A seat that is no longer held may just as well be lost. */
const isOwned = async (id: Id): Promise<boolean> =>
  isIn(await findTrainOrder(id), paying, paid, issuing, issued)

export async function giveUpSeats(order: TrainOrder, tell: () => void): Promise<boolean> {
  const concernsOthers = (await countOf(order, tell)) > 1 && order.orderType === orderType.O
  const { cancelled, changeCancelled } = trainStatus
  return confirmCancel(order.id, {
    question: lines(concernsOthers ? 'cancelTips' : 'cancelOneTips'),
    call: write.cancelOrderForTmc,
    isCancelled: async () => isIn(await findTrainOrder(order.id), cancelled, changeCancelled),
    tell,
  })
}

/** A change concerns its own traveller only. */
export async function confirmSeats(order: TrainOrder, tell: () => void): Promise<void> {
  const { id } = order
  if (order.orderType !== orderType.G && (await countOf(order, tell)) > 1) {
    const words = { confirmText: text('sureConfirm'), cancelText: text('close') }
    if (!(await modal.showConfirm(getLan('tips'), lines('confirmTips'), words)).confirm) return
  }
  const sending = sendOnce(
    () => write.payOrderForTmc({ id }),
    reached(() => isOwned(id)),
  )
  try {
    await withLoading(sending, text('submiting'))
    modal.showToast(text('operateSuccess'), 'success')
  } finally {
    // Whatever it says, the cards may be out of date.
    tell()
  }
}

/** Until when the seat is held, HH:mm by the phone's clock. `readAt`: when the platform said how long that is. */
export const heldUntil = ({ payLastTimeSec }: TrainOrder, readAt = timestamp()): string =>
  Number(payLastTimeSec) > 0 ? formatDate(readAt + Number(payLastTimeSec), 'HH:mm') : ''
