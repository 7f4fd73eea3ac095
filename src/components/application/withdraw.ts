import httpService from '@/api'
import type { TravelApply } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { refusal } from '@/api/refusal'
import { getLan, textsOf } from '@/locales'
import { emit } from '@/platform/events'
import type { Params } from '@/platform/navigation'
import { applyType, flowSource } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { flowHelper } from '@/utils/flow/flowHelper'
import type { QarnBaseBill } from '@/utils/flow/qarn-bill'
import { modal, withLoading } from '@/utils/ModalsManager'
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
  const request = { id: stored!.id, reason: 'delete', travelApplyUsers: [], travelApplyDetail: [] }
  const answer = await withLoading(httpService.deleteTravelApplyById(request), text('deleting'))
  const reason = refusal('deleteTravelApplyById', answer)
  if (reason === undefined) {
    emit('applicationDeleted', stored!.id!)
    return text('tipsMessage.deleteSuccess')
  }
  void modal.showAlert(getLan('tips'), reason || getLan('services.servicesError'))
  return undefined
}

/** Of an application that the workflow engine has sent back: its flow waits for its maker. */
export interface ReturnedTask {
  taskId?: Id
  processInstId?: Id
}
export const returnedTask = ({ hasStartedFlow, taskId, processInstId }: Params): ReturnedTask | undefined =>
  hasStartedFlow ? { taskId, processInstId } : undefined

/** Ends the flow of an application that the workflow engine has sent back. */
export async function repealApply(
  { stored }: Pick<ApplyForm, 'stored'>,
  billTypeId: string,
  task: ReturnedTask,
): Promise<string | undefined> {
  if (!(await asks(stored!, 'repealConfirmTips'))) return undefined
  const bill = flowHelper.billInit({ billTypeId, flowSource: flowSource.qarn }) as QarnBaseBill
  const step = bill.terminate(stored!, { ...task, businessKey: stored!.id })
  const answer = await withLoading(step, text('repealing'))
  const reason = refusal('qarnTerminate', answer)
  if (reason === undefined) return text('tipsMessage.repealSuccess')
  modal.showToast(reason || getLan('services.servicesError'))
  return undefined
}
