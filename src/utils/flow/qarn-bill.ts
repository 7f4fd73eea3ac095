import type { Id } from '@/api/records/common'
import httpService from '@/api'
import type { ServiceResult } from '@/api/result'
import type { LoginContext } from '@/session'
import { billTypeTravel, flowSource } from '@/utils/common'
import { asksAboutFlights } from './apply-bill'
import { applicationAction, applicationTypes } from './bill-kinds'
import { FlowBill, isNamedApprover } from './flow-bill'
import { renewSnapshot } from './snapshot'
import type { ApprovalLink, ApprovalPayload, BillRecord, FlightConfirmation } from './records'

/** One step in the workflow engine, and what the approver says to it. */
export interface EngineAction {
  taskId?: Id
  processInstId?: Id
  businessKey?: Id
  opinion?: string
}

interface EnginePanel extends FlightConfirmation {
  billData: ApprovalPayload
}

/**
 * A bill whose approval the workflow engine `qarn` runs. The engine knows every step and who comes next; the bill
 * passes on what the approver does. Code 200 is success.
 */
export class QarnBaseBill extends FlowBill {
  readonly flowSource = flowSource.qarn

  /** The engine has given the named approver a task. */
  isApprover(link: ApprovalLink | undefined, context: LoginContext, _bill?: BillRecord): boolean {
    return isNamedApprover(link, context) && !!link?.taskId
  }

  /** The bill's last word before its flow starts. Pages hand it on as a plain function. */
  async beforeConfirm(): Promise<boolean> {
    return true
  }

  async beforeAgree(panel: EnginePanel): Promise<boolean> {
    if (applicationTypes.includes(this.billType)) return !asksAboutFlights(panel, panel.billData.billData)
    return this.beforeReject(panel)
  }

  async beforeReject({ billData: payload }: Pick<EnginePanel, 'billData'>): Promise<boolean> {
    if (this.billType === billTypeTravel.car) payload.aprvInfo = applicationAction(payload)
    return true
  }

  qarnComplete(payload: ApprovalPayload, task: EngineAction): Promise<ServiceResult> {
    return httpService.qarnComplete({
      ...ofTask(payload, task),
      ...withAmount(this.billType, payload, task.opinion),
    })
  }

  qarnRollback(payload: ApprovalPayload, task: EngineAction): Promise<ServiceResult> {
    return httpService.qarnRollback(ofTask(payload, task))
  }

  qarnReject(payload: ApprovalPayload, task: EngineAction): Promise<ServiceResult> {
    return httpService.qarnReject(ofTask(payload, task))
  }

  /** Rejects a bill for good; its maker withdraws it the same way, with the bill itself in place of the payload. */
  terminate(given: ApprovalPayload | BillRecord, task: EngineAction): Promise<ServiceResult> {
    const payload = 'billData' in given ? given : { billData: given }
    return httpService.qarnTerminate({
      ...ofTask(payload, task),
      ...withAmount(this.billType, payload, task.opinion || '驳回'),
    })
  }

  /** The panel leaves the page when this is through. */
  async afterAgree(payload?: ApprovalPayload): Promise<void> {
    if (!payload?.billData || !applicationTypes.includes(this.billType)) return
    const { id, cid } = payload.billData
    await renewSnapshot({ id, cid, userId: payload.transParams?.uid })
  }
}

const flightAmounts = ({ billData }: ApprovalPayload) => [billData.totalAmount, billData.discount]

const amountsOf = new Map<string, (payload: ApprovalPayload) => unknown[]>([
  [billTypeTravel.hotel, ({ aprvInfo }) => [aprvInfo?.aprvAmount, '']],
  [billTypeTravel.flight, flightAmounts],
  [billTypeTravel.flightChange, flightAmounts],
])

/** The record of approvals finds the amount behind the opinion's first "#", and a flight's discount behind the next. */
function withAmount(billType: string, payload: ApprovalPayload, opinion = '') {
  const amounts = amountsOf.get(billType)?.(payload)
  if (!amounts) return {}
  return { opinion: [opinion.replaceAll('#', '＃'), ...amounts].join('#'), jsonData: payload.aprvInfo }
}

const ofTask = ({ transParams }: ApprovalPayload, task: EngineAction): EngineAction => ({
  ...task,
  taskId: task.taskId ?? transParams?.taskId,
})
