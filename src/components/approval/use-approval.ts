import { computed, reactive, watchEffect } from 'vue'
import type { WaitingBill } from '@/api/records/approval'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { emit } from '@/platform/events'
import { getLoginContextSync, loginContext } from '@/session'
import { kindOfBill } from '@/utils/application-kinds'
import { flowSource } from '@/utils/common'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import type { Outcome } from '@/utils/flow/flow-bill'
import { decision } from '@/utils/flow/bill-kinds'
import { readNewestDecided } from '@/utils/flow/decided-bills'
import { flowHelper } from '@/utils/flow/flowHelper'
import type {
  ApprovalAction,
  ApprovalLink,
  ApprovalPayload,
  BillRecord,
  BillTraveller,
} from '@/utils/flow/records'
import { modal, withLoading } from '@/utils/ModalsManager'
import { isAboutBill, readWaitingBills } from '@/utils/flow/waiting-bills'
import { tellFailure } from '@/utils/tell-failure'

/** The decision of whoever has opened a bill: `ApprovalOpinion` and `ApprovalButtons` show it. */
export interface Approval {
  /** Nobody else decides anything: the platform's own list of what waits has the last word. */
  isMine: boolean
  /** Where that couldn't be read, so that nobody knows whose it is: reads it once more. */
  findOut?(): Promise<void>
  isBusy: boolean
  opinion: string
  /** Whether a rejection has a place for its reason. */
  takesReason: boolean
  /** Travellers who will book flights without a further approval: the approver has to confirm them. */
  flights: BillTraveller[]
  answerFlights(isConfirmed: boolean): void
  /** Asked before a rejection's reason, which nobody types in vain; why nothing can be decided any more has been told. */
  isOpen(): Promise<boolean>
  agree(): Promise<unknown>
  reject(): Promise<unknown>
}

export type Verdict = 'agree' | 'reject'

interface Task {
  link: ApprovalLink
  billType: string
  record: BillRecord
  /** What the decision about an order says besides: its prices, who approves. */
  action?: ApprovalAction
}

interface Decision {
  isMine(): boolean
  /** Why nobody decides about it any more. */
  findObjection(verdict: Verdict): Promise<Outcome | undefined>
  send(verdict: Verdict): Promise<Outcome>
  /** Whether this person has taken it: over a connection that breaks, a browser sends twice, and the copy is refused. */
  isTaken(verdict: Verdict): Promise<boolean>
  /** What was sent last counts, though its answer was lost. */
  arrived?(): void
  /** Reads the bill anew when the decision was refused, or may have arrived without an answer. */
  refresh(): Promise<unknown>
}

/** A decision that is taken once, however it ends. */
export function useDecision({ isMine, findObjection, send, isTaken, arrived, refresh }: Decision): Approval {
  const approval: Approval = reactive({
    isMine: computed(isMine),
    isBusy: false,
    opinion: '',
    takesReason: true,
    flights: [],
    answerFlights() {},
    isOpen: () => attempt('reject', async () => 'done'),
    agree: () => attempt('agree', () => decide('agree')),
    reject: () => attempt('reject', () => decide('reject')),
  })

  /** The lists below know no more of it than this page. */
  async function readAnew(): Promise<void> {
    emit('aprveRefreshData')
    await refresh()
  }

  function tellTaken(): void {
    arrived?.()
    modal.showToast('该单据已处理')
  }

  async function decide(verdict: Verdict): Promise<Outcome> {
    const outcome = await send(verdict)
    if (typeof outcome === 'string') return outcome
    const isCopy = await withLoading(isTaken(verdict), getLan('common_button.processing')).catch(() => false)
    if (!isCopy) return outcome
    await readAnew()
    tellTaken()
    return 'done'
  }

  /** The platform says first whether it still waits. True unless something has stopped the work. */
  async function attempt(verdict: Verdict, work: () => Promise<Outcome>): Promise<boolean> {
    if (!approval.isMine || approval.isBusy) return false
    approval.isBusy = true
    try {
      const outcome = (await withLoading(findObjection(verdict), getLan('loading'))) ?? (await work())
      if (typeof outcome === 'string') return outcome === 'done'
      void modal.showAlert(getLan('tips'), outcome.complaint)
      await readAnew()
      return false
    } catch (failure) {
      await withLoading(readAnew(), getLan('common_button.processing'))
      // Nobody is asked to try again what has arrived all the same. Whoever is no longer logged in can't know that.
      if (approval.isMine || !getLoginContextSync()) tellFailure(failure)
      else tellTaken()
      // A fault of our own is the error hook's.
      if (failure instanceof Error) throw failure
      return false
    } finally {
      approval.isBusy = false
    }
  }

  return approval
}

/** Whoever is asked who follows, or about a budget, may answer the next morning: later than this, the bill is read again. */
const SOON = 60_000

/** The decision about a bill that goes through one of the approval flows. `task`: what waits, if anything does. */
export function useApproval(
  task: () => Task | undefined,
  refresh: () => Promise<unknown>,
  /** What speaks against it besides the list of what waits. */
  findOwnObjection: Decision['findObjection'] = async () => undefined,
  findOut: () => Approval['findOut'] = () => undefined,
): Approval {
  let followUp: (() => void) | undefined
  const approval = useDecision({
    isMine,
    findObjection,
    send,
    isTaken: (verdict) => hasDecided(task()!.link, verdict),
    arrived: () => followUp?.(),
    refresh,
  })
  approval.opinion = getLan('flow_travel.suggestDefault')
  watchEffect(() => {
    approval.findOut = findOut()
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

  async function findObjection(verdict: Verdict): Promise<Outcome | undefined> {
    const [ofList, own] = await Promise.all([objectionTo(task()!.link), findOwnObjection(verdict)])
    // What the bill's own page has told already isn't told in other words.
    return own === 'given-up' ? own : (ofList ?? own)
  }

  async function send(verdict: Verdict): Promise<Outcome> {
    const given = task()!
    const payload = payloadOf(given)
    const bill = flowOf(given)
    followUp = verdict === 'agree' ? () => bill.afterAgreement(payload) : undefined
    if (verdict === 'reject') return bill.reject(payload, approval.opinion)
    approval.opinion ||= getLan('flow_travel.button.agree')
    const begun = timestamp()
    const findLateObjection = async () => (timestamp() - begun > SOON ? findObjection(verdict) : undefined)
    return bill.agree(payload, approval.opinion, confirmFlights, findLateObjection)
  }

  return approval
}

const flowOf = ({ billType: billTypeId, link }: Task) =>
  flowHelper.billInit({ billTypeId, flowSource: link.flowSource })

/** The step as the list of what waits has it. One that was decided is gone from there, whatever the address still says. */
export async function findWaiting(link: ApprovalLink): Promise<WaitingBill | undefined> {
  const { costCenterId } = link
  const bills = await readWaitingBills(link.flowSource)
  return bills.find(
    (bill) =>
      isAbout(bill, link) &&
      // Host apps don't always name it, and the engine's tasks have ids of their own.
      (link.flowSource === flowSource.qarn ||
        isNullOrUndefined(costCenterId) ||
        looseEqual(bill.costCenterId, costCenterId)),
  )
}

/** Whether this person has taken this decision, and nothing waits any more. */
async function hasDecided(link: ApprovalLink, verdict: Verdict): Promise<boolean> {
  if (await findWaiting(link)) return false
  const newest = await readNewestDecided(link.flowSource, decision[verdict])
  return newest.some((bill) => isAbout(bill, link))
}

function isAbout(
  bill: WaitingBill,
  { id, aprvCid = id, aprvType, taskId, flowSource: source }: ApprovalLink,
) {
  // Whoever has made the address can write the task of one bill into it, and the id of another.
  if (source === flowSource.qarn) return looseEqual(bill.taskId, taskId) && isAboutBill(bill, id)
  return isOfType(bill, aprvType) && isAboutBill(bill, aprvCid)
}

/** Orders, applications and costs are numbered apart. An application's row may name another type than its record. */
const isOfType = ({ type }: WaitingBill, wanted?: Id): boolean =>
  isNullOrUndefined(wanted) || looseEqual(type, wanted) || !!(kindOfBill(type) && kindOfBill(wanted))

/** For a decision about a step of that list. */
export const objectionTo = async (link: ApprovalLink): Promise<Outcome | undefined> =>
  (await findWaiting(link)) ? undefined : { complaint: '该单据已取消或已处理，无需审批' }

/** An approver acts only on the share of his or her own cost centre. */
export function payloadOf({ link, record, action }: Omit<Task, 'billType'>): ApprovalPayload {
  const { cid, id: billId, billCostCenters, travelApplyDetail } = record
  const { costCenterId, aprvType: billTypeID } = link
  const rows = (billCostCenters?.length ? billCostCenters : travelApplyDetail) ?? []
  const named = costCenterId ? rows.filter((row) => looseEqual(row.costCenterId, costCenterId)) : rows
  // Not every record says who pays; the step knows for whom it is taken, and who follows depends on it.
  const own = named.length || !costCenterId ? named : [{ costCenterId, billId }]
  const { userCnName, userDisplayName } = loginContext()
  const costCenterName = own[0]?.costCenterName
  const passengerList = record.passengerList ?? [{ cid, costCenterId, costCenterName, billId, billTypeID }]
  return {
    billData: { ...record, passengerList, billCostCenters: own },
    transParams: { ...link, aprvUserName: userCnName ?? link.aprvUserName },
    aprvInfo: { userCnName: userDisplayName, ...action },
  }
}
