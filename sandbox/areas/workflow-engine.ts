import { asks, asksAs, checkShape, envelope, needs, page, refused, type Area, type Member } from '../area.ts'
import { cancel, cancelChanged, withdrawChange } from '../rules/application-changes.ts'
import {
  decide,
  decisionsOf,
  findVisibleBill,
  flowOf,
  ofMaker,
  postAt,
  stepsOf,
  tasksOf,
  type Decision,
} from '../rules/approval.ts'
import { decidedRow, waitingRow } from '../rules/approval-rows.ts'
import { billsOf } from '../rules/bills.ts'
import { registrationRows } from '../rules/registrations.ts'
import * as applicationShapes from '../shapes/applications.ts'
import * as shapes from '../shapes/approval.ts'
import { findCompany } from '../state/companies.ts'
import { verdict } from '../state/flows.ts'
import { findPerson } from '../state/people.ts'

interface EngineTask {
  taskId?: string | number
  processInstId: string | number
  businessKey?: string | number
  opinion: string
}

const HOTEL = '10002'
/** Whoever has the task decides it; the engine finds the next approver by itself. */
const deciding = (state: Decision['state']) =>
  needs({ processInstId: 'value', opinion: 'text' }, (sent: EngineTask, member: Member) => {
    const { taskId, processInstId, opinion } = sent
    const task = tasksOf(member).find(
      ({ bill, flow, turn }) =>
        bill.isInEngine && flow.id === String(processInstId) && (!taskId || turn.taskId === String(taskId)),
    )
    if (!task) return refused('该任务已处理')
    if (task.bill.type === HOTEL) checkShape(sent, { jsonData: shapes.prices })
    decide(member, task, { state, reason: opinion })
    return envelope(null)
  })

/** An approver ends the flow by rejecting; whoever made the bill withdraws it. Which bill that is, the flow says. */
function terminate(task: EngineTask, member: Member) {
  const { platform, company } = member
  const bill = billsOf(platform, company.cid).find(
    (one) => flowOf(platform, one)?.id === String(task.processInstId),
  )
  const isWithdrawn = !!bill && cancel(member, bill.id)
  return isWithdrawn ? envelope(null) : deciding(verdict.rejected)(task, member)
}

/** Bills that came back to whoever made them, to be submitted anew. */
const returnedTo = (member: Member) =>
  billsOf(member.platform, member.company.cid).flatMap((bill) => {
    const flow = flowOf(member.platform, bill)
    const [turn] = flow?.turns ?? []
    if (!turn || !flow?.isReturned || !bill.isRejected || bill.userId !== member.user.userId) return []
    const row = waitingRow({ bill, flow, turn })
    return { ...row, qarnTask: { taskId: turn.taskId, processInstId: flow.id, firstActivity: turn.taskId } }
  })

/** Each cycle of approval by its number, its steps in the order in which they were taken. */
function traces(member: Member, billId: string) {
  const { platform, company } = member
  const bill = findVisibleBill(member, billId)
  const steps = bill ? stepsOf(platform, bill) : []
  return [...new Set(steps.map(({ flowId }) => flowId))].map((flowId) => ({
    [flowId]: steps
      .filter((step) => step.flowId === flowId)
      .map(({ id, costCenterId, userId, state, reason, date }) => ({
        gid: id,
        activityDefName: state === verdict.submitted ? '提交申请' : '审批',
        orgName: company.costCenters.find((center) => center.id === costCenterId)?.name,
        groupName: ofMaker.includes(state) ? '申请人' : '审批人',
        userName: findPerson(platform, userId)?.userCnName,
        taskStatus: state,
        opinion: reason,
        endTime: date,
      })),
  }))
}

/** Applications of every kind, stays, flights and their changes, trains, costs. Nobody has drawn one for other bills. */
const withProcess = ['10001', '10002', '10003', '10004', '10005', '10007']
const processOf = (type: string): string => `travel.${type}`
const NO_PROCESS = '该单据类型未配置审批流程'

/** The first steps of a bill that is yet to start, one for each cost centre that its business data name. */
function firstSteps(
  { processDefName, bizDataModel = {} }: { processDefName?: string; bizDataModel?: Record<string, unknown> },
  member: Member,
) {
  const { platform, company, user } = member
  const process = processDefName || processOf(String(bizDataModel.billTypeId))
  if (!withProcess.some((type) => processOf(type) === process)) return refused(NO_PROCESS)
  const costCenters = Object.entries(bizDataModel).flatMap(([name, id]) =>
    /^orgId[1-9]/.test(name) ? String(id) : [],
  )
  const steps = costCenters.flatMap((costCenterId) => {
    const post = postAt(platform, { cid: company.cid, userId: user.userId }, costCenterId, 0)
    if (!post) return []
    const { postId, postName, costCenterName, userList } = post
    return {
      activityDefId: postId,
      activityDefName: '部门审批',
      participant: { orgId: costCenterId, orgName: costCenterName, groupName: postName },
      userList: userList.map(({ userId, userCnName, gender }) => ({ userId, userName: userCnName, gender })),
    }
  })
  return envelope(steps)
}

/** For the engine a bill that was sent back is a rejected one. */
const resultOf = (state: number): number => (state === verdict.agreed ? 0 : 1)

/** Lists count pages from 1, by `page` and `size`; the search counts rows. */
const partOf = ({ page: number, size, pageNum, pageSize }: Record<string, unknown>) =>
  number === undefined
    ? { pageNum, pageSize }
    : { pageNum: (Number(number) - 1) * Number(size), pageSize: size }

const done = asksAs('aprvUser', ['cid'], (query, member) => {
  const conditions = (query.variableQueryPayLoads ?? []) as { name: string; value: string }[]
  const searched = (name: string) => conditions.find((condition) => condition.name === name)?.value
  const type = query.billTypeId ?? searched('billTypeId') ?? ''
  const traveller = searched('travelerNames') ?? ''
  const rows = decisionsOf(member)
    .filter(
      ({ bill, entry }) =>
        ['', bill.type].includes(String(type)) &&
        ['', String(entry.state)].includes(String(query.state ?? '')) &&
        bill.travellers.includes(traveller),
    )
    .map((decision) => ({ ...decidedRow(decision), aprvStatus: resultOf(decision.entry.state) }))
  return envelope(page(rows, partOf(query)))
})

const answered = (isDone: boolean) => (isDone ? envelope(null) : refused('该单据不可撤回'))

/** The workflow engine `qarn`: the same approvals for companies whose bills start in it. Success is the code 200. */
export const workflowEngine: Area = {
  members: {
    '/travel/api/qarn/findNextInfo': firstSteps,
    '/travel/api/qarn/complete': deciding(verdict.agreed),
    '/travel/api/qarn/reject': deciding(verdict.rejected),
    '/travel/api/qarn/rollback': deciding(verdict.returned),
    '/travel/api/qarn/terminate': needs({ processInstId: 'value' }, terminate),

    '/travel/api/qarn/allTodoTasks': asksAs('aprvUser', ['cid'], (_, member) =>
      envelope([...returnedTo(member), ...registrationRows(member), ...tasksOf(member).map(waitingRow)]),
    ),
    '/travel/api/qarn/doneTasks': done,
    '/travel/api/qarn/allTracesOfInstance': asks(['businessKey'], ({ businessKey }, member: Member) =>
      envelope(traces(member, businessKey)),
    ),
    '/travel/api/qarn/findInstanceInfo': asks(['businessKey'], ({ businessKey }, member: Member) => {
      const bill = findVisibleBill(member, businessKey)
      const flow = bill?.isInEngine ? flowOf(member.platform, bill) : undefined
      return envelope(flow ? [{ taskId: flow.turns[0]?.taskId, processInstId: flow.id }] : [])
    }),
    'GET /travel/api/qarn/getConfigByRtqOrgIdAndBillTypeId': (_, { platform, query }) => {
      const type = query.get('billTypeId') ?? ''
      const isKnown = !!findCompany(platform, query.get('rtqOrgId') ?? '')
      if (!isKnown || !withProcess.includes(type)) return refused(NO_PROCESS)
      // That of hotels the engine knows by itself.
      return envelope({ processDefName: type === HOTEL ? '' : processOf(type) })
    },

    '/travel/api/qarn/revokeApply': needs(
      applicationShapes.withdrawal,
      asks(['id'], ({ id }, member: Member) => answered(withdrawChange(member, id))),
    ),
    '/travel/api/qarn/changeCancelApply': needs(
      applicationShapes.changedCancellation,
      asks(['id'], ({ id }, member: Member) => answered(cancelChanged(member, id))),
    ),
    '/travel/api/qarn/cancelApply': needs(
      applicationShapes.cancellation,
      asks(['id'], ({ id }, member: Member) => answered(cancel(member, id))),
    ),
  },
}
