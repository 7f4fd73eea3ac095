import { asks, page, type Area, type Member } from '../area.ts'
import { decide, decisionsOf, flowOf, nextPost, postAt, tasksOf, type Task } from '../rules/approval.ts'
import { findBill } from '../rules/bills.ts'
import { stamp } from '../state/applications.ts'
import { logOf, verdict, type Entry } from '../state/flows.ts'
import { readParameter } from '../state/parameters.ts'
import { findPerson } from '../state/people.ts'

/** One cost centre: of a bill under review, or of one that is yet to be submitted. */
interface PostQuery {
  costCenterId: string | number
  billId?: string | number
}

const findTurn = ({ platform, company }: Member, billId: unknown, costCenterId: unknown) => {
  const bill = findBill(platform, company.cid, billId)
  const turn = bill && flowOf(platform, bill)?.turns.find((one) => one.costCenterId === String(costCenterId))
  return turn && { bill, turn }
}

function nextPosts(queries: PostQuery[], member: Member) {
  const { platform, company, user } = member
  return queries.flatMap(({ costCenterId, billId }) => {
    const underReview = billId === undefined ? undefined : findTurn(member, billId, costCenterId)
    const maker = { cid: company.cid, userId: user.userId }
    const post = underReview
      ? nextPost(platform, underReview)
      : postAt(platform, maker, String(costCenterId), 0)
    return post ?? []
  })
}

const findTask = (member: Member, billId: unknown, costCenterId?: unknown): Task | undefined =>
  tasksOf(member).find(
    ({ bill, turn }) =>
      bill.id === String(billId) && (!costCenterId || turn.costCenterId === String(costCenterId)),
  )

interface Action {
  billId: string | number
  costCenterId?: string | number
  aprvUser?: string | number
  state: number
  reason?: string
  aprvAmount?: unknown
  auditUser?: { userId?: string | number }
}

const NOT_YOURS = '该单据不在您的待审批列表中'

/** Silence is consent; a text is a complaint. */
function take(action: Action, member: Member): string | undefined {
  const task = findTask(member, action.billId, action.costCenterId)
  if (!task || String(action.aprvUser) !== member.user.userId) return NOT_YOURS
  const state = Number(action.state) === verdict.agreed ? verdict.agreed : verdict.rejected
  const { reason, aprvAmount, auditUser } = action
  decide(member, task, { state, reason, amount: aprvAmount, successor: auditUser?.userId })
  return undefined
}

const MINUTE = 60_000

function waited(since: string): string {
  const minutes = Math.floor((Date.parse(stamp()) - Date.parse(since)) / MINUTE)
  if (minutes < 60) return `已停留${Math.max(minutes, 0)}分钟`
  return minutes < 24 * 60
    ? `已停留${Math.floor(minutes / 60)}小时`
    : `已停留${Math.floor(minutes / 60 / 24)}天`
}

export const waitingRow = ({ bill, flow, turn }: Task) => ({
  ...bill.card,
  type: bill.type,
  dataType: bill.isInEngine ? 1 : 0,
  cid: bill.id,
  billId: bill.id,
  businessKey: bill.id,
  comId: bill.cid,
  costCenterId: turn.costCenterId,
  taskId: turn.taskId,
  ...(bill.isInEngine && { qarnTask: { taskId: turn.taskId, processInstId: flow.id } }),
  waitTimeCaption: waited(turn.since),
  postDatetime: turn.since,
})

export const decidedRow = ({ bill, entry }: ReturnType<typeof decisionsOf>[number]) => ({
  ...bill.card,
  type: bill.type,
  dataType: bill.isInEngine ? 1 : 0,
  billId: bill.id,
  businessKey: bill.id,
  comId: bill.cid,
  state: entry.state,
  aprvStatus: entry.state,
  aprvDate: entry.date,
})

/** What the logged-in person has decided, of some types of bill or of all. */
const history = (...types: string[]) =>
  asks(['pageNum', 'pageSize'], (query, member: Member) => {
    const wanted = types.length ? types : [query.type].filter(Boolean).map(String)
    const rows = decisionsOf(member)
      .filter(
        ({ bill, entry }) =>
          (!wanted.length || wanted.includes(bill.type)) &&
          ['', String(entry.state)].includes(String(query.state ?? '')),
      )
      .map(decidedRow)
    return page(rows, { offset: Number(query.pageNum), size: Number(query.pageSize) })
  })

const ownTasks = (member: Member) => tasksOf(member).filter(({ bill }) => !bill.isInEngine)

/** The platform's own approval flow. */
export const approval: Area = {
  members: {
    '/travel/wfPost/getNextPost': nextPosts,
    '/travel/wfPost/getFirstNodeInfo': nextPosts,
    '/travel/wfPost/checkIsLastNode': asks(['billId', 'costCenterId'], (query, member: Member) => {
      const found = findTurn(member, query.billId, query.costCenterId)
      return !!found && !nextPost(member.platform, found)
    }),
    '/travel/auditflowextend/isEnabledFlowExtend': (_, { platform, company }) =>
      readParameter(platform, company.cid, 'AUDIT_FLOW_EXTEND') === 'true',
    '/travel/travelApply/getAuditFlowExtend': (_, { company }) => ({
      result: company.costCenters
        .filter(({ approvers }) => approvers.length)
        .map(({ id }) => ({ costCenterId: id, id: `8${id}` })),
    }),

    '/travel/orderCreate/aprvBill': take,
    '/travel/orderCreate/approveTourismBill': take,
    '/travel/travelApply/aprvBill': take,
    /** Drops a pending change; the application stays as it was. */
    '/travel/travelApply/changeRejectBill': asks(['id'], ({ id }, member: Member) => {
      const task = findTask(member, id)
      return task ? decide(member, task, { state: verdict.rejected }) : NOT_YOURS
    }),
    '/travel/expenseConfirm/aprvApply'(action: Action, member) {
      const complaint = take(action, member)
      return { code: complaint ? 500 : 200, data: null, msg: complaint ?? '' }
    },

    '/travel/approverLog/getWaitApproverList': (_, member) => ownTasks(member).map(waitingRow),
    '/travel/approverLog/getWaitApproverCount': (_, member) => ownTasks(member).length,
    '/travel/approverLog/getApproverLogList': asks(['billId'], ({ billId }, member: Member) =>
      approverLog(member, billId),
    ),
    '/travel/approverLog/getApproveredListComb': history(),
    '/travel/approverLog/getApplyApproverLogPage': history('10001', '10013', '10014', '10015', '10016'),
    '/travel/approverLog/getJipiaoApproverLogPage': history('10003', '10005', '10008', '10009'),
    '/travel/approverLog/getTrainApproverLogPage': history('10004', '10010', '10011'),
    '/travel/approverLog/getJiudianApproverLogPage': history('10002', '10012'),
    '/travel/approverLog/getCarApplyApproverLogPage': history('10006'),
    '/travel/approverLog/getFyApproverLogPage': history('10007'),
  },
}

/** Whom a bill waits for, and what has been done about it; the latest first. */
function approverLog({ platform, company }: Member, billId: string) {
  const bill = findBill(platform, company.cid, billId)
  if (!bill) return []
  const shown = ({
    id,
    userId,
    costCenterId,
    state,
    reason,
    amount,
    date,
  }: Omit<Entry, 'flowId' | 'billId'>) => ({
    id,
    costCenterId,
    costCenterName: company.costCenters.find((center) => center.id === costCenterId)?.name,
    aprvUser: userId,
    aprvUserName: findPerson(platform, userId)?.userCnName,
    aprvAmount: amount,
    state,
    reason,
    aprvDate: date,
  })
  const turns = (bill.isInReview && flowOf(platform, bill)?.turns) || []
  const waiting = turns.flatMap(({ taskId: id, approver: userId, costCenterId, since: date }) =>
    userId ? shown({ id, userId, costCenterId, state: verdict.waiting, reason: '', date }) : [],
  )
  const done = logOf(platform).filter((entry) => entry.billId === bill.id)
  return [...waiting, ...done.toReversed().map(shown)]
}
