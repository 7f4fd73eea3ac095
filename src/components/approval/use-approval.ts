import { computed, reactive, watchEffect } from 'vue'
import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import { loginContext } from '@/session'
import { flowSource } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { tellRefusal, type Outcome } from '@/utils/flow/flow-bill'
import { flowHelper } from '@/utils/flow/flowHelper'
import type {
  ApprovalAction,
  ApprovalLink,
  ApprovalPayload,
  BillRecord,
  BillTraveller,
} from '@/utils/flow/records'
import { modal, withLoading } from '@/utils/ModalsManager'
import { readWaitingBills } from '@/utils/flow/waiting-bills'
import { tellFailure } from '@/utils/tell-failure'

/** The decision of whoever has opened a bill: `ApprovalOpinion` and `ApprovalButtons` show it. */
export interface Approval {
  /** Nobody else decides anything: the platform's own list of what waits has the last word. */
  isMine: boolean
  isBusy: boolean
  opinion: string
  /** Whether a rejection has a place for its reason. */
  takesReason: boolean
  /** Travellers who will book flights without a further approval: the approver has to confirm them. */
  flights: BillTraveller[]
  answerFlights(isConfirmed: boolean): void
  agree(): Promise<void>
  reject(): Promise<void>
}

type Verdict = 'agree' | 'reject'

interface Task {
  link: ApprovalLink
  billType: string
  record: BillRecord
  /** What the decision about an order says besides: its prices, who approves. */
  action?: ApprovalAction
}

/**
 * A decision that is taken once, however it ends: `send` tells a refusal by itself, and `refresh` reads the bill anew when
 * it was refused, or may have arrived without an answer.
 */
export function useDecision(
  isMine: () => boolean,
  send: (verdict: Verdict) => Promise<Outcome>,
  refresh: () => Promise<unknown>,
): Approval {
  const approval: Approval = reactive({
    isMine: computed(isMine),
    isBusy: false,
    opinion: '',
    takesReason: true,
    flights: [],
    answerFlights() {},
    agree: () => decide('agree'),
    reject: () => decide('reject'),
  })

  /** The lists below know no more of it than this page. */
  async function readAnew(): Promise<void> {
    emit('aprveRefreshData')
    await refresh()
  }

  async function decide(verdict: Verdict): Promise<void> {
    if (!approval.isMine || approval.isBusy) return
    approval.isBusy = true
    try {
      if ((await send(verdict)) === 'refused') await readAnew()
    } catch (failure) {
      await withLoading(readAnew(), getLan('common_button.processing'))
      // Nobody is asked to try again what has arrived all the same.
      if (approval.isMine) tellFailure(failure)
      else modal.showToast('该单据已处理')
      // A fault of our own is the error hook's.
      if (failure instanceof Error) throw failure
    } finally {
      approval.isBusy = false
    }
  }

  return approval
}

/** The decision about a bill that goes through one of the approval flows. `task`: what waits, if anything does. */
export function useApproval(
  task: () => Task | undefined,
  refresh: () => Promise<unknown>,
  isCurrent: () => Promise<boolean> = async () => true,
): Approval {
  const approval = useDecision(isMine, send, refresh)
  approval.opinion = getLan('flow_travel.suggestDefault')
  watchEffect(() => {
    const given = task()
    approval.takesReason = !given || flowOf(given).takesReason(given.record)
  })

  function isMine(): boolean {
    const given = task()
    return !!given && flowOf(given).isApprover(given.link, loginContext(), given.record)
  }

  const confirmFlights = (travellers: BillTraveller[]): Promise<boolean> =>
    new Promise((resolve) => {
      approval.flights = travellers
      approval.answerFlights = (isConfirmed) => {
        approval.flights = []
        resolve(isConfirmed)
      }
    })

  /** Why nobody decides about it any more; known before the approver is asked for anything. */
  async function objectionTo({ link }: Task): Promise<string> {
    const [isWaiting, isSame] = await Promise.all([isInToDoList(link), isCurrent()])
    if (!isWaiting) return '该单据已取消或已处理，无需审批'
    // Whoever has read one trip agrees to no other that stands in its place by now.
    return isSame ? '' : '单据内容已变更，请核对后重新审批'
  }

  async function send(verdict: Verdict): Promise<Outcome> {
    const given = task()!
    const objection = await withLoading(objectionTo(given), getLan('loading'))
    if (objection) return tellRefusal(objection)
    const payload = payloadOf(given)
    if (verdict === 'reject') return flowOf(given).reject(payload, approval.opinion)
    approval.opinion ||= getLan('flow_travel.button.agree')
    return flowOf(given).agree(payload, approval.opinion, confirmFlights)
  }

  return approval
}

const flowOf = ({ billType: billTypeId, link }: Task) =>
  flowHelper.billInit({ billTypeId, flowSource: link.flowSource })

/** A step that was decided is gone from the list, whatever the address still says. */
export async function isInToDoList(link: ApprovalLink): Promise<boolean> {
  const { id, aprvCid = id, costCenterId, taskId } = link
  const isInEngine = link.flowSource === flowSource.qarn
  const bills = await readWaitingBills(link.flowSource)
  return bills.some((bill) =>
    isInEngine
      ? looseEqual(bill.taskId, taskId)
      : [bill.cid, bill.billId].some((one) => looseEqual(one, aprvCid)) &&
        // Host apps don't always name it.
        (isNullOrUndefined(costCenterId) || looseEqual(bill.costCenterId, costCenterId)),
  )
}

/** An approver acts only on the share of his or her own cost centre. */
function payloadOf({ link, record, action }: Task): ApprovalPayload {
  const { cid, id: billId, travelApplyDetail } = record
  const rows = record.billCostCenters ?? travelApplyDetail ?? []
  const own = link.costCenterId
    ? rows.filter(({ costCenterId }) => looseEqual(costCenterId, link.costCenterId))
    : rows
  const { costCenterId, aprvType: billTypeID } = link
  const costCenterName = own[0]?.costCenterName
  const passengerList = record.passengerList ?? [{ cid, costCenterId, costCenterName, billId, billTypeID }]
  return {
    billData: { ...record, passengerList, billCostCenters: own },
    transParams: { ...link, aprvUserName: loginContext().userCnName ?? link.aprvUserName },
    aprvInfo: action,
  }
}
