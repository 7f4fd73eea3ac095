import httpService from '@/api'
import { codeIs } from '@/api/result'
import { globalData } from '@/global-data'
import { getLan } from '@/locales'
import { off, once } from '@/platform/events'
import { topPage } from '@/platform/navigation'
import { loginContext } from '@/session'
import { flowSource } from '@/utils/common'
import { modal } from '@/utils/ModalsManager'
import { openChoice } from './approver-choice'
import type { BaseBill } from './base-bill'
import { FlowFactory } from './bill-factory'
import { busy, isBusy } from './busy-page'
import { getOverPassengerListCostCenter } from './next-post'
import type { QarnBaseBill } from './qarn-bill'
import type { Id } from '@/api/records/common'

/** A bill in one of the two approval flows; `flowSource` tells which, to the compiler too. */
export type Bill = BaseBill | QarnBaseBill

interface BillOptions {
  billTypeId?: Id
  flowSource?: string
}

export interface FlowOfBill {
  flowSource: string
  taskId: Id
  processInstId: Id
}

/** Who does the next step in the engine. */
export interface Participant {
  activityDefId: Id
  orgId: Id
  participantId: Id
  participantType: 0
  userName: string
}

interface StartOptions<Model> {
  processDefName: string
  action?: string
  beforeConfirm(): Promise<boolean>
  beforeConfirmCallBack(start: {
    nextTaskAssignments: Participant[]
    opinion: string
    bizDataModel: Model
  }): unknown
  /** What the engine's rules know of the bill. */
  bizDataModel: Model
}

const startsInEngine = (): boolean => globalData.startFlowSource === flowSource.qarn

/** The door to the approval flows: the platform's own and the workflow engine's. */
export const flowHelper = {
  /** A bare type is a bill of the platform's own flow. */
  billInit(options: BillOptions | Id): Bill {
    const { billTypeId, flowSource: source } = typeof options === 'object' ? options : { billTypeId: options }
    return FlowFactory.instante(source).instante(String(billTypeId ?? ''))
  },

  /** Which flow runs a bill, and where it stands there. */
  async getQArnInfo(businessKey: Id): Promise<FlowOfBill> {
    const instances = startsInEngine()
      ? (await httpService.queryFlowInstanceInfo<Omit<FlowOfBill, 'flowSource'>[]>({ businessKey })).data
      : undefined
    if (!instances?.[0]) return { flowSource: flowSource.travel, taskId: '', processInstId: '' }
    const { taskId, processInstId } = instances[0]
    return { flowSource: flowSource.qarn, taskId, processInstId }
  },

  /** Empty where the company has set up no process for the type, and where bills don't start in the engine. */
  async getQArnDefaultNameByBillTypeId(billTypeId: Id): Promise<string> {
    if (!startsInEngine()) return ''
    const { rtqLoginOrgId = '' } = loginContext()
    const { data } = await httpService.getConfigByRtqOrgIdAndBillTypeId<{ processDefName?: string }>(
      rtqLoginOrgId,
      billTypeId,
    )
    return data?.processDefName ?? ''
  },

  /**
   * Starts a flow in the engine: a person chooses who does the first steps, then the callback submits the bill. The
   * choice is left out where the engine knows it. The form stays open: it closes itself when the platform has taken the
   * bill, and keeps what was entered when it has not.
   */
  async getNextNode<Model>(options: StartOptions<Model>): Promise<void> {
    const { processDefName, action, bizDataModel, beforeConfirm, beforeConfirmCallBack } = options
    const asker = topPage()?.id
    const question = { processDefName, action, bizDataModel }
    if (isBusy(asker)) return
    const answer = await busy(asker, httpService.getNextNodeQarn<unknown[]>(question))
    if (topPage()?.id !== asker) return
    if (!codeIs(answer, 200)) return modal.showToast(answer.message || getLan('services.servicesError'))
    const start = async (nextTaskAssignments: Participant[]): Promise<void> => {
      modal.hideLoading()
      if (await beforeConfirm()) beforeConfirmCallBack({ nextTaskAssignments, opinion: '', bizDataModel })
    }
    if (!answer.data?.length) return start([])
    off('nextPostApproverQarn')
    once('nextPostApproverQarn', start)
    await busy(asker, openChoice('engine', { nextPost: answer.data }, asker))
  },

  getOverPassengerListCostCenter,
}
