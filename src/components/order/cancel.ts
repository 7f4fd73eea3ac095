import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { isMoneyStillDue } from '@/components/payment/paid-here'
import { getLan, textsOf } from '@/locales'
import { flowSource } from '@/utils/common'
import { flowHelper } from '@/utils/flow/flowHelper'
import { modal, withLoading } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'

interface Cancelling {
  question: string
  /** Cancels it, and throws the platform's refusal: one of `write`. */
  call: (order: { id: Id }) => Promise<unknown>
  /** How the order stands by now: after a lost answer nobody else knows. */
  isCancelled(): Promise<boolean>
  /** Tells the lists and cards that show the order. */
  tell(): void
}

const text = textsOf('train_order_detail')

/** Whoever is asked whether to cancel could take "取消" for either answer. */
export const cancelWords = () => ({ confirmText: text('sureCancel'), cancelText: text('close') })

/** Asks first. True once it is cancelled; a refusal has been told by then. */
export async function confirmCancel(
  id: Id,
  { question, call, isCancelled, tell }: Cancelling,
): Promise<boolean> {
  if (!(await isMoneyStillDue(id))) return false
  if (!(await modal.showConfirm(getLan('tips'), question, cancelWords())).confirm) return false
  try {
    await withLoading(
      sendOnce(() => call({ id }), reached(isCancelled)),
      text('canceling'),
    )
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    await modal.showAlert(text('cancelFail'), failure.reason, { confirmText: text('iKnow') })
    return false
  } finally {
    // Whatever it says, the cards may be out of date.
    tell()
  }
  modal.showToast(text('cancelSuccess'), 'success')
  return true
}

/** The same for an order under approval: the workflow engine cancels what it approves, `call` all others. */
export const cancelOrder = (id: Id, { call, ...rest }: Cancelling): Promise<boolean> =>
  confirmCancel(id, {
    ...rest,
    async call(order) {
      const flow = await flowHelper.getQArnInfo(id)
      return flow.flowSource === flowSource.qarn ? write.qarnCancelOrder(order) : call(order)
    },
  })
