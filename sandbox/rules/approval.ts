import type { Member } from '../area.ts'
import { findApplication, type Application } from '../state/applications.ts'
import { stamp } from '../state/clock.ts'
import { findCompany } from '../state/companies.ts'
import { confirmationsOf } from '../state/cost-confirmations.ts'
import { flowsOf, log, logOf, verdict, type Entry, type Flow, type Turn } from '../state/flows.ts'
import { ordersOf } from '../state/orders.ts'
import { send } from '../state/messages.ts'
import { findPerson, rankOf } from '../state/people.ts'
import { newId, type Platform } from '../state/platform.ts'
import { billsOf, findBill, type Bill } from './bills.ts'

/** Each cost centre has its approvers, one after the other. Nobody approves what he or she has made. */
const lineOf = (platform: Platform, { cid, userId }: Maker, costCenterId: string): string[] =>
  findCompany(platform, cid)
    ?.costCenters.find(({ id }) => id === costCenterId)
    ?.approvers.filter((approver) => approver !== userId) ?? []

type Maker = Pick<Bill, 'cid' | 'userId'>

/** Whether these cost centres have anybody, besides who asks, to agree. */
export const hasApprover = (platform: Platform, maker: Maker, costCenterIds: unknown[]): boolean =>
  costCenterIds.some((id) => lineOf(platform, maker, String(id)).length > 0)

/** People of this kind of rank may have an application, and nobody judges it. */
const NOT_JUDGED = 2

/** Whether anybody has to agree to a trip that these cost centres pay. Only the platform decides this. */
export function needsApproval(platform: Platform, maker: Maker, costCenterIds: unknown[]): boolean {
  if (rankOf(platform, maker.userId, maker.cid)?.isApplyRelation === NOT_JUDGED) return false
  return hasApprover(platform, maker, costCenterIds)
}

const postNames = ['部门负责人', '财务负责人']

/** One step of a cost centre's line: first the person it belongs to, then all who may stand in. */
export function postAt(platform: Platform, maker: Maker, costCenterId: string, step: number) {
  const approver = lineOf(platform, maker, costCenterId)[step]
  if (!approver) return undefined
  const { costCenters } = findCompany(platform, maker.cid)!
  const others = costCenters.flatMap(({ approvers }) => approvers).filter((userId) => userId !== maker.userId)
  return {
    postId: `${costCenterId}${step + 1}`,
    postName: postNames[step] ?? `第${step + 1}级审批人`,
    costCenterId,
    costCenterName: costCenters.find(({ id }) => id === costCenterId)!.name,
    orderNum: step + 1,
    userList: [...new Set([approver, ...others])].map((userId) => {
      const { userCnName, sex } = findPerson(platform, userId)!
      return { userId, userCnName, gender: sex }
    }),
  }
}

/** Who takes a step: the chosen one, if that person may, else the one it belongs to. */
function approverAt(platform: Platform, bill: Bill, costCenterId: string, step: number, chosen: unknown) {
  const candidates = postAt(platform, bill, costCenterId, step)?.userList ?? []
  return (candidates.find(({ userId }) => userId === String(chosen)) ?? candidates[0])?.userId
}

export function flowOf(platform: Platform, bill: Bill): Flow | undefined {
  const known = flowsOf(platform).get(bill.record)
  if (known || !bill.isInReview) return known
  const flow: Flow = {
    id: newId(platform),
    turns: bill.costCenters.map((costCenterId) => {
      const chosen = bill.chosen.find((approver) => String(approver.costCenterId) === costCenterId)
      const approver = approverAt(platform, bill, costCenterId, 0, chosen?.userId)
      return { taskId: newId(platform), costCenterId, step: 0, approver, since: bill.date }
    }),
  }
  flowsOf(platform).set(bill.record, flow)
  for (const { costCenterId } of flow.turns) {
    const entry = { flowId: flow.id, billId: bill.id, costCenterId, userId: bill.userId, date: bill.date }
    log(platform, { ...entry, state: verdict.submitted, reason: '' })
  }
  return flow
}

export interface Task {
  bill: Bill
  flow: Flow
  turn: Turn
}

/** What waits for whoever is logged in. */
export const tasksOf = ({ platform, company, user }: Member): Task[] =>
  billsOf(platform, company.cid)
    .filter((bill) => bill.isInReview)
    .flatMap((bill) => {
      const flow = flowOf(platform, bill)!
      return flow.turns
        .filter(({ approver }) => approver === user.userId)
        .map((turn) => ({ bill, flow, turn }))
    })

/** What has been done about a bill and for whom it waits, in this order. */
export function stepsOf(platform: Platform, bill: Bill): Entry[] {
  const flow = bill.isInReview ? flowOf(platform, bill) : undefined
  const waiting = (flow?.turns ?? []).flatMap(
    ({ taskId: id, approver: userId, costCenterId, since: date }) => {
      const entry = { id, flowId: flow!.id, billId: bill.id, costCenterId, reason: '', date }
      return userId ? { ...entry, userId, state: verdict.waiting } : []
    },
  )
  return [...logOf(platform).filter((entry) => entry.billId === bill.id), ...waiting]
}

/** A bill is there for whoever made it, travels on it, has had to approve it or is to push it; for others there is none. */
export function findVisibleBill({ platform, company, user }: Member, id: unknown): Bill | undefined {
  const bill = findBill(platform, company.cid, id)
  if (!bill) return undefined
  const approvers = stepsOf(platform, bill).flatMap(({ userId, waitedFor }) => [userId, waitedFor])
  const { appointManId } = bill.record as { appointManId?: unknown }
  const people = [bill.userId, ...bill.travellerIds, ...approvers, String(appointManId ?? '')]
  return people.includes(user.userId) ? bill : undefined
}

/** The same for what it says: nobody else may know, but whoever approves an order that was booked for it. */
export function findVisibleApplication(member: Member, id: string, year?: unknown): Application | undefined {
  const { platform, company } = member
  const isSeen =
    !!findVisibleBill(member, id) ||
    [...ordersOf(platform), ...confirmationsOf(platform)].some(
      (bill) => bill.applyId === id && !!findVisibleBill(member, bill.id),
    )
  return isSeen ? findApplication(platform, company.cid, id, year) : undefined
}

export const nextPost = (platform: Platform, { bill, turn }: Pick<Task, 'bill' | 'turn'>) =>
  postAt(platform, bill, turn.costCenterId, turn.step + 1)

export interface Decision {
  state: typeof verdict.agreed | typeof verdict.rejected | typeof verdict.returned
  reason?: unknown
  amount?: unknown
  userName?: string
  /** Who is to take the next step. */
  successor?: unknown
}

/** One cost centre's refusal is the end; an agreement counts when all have agreed. */
export function decide({ platform, user }: Member, { bill, flow, turn }: Task, decision: Decision): void {
  const { state, reason = '', amount, userName, successor } = decision
  const { costCenterId, taskId } = turn
  const entry = { flowId: flow.id, billId: bill.id, costCenterId, userId: user.userId, date: stamp() }
  log(platform, { ...entry, taskId, userName, state, reason: String(reason), amount })
  if (state === verdict.agreed) {
    const step = turn.step + 1
    const approver = approverAt(platform, bill, costCenterId, step, successor)
    Object.assign(turn, { step, approver, taskId: newId(platform), since: stamp() })
    if (flow.turns.every((one) => !one.approver)) conclude(platform, bill, true)
  } else {
    flow.isReturned = state === verdict.returned
    conclude(platform, bill, false, String(reason))
  }
}

function conclude(platform: Platform, bill: Bill, isAgreed: boolean, reason = ''): void {
  bill.conclude(isAgreed, reason)
  tellMaker(platform, bill, isAgreed, reason)
}

/** Whoever has made a bill hears how it has ended. */
export function tellMaker(
  platform: Platform,
  { cid, userId, name, title }: Bill,
  isAgreed: boolean,
  reason = '',
  sendDate = stamp(),
): void {
  const end = isAgreed ? '已审批通过。' : `已被驳回${reason && `：${reason}`}。`
  const newsContent = `您的${name}“${title}”${end}`
  send(platform, { cid, userId, triggerEvent: `${name}审批结果`, newsContent, sendDate })
}

export interface Decided {
  bill: Bill
  entry: Entry
}

/** What is done to a bill by whoever has made it. */
export const ofMaker: Entry['state'][] = [verdict.submitted, verdict.cancelled, verdict.withdrawn]

/** Every decision of whoever is logged in, the latest first. */
export const decisionsOf = ({ platform, company, user }: Member): Decided[] =>
  logOf(platform)
    .filter(({ userId, state }) => userId === user.userId && !ofMaker.includes(state))
    .toReversed()
    .flatMap((entry) => {
      const bill = billsOf(platform, company.cid).find(({ id }) => id === entry.billId)
      return bill ? [{ entry, bill }] : []
    })
