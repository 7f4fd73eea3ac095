import { write } from '@/api/read'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { Missing, refusal, Refused } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import type { Params } from '@/platform/navigation'
import { applyType, flowSource } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { QarnBaseBill } from '@/utils/flow/qarn-bill'
import { readWaitingBills } from '@/utils/flow/waiting-bills'
import { modal } from '@/utils/ModalsManager'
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

/** Of an application that the workflow engine has sent back: its flow waits for its maker. */
export interface ReturnedTask {
  taskId?: Id
  processInstId?: Id
}
export const returnedTask = ({ hasStartedFlow, taskId, processInstId }: Params): ReturnedTask | undefined =>
  hasStartedFlow ? { taskId, processInstId } : undefined

/** Whatever ends or goes on leaves its maker's list. */
export const isWaiting = async ({ taskId }: ReturnedTask): Promise<boolean> =>
  (await readWaitingBills(flowSource.qarn)).some((bill) => looseEqual(bill.taskId, taskId))

/** Ends the flow of an application that the workflow engine has sent back. */
export async function repealApply(
  { stored }: Pick<ApplyForm, 'stored'>,
  billTypeId: string,
  task: ReturnedTask,
): Promise<string | undefined> {
  if (!(await asks(stored!, 'repealConfirmTips'))) return undefined
  const { id } = stored!
  const bill = flowHelper.billInit({ billTypeId, flowSource: flowSource.qarn }) as QarnBaseBill
  const terminate = async () => {
    const reason = refusal('qarnTerminate', await bill.terminate(stored!, { ...task, businessKey: id }))
    if (reason !== undefined) throw new Refused(reason || getLan('services.servicesError'))
  }
  const hasEnded = async () => !(await isWaiting(task))
  return (await end(terminate, hasEnded, text('repealing'))) ? text('tipsMessage.repealSuccess') : undefined
}
