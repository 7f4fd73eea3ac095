import { write } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { EngineTask } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { Missing, refusal, Refused } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import { applyType, flowSource } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { QarnBaseBill } from '@/utils/flow/qarn-bill'
import { isAboutBill, readWaitingBills } from '@/utils/flow/waiting-bills'
import { modal, withLoading } from '@/utils/ModalsManager'
import { end, readApplication } from './actions'
import type { ApplyForm } from './apply-form'

const text = textsOf('travel_apply')
async function asks(
  { applyType: kind }: TravelApply,
  question: 'deleteConfirmTips' | 'repealConfirmTips',
): Promise<boolean> {
  const of = looseEqual(kind, applyType.car) ? 'carApply' : 'travel_apply'
  return (await modal.showConfirm(getLan('tips'), getLan(`${of}.${question}`))).confirm
}

/** Answers what to tell once the application is gone. */
export async function deleteApply({ stored }: Pick<ApplyForm, 'stored'>): Promise<string | undefined> {
  if (!(await asks(stored!, 'deleteConfirmTips'))) return undefined
  const id = stored!.id!
  const request = { id, reason: 'delete', travelApplyUsers: [], travelApplyDetail: [] }
  if (
    !(await end(
      () => write.deleteTravelApplyById(request),
      () => isGone(id),
      text('deleting'),
    ))
  )
    return undefined
  emit('applicationDeleted', id)
  return text('tipsMessage.deleteSuccess')
}

async function isGone(id: Id): Promise<boolean> {
  try {
    await readApplication(id)
    return false
  } catch (failure) {
    if (failure instanceof Missing) return true
    throw failure
  }
}

/**
 * The step by which the workflow engine has sent an application back to its maker. Whatever ends or goes on has none any
 * more. An address that names a step may name that of another bill.
 */
export async function findReturned(id: Id): Promise<EngineTask | undefined> {
  const bills = await readWaitingBills(flowSource.qarn)
  return bills.find((bill) => bill.qarnTask?.firstActivity && isAboutBill(bill, id))?.qarnTask
}

/** Ends the flow of an application that the workflow engine has sent back. */
export async function repealApply(
  { stored }: Pick<ApplyForm, 'stored'>,
  billTypeId: string,
): Promise<string | undefined> {
  if (!(await asks(stored!, 'repealConfirmTips'))) return undefined
  const id = stored!.id!
  const step = await withLoading(findReturned(id), text('repealing'))
  // On another phone it was ended, or submitted anew.
  if (!step) return '该单据已处理'
  const { taskId, processInstId } = step
  const bill = flowHelper.billInit({ billTypeId, flowSource: flowSource.qarn }) as QarnBaseBill
  const terminate = async () => {
    const ended = await bill.terminate(stored!, { taskId, processInstId, businessKey: id })
    const reason = refusal('qarnTerminate', ended)
    if (reason !== undefined) throw new Refused(reason || getLan('services.servicesError'))
  }
  const hasEnded = async () => !(await findReturned(id))
  return (await end(terminate, hasEnded, text('repealing'))) ? text('tipsMessage.repealSuccess') : undefined
}
