import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import { Refused } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { flowSource } from '@/utils/common'
import { flowHelper } from '@/utils/flow/flowHelper'
import { modal, withLoading } from '@/utils/ModalsManager'

interface Cancelling {
  question: string
  /** Cancels it, and throws the platform's refusal. */
  call: (order: { id: Id }) => Promise<unknown>
  /** Tells the lists and cards that show the order. */
  tell(): void
}

const text = textsOf('train_order_detail')

/** Asks first. True once it is cancelled; what kept it from that has been told by then. */
export async function confirmCancel(id: Id, { question, call, tell }: Cancelling): Promise<boolean> {
  if (!(await modal.showConfirm(getLan('tips'), question)).confirm) return false
  try {
    await withLoading(call({ id }), text('canceling'))
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    await modal.showAlert(text('cancelFail'), failure.reason || getLan('services.servicesError'), {
      confirmText: text('iKnow'),
    })
    return false
  } finally {
    // After a lost answer only the platform knows what became of it.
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
