/*
 * Answers requests about approving bills: who comes next, taking a decision, what waits for a
 * person and what that person has decided. A decision passes the shape checks, is matched to an
 * open task from ownTasks, and only then reaches decide; a returned text means that it stopped
 * before that. The functions taking and history are factories: they are called with bill types
 * while the approval table is built, and the handlers they give back serve its paths. The waiting
 * list, its count and the decisions share ownTasks, so they agree on which bills are open.
 */
import { asks, asksAs, checkShape, needs, page, type Area, type Member, type Shape } from '../area.ts'
import {
  decide,
  decisionsOf,
  findVisibleBill,
  flowOf,
  nextPost,
  postAt,
  stepsOf,
  tasksOf,
} from '../rules/approval.ts'
import { decidedRow, waitingRow } from '../rules/approval-rows.ts'
import { applicationTypes, CAR } from '../rules/bills.ts'
import { registrationRows } from '../rules/registrations.ts'
import * as shapes from '../shapes/approval.ts'
import { verdict, type Entry } from '../state/flows.ts'
import { readParameter } from '../state/parameters.ts'
import { findPerson } from '../state/people.ts'

/** One cost centre: of a bill under review, or of one that is yet to be submitted. */
interface PostQuery {
  costCenterId: string | number
  billId?: string | number
}

/**
 * Gives a bill together with its turn at one cost centre, or nothing when the bill is not visible
 * to the member, has no flow, or has no such turn. Callers may send a number, so 12 becomes '12'
 * before the strict comparison.
 */
const findTurn = (member: Member, billId: unknown, costCenterId: unknown) => {
  const bill = findVisibleBill(member, billId)
  const turns = (bill && flowOf(member.platform, bill)?.turns) ?? []
  const turn = turns.find((one) => one.costCenterId === String(costCenterId))
  return bill && turn && { bill, turn }
}

/**
 * With a billId, the post after the turn found is looked up. Without one, or when findTurn gives
 * nothing, the member counts as the maker and the post at position 0 is asked for.
 */
function nextPosts(queries: PostQuery[], member: Member) {
  const { platform, company, user } = member
  return queries.flatMap(({ costCenterId, billId }) => {
    const underReview = billId === undefined ? undefined : findTurn(member, billId, costCenterId)
    const maker = { cid: company.cid, userId: user.userId }
    const post = underReview
      ? nextPost(platform, underReview)
      : postAt(platform, maker, String(costCenterId), 0)
    // An empty array vanishes in flatMap, so three queries of which one finds no post give two
    // results. The answers therefore cannot be matched to the queries by position.
    return post ?? []
  })
}

/**
 * These groups steer which paths decide and list a bill; the ones used in special also set which
 * further fields a decision is checked for.
 */
const flightTypes = ['10003', '10005', '10008', '10009']
const trainTypes = ['10004', '10010', '10011']
const hotelTypes = ['10002', '10012']
const costType = '10007'
/**
 * Shares the prices shape with the hotel types but is decided under a path of its own. Its past
 * decisions appear in the history that is not bound to types.
 */
const recuperationRefundType = '10017'

interface Action {
  billId: string | number
  billTypeID: string | number
  costCenterId: string | number
  aprvUser: string | number
  aprvUserName: string
  state: number
  reason: string
  aprvAmount?: unknown
  auditUser?: { userId?: string | number }
}

/** What a decision says besides, by the type of its bill. */
const special: Record<string, Shape> = Object.fromEntries([
  ...flightTypes.map((type) => [type, { orderNum: 'value' }]),
  ...[...hotelTypes, recuperationRefundType].map((type) => [type, shapes.prices]),
  ...applicationTypes.map((type) => [type, { ...shapes.travellers, creditFractionEmpty: 'flag' }]),
  [costType, shapes.travellers],
])

const NOT_YOURS = '该单据不在您的待审批列表中'
/**
 * Used twice: to accept a decision, and in approverLog to tell the decided steps from the others.
 */
const verdicts = [verdict.agreed, verdict.rejected] as const

/** Takes decisions about some types of bill. Silence is consent; a text is a complaint. */
const taking = (...types: string[]) =>
  needs(shapes.decision, (action: Action, member: Member): string | undefined => {
    const { billId, costCenterId, aprvUser, aprvUserName, reason, aprvAmount, auditUser } = action
    const type = String(action.billTypeID)
    // The further fields depend on the type. A type without an entry in special, such as '10004',
    // is checked against an empty shape.
    checkShape(action, special[type] ?? {})
    const task = ownTasks(member).find(
      ({ bill, turn }) => bill.id === String(billId) && turn.costCenterId === String(costCenterId),
    )
    // The type sent has picked the shape above, so it must also be the type of the stored bill.
    // Otherwise a bill of type '10003' sent as '10004' would get through without its orderNum.
    const isTheirs = types.includes(type) && task?.bill.type === type
    // A wrong type, a bill without an open task and another person's aprvUser all get the same
    // answer.
    if (!isTheirs || String(aprvUser) !== member.user.userId) return NOT_YOURS
    const state = verdicts.find((known) => known === action.state)
    if (!state) return '审批结果有误'
    const successor = auditUser?.userId
    decide(member, task, { state, reason, amount: aprvAmount, userName: aprvUserName, successor })
    return undefined
  })

/** What the logged-in person has decided, of some types of bill or of all. */
const history = (...types: string[]) =>
  asksAs('aprvUser', ['cid', 'pageNum', 'pageSize'], (query, member) => {
    // Types fixed by the path win over query.type. With neither, the list stays empty, which the
    // filter below reads as every type.
    const wanted = types.length ? types : [query.type].filter(Boolean).map(String)
    // A missing state becomes '' and lets every entry through, while a state of 2 becomes '2' and
    // keeps just the entries with that state.
    const rows = decisionsOf(member)
      .filter(
        ({ bill, entry }) =>
          (!wanted.length || wanted.includes(bill.type)) &&
          ['', String(entry.state)].includes(String(query.state ?? '')),
      )
      .map(decidedRow)
    return page(rows, query)
  })

/**
 * Bills with isInEngine set are left out here, so they are neither listed as waiting nor open to a
 * decision through these paths.
 */
const ownTasks = (member: Member) => tasksOf(member).filter(({ bill }) => !bill.isInEngine)

/** The platform's own approval flow. */
export const approval: Area = {
  members: {
    '/travel/wfPost/getNextPost': nextPosts,
    '/travel/wfPost/getFirstNodeInfo': nextPosts,
    '/travel/wfPost/checkIsLastNode': asksAs('aprvUser', ['billId', 'costCenterId'], (query, member) => {
      const found = findTurn(member, query.billId, query.costCenterId)
      // Without a turn the answer is false, so an unknown bill is not mistaken for one at its last
      // post.
      return !!found && !nextPost(member.platform, found)
    }),
    '/travel/auditflowextend/isEnabledFlowExtend': asks(
      ['cid'],
      (_, { platform, company }: Member) =>
        readParameter(platform, company.cid, 'AUDIT_FLOW_EXTEND') === 'true',
    ),
    '/travel/travelApply/getAuditFlowExtend': (_, { company }) => ({
      result: company.costCenters
        .filter(({ approvers }) => approvers.length)
        .map(({ id }) => ({ costCenterId: id, id: `8${id}` })),
    }),

    '/travel/orderCreate/aprvBill': taking(...flightTypes, ...trainTypes, ...hotelTypes),
    '/travel/orderCreate/approveTourismBill': taking(recuperationRefundType),
    '/travel/travelApply/aprvBill': taking(...applicationTypes),
    /** Drops a pending change; the application stays as it was. Who has refused it only the session says. */
    '/travel/travelApply/changeRejectBill': needs(
      { id: 'value', cid: 'value', changeReason: 'value', travelApplyUsers: [{ userId: 'value' }] },
      asks(['id'], ({ id }, member: Member) => {
        // The task must belong to a bill with isChange set; any other bill is answered like one
        // that is not in the list.
        const task = ownTasks(member).find(({ bill }) => bill.id === id && bill.isChange)
        const userName = member.user.userCnName
        return task ? decide(member, task, { state: verdict.rejected, userName }) : NOT_YOURS
      }),
    ),
    '/travel/expenseConfirm/aprvApply'(action: never, member) {
      // Reuses the common decision handler and translates its result: a complaint becomes code 500
      // with the text as msg, undefined becomes code 200 with an empty msg.
      const complaint = taking(costType)(action, member)
      return { code: complaint ? 500 : 200, data: null, msg: complaint ?? '' }
    },

    '/travel/approverLog/getWaitApproverList': asksAs('aprvUser', ['cid'], (_, member) => [
      ...registrationRows(member),
      ...ownTasks(member).map(waitingRow),
    ]),
    '/travel/approverLog/getWaitApproverCount': asksAs(
      'aprvUser',
      ['cid'],
      (_, member) => ownTasks(member).length + registrationRows(member).length,
    ),
    '/travel/approverLog/getApproverLogList': asks(['billId'], ({ billId }, member: Member) =>
      approverLog(member, billId),
    ),
    '/travel/approverLog/getApproveredListComb': history(),
    '/travel/approverLog/getApplyApproverLogPage': history(
      ...applicationTypes.filter((type) => type !== CAR),
    ),
    '/travel/approverLog/getJipiaoApproverLogPage': history(...flightTypes),
    '/travel/approverLog/getTrainApproverLogPage': history(...trainTypes),
    '/travel/approverLog/getJiudianApproverLogPage': history(...hotelTypes),
    '/travel/approverLog/getCarApplyApproverLogPage': history(CAR),
    '/travel/approverLog/getFyApproverLogPage': history(costType),
  },
}

/** Whom a bill waits for, and what has been done about it; the latest first. */
function approverLog(member: Member, billId: string) {
  const { platform, company } = member
  const bill = findVisibleBill(member, billId)
  // A bill that the member may not see gives an empty log, not an error.
  const steps = bill ? stepsOf(platform, bill) : []
  const isSaid = ({ state }: Entry): boolean => verdicts.some((known) => known === state)
  // toReversed makes a copy, so the order of the list that stepsOf returned stays untouched.
  return steps.toReversed().map((step) => ({
    id: step.id,
    costCenterId: step.costCenterId,
    costCenterName: company.costCenters.find(({ id }) => id === step.costCenterId)?.name,
    aprvUser: step.userId,
    // A decision names who has taken it; nobody looks that up.
    aprvUserName: isSaid(step) ? step.userName : findPerson(platform, step.userId)?.userCnName,
    aprvAmount: step.amount,
    state: step.state,
    reason: step.reason,
    aprvDate: step.date,
  }))
}
