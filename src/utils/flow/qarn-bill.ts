import type { Id } from '@/api/records/common'
import httpService from '@/api'
import { refusal, type AnswerOf } from '@/api/refusal'
import { getLan } from '@/locales'
import type { LoginContext } from '@/session'
import { billTypeTravel, flowSource } from '@/utils/common'
import { amountToApprove } from '@/utils/flight/order-amounts'
import { withLoading } from '@/utils/ModalsManager'
import { confirmsFlights } from './apply-bill'
import { applicationTypes } from './bill-kinds'
import { FlowBill, isNamedApprover, type ConfirmFlights, type Outcome } from './flow-bill'
import { renewSnapshot } from './snapshot'
import type { ApprovalLink, ApprovalPayload, BillRecord } from './records'

/** One step in the workflow engine, and what the approver says to it. */
export interface EngineAction {
  taskId?: Id
  processInstId?: Id
  businessKey?: Id
  opinion?: string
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

  protected async sendAgreement(
    payload: ApprovalPayload,
    opinion: string,
    confirmFlights: ConfirmFlights,
    findObjection: () => Promise<Outcome | undefined>,
  ): Promise<Outcome> {
    const { billData } = payload
    if (this.isApplication() && !(await confirmsFlights(billData, confirmFlights))) return 'given-up'
    const objection = await withLoading(findObjection())
    if (objection) return objection
    return judge('qarnComplete', this.qarnComplete(payload, stepOf(payload, opinion)))
  }

  private isApplication(): boolean {
    return applicationTypes.includes(this.billType)
  }

  override afterAgreement({ billData: { id, cid }, transParams }: ApprovalPayload): void {
    if (this.isApplication()) void renewSnapshot({ id, cid, userId: transParams?.uid })
  }

  /** The engine could also send a bill back by one step; a rejection ends its flow. */
  protected sendRejection(payload: ApprovalPayload, opinion: string): Promise<Outcome> {
    return judge('qarnTerminate', this.terminate(payload, stepOf(payload, opinion)))
  }

  qarnComplete(payload: ApprovalPayload, task: EngineAction) {
    return httpService.qarnComplete({
      ...ofTask(payload, task),
      ...withAmount(this.billType, payload, task.opinion),
    })
  }

  qarnRollback(payload: ApprovalPayload, task: EngineAction) {
    return httpService.qarnRollback(ofTask(payload, task))
  }

  /** Rejects a bill for good; its maker withdraws it the same way, with the bill itself in place of the payload. */
  terminate(given: ApprovalPayload | BillRecord, task: EngineAction) {
    const payload = 'billData' in given ? given : { billData: given }
    return httpService.qarnTerminate({
      ...ofTask(payload, task),
      ...withAmount(this.billType, payload, task.opinion || '驳回'),
    })
  }
}

const stepOf = ({ transParams }: ApprovalPayload, opinion: string): EngineAction => ({
  processInstId: transParams?.processInstId,
  opinion,
})

async function judge<Call extends 'qarnComplete' | 'qarnTerminate'>(
  call: Call,
  step: Promise<AnswerOf<Call>>,
): Promise<Outcome> {
  const reason = refusal(call, await withLoading(step, getLan('common_button.processing')))
  return reason === undefined ? 'done' : { complaint: reason || getLan('services.servicesError') }
}

/** The record keeps the sum that the approver has read. */
const flightAmounts = ({ billData }: ApprovalPayload) => [
  amountToApprove(billData as Parameters<typeof amountToApprove>[0]),
  billData.discount,
]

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
