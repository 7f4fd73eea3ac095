import { asks, page, type Area, type Member } from '../area.ts'
import {
  decide,
  decisionsOf,
  findVisibleBill,
  flowOf,
  nextPost,
  postAt,
  stepsOf,
  tasksOf,
  type Task,
} from '../rules/approval.ts'
import { stamp } from '../state/applications.ts'
import { verdict } from '../state/flows.ts'
import { readParameter } from '../state/parameters.ts'
import { findPerson } from '../state/people.ts'

/** One cost centre: of a bill under review, or of one that is yet to be submitted. */
interface PostQuery {
  costCenterId: string | number
  billId?: string | number
}

const findTurn = (member: Member, billId: unknown, costCenterId: unknown) => {
  const bill = findVisibleBill(member, billId)
  const turns = (bill && flowOf(member.platform, bill)?.turns) ?? []
  const turn = turns.find((one) => one.costCenterId === String(costCenterId))
  return bill && turn && { bill, turn }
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

const applicationTypes = ['10001', '10013', '10014', '10015', '10016']
const carType = '10006'
const flightTypes = ['10003', '10005', '10008', '10009']
const trainTypes = ['10004', '10010', '10011']
const hotelTypes = ['10002', '10012']
const costType = '10007'
const recuperationRefundType = '10017'

interface Action {
  billId: string | number
  billTypeID: string | number
  costCenterId: string | number
  aprvUser: string | number
  state: number
  reason?: string
  aprvAmount?: unknown
  auditUser?: { userId?: string | number }
}

const NOT_YOURS = '该单据不在您的待审批列表中'
const verdicts = [verdict.agreed, verdict.rejected] as const

/** Takes decisions about some types of bill. Silence is consent; a text is a complaint. */
const taking =
  (...types: string[]) =>
  (action: Action, member: Member): string | undefined => {
    const { billId, billTypeID, costCenterId, aprvUser, reason, aprvAmount, auditUser } = action
    const task = ownTasks(member).find(
      ({ bill, turn }) => bill.id === String(billId) && turn.costCenterId === String(costCenterId),
    )
    const isTheirs = task && types.includes(task.bill.type) && task.bill.type === String(billTypeID)
    if (!isTheirs || String(aprvUser) !== member.user.userId) return NOT_YOURS
    const state = verdicts.find((known) => known === action.state)
    if (!state) return '审批结果有误'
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

    '/travel/orderCreate/aprvBill': taking(...flightTypes, ...trainTypes, ...hotelTypes),
    '/travel/orderCreate/approveTourismBill': taking(recuperationRefundType),
    '/travel/travelApply/aprvBill': taking(...applicationTypes, carType),
    /** Drops a pending change; the application stays as it was. */
    '/travel/travelApply/changeRejectBill': asks(['id'], ({ id }, member: Member) => {
      const task = ownTasks(member).find(({ bill }) => bill.id === id && bill.isChange)
      return task ? decide(member, task, { state: verdict.rejected }) : NOT_YOURS
    }),
    '/travel/expenseConfirm/aprvApply'(action: Action, member) {
      const complaint = taking(costType)(action, member)
      return { code: complaint ? 500 : 200, data: null, msg: complaint ?? '' }
    },

    '/travel/approverLog/getWaitApproverList': (_, member) => ownTasks(member).map(waitingRow),
    '/travel/approverLog/getWaitApproverCount': (_, member) => ownTasks(member).length,
    '/travel/approverLog/getApproverLogList': asks(['billId'], ({ billId }, member: Member) =>
      approverLog(member, billId),
    ),
    '/travel/approverLog/getApproveredListComb': history(),
    '/travel/approverLog/getApplyApproverLogPage': history(...applicationTypes),
    '/travel/approverLog/getJipiaoApproverLogPage': history(...flightTypes),
    '/travel/approverLog/getTrainApproverLogPage': history(...trainTypes),
    '/travel/approverLog/getJiudianApproverLogPage': history(...hotelTypes),
    '/travel/approverLog/getCarApplyApproverLogPage': history(carType),
    '/travel/approverLog/getFyApproverLogPage': history(costType),
  },
}

/** Whom a bill waits for, and what has been done about it; the latest first. */
function approverLog(member: Member, billId: string) {
  const { platform, company } = member
  const bill = findVisibleBill(member, billId)
  const steps = bill ? stepsOf(platform, bill) : []
  return steps.toReversed().map(({ id, userId, costCenterId, state, reason, amount, date }) => ({
    id,
    costCenterId,
    costCenterName: company.costCenters.find((center) => center.id === costCenterId)?.name,
    aprvUser: userId,
    aprvUserName: findPerson(platform, userId)?.userCnName,
    aprvAmount: amount,
    state,
    reason,
    aprvDate: date,
  }))
}
