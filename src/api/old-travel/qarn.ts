import { eachRow } from '../answers'
import { calls, either, envelope, noRows, queryString } from '../calls'
import { paths } from '@/request/paths'
import type { ApplyCancellation, TravelApply } from '../records/application'
import type {
  EngineActivity,
  EngineInstance,
  EngineTrace,
  WaitingBill,
  WaitingBillQuery,
} from '../records/approval'
import type { Id, Page } from '../records/common'
import { hasCode } from '../verdicts'

const AREA = '/travel/api/qarn/'

/** Some engines name a task only within its record. */
const ofTask = (bill: WaitingBill): WaitingBill => ({ ...bill, taskId: bill.taskId ?? bill.qarnTask?.taskId })

/** The engine has taken a step only when it says 200. */
const step = <Query = unknown>(path: string) => envelope<Query>({ path, isDone: hasCode(200) })

/** Approval by the workflow engine. */
export const qarnService = {
  ...calls(AREA, {
    qarnComplete: step('complete'),
    qarnRollback: step('rollback'),
    qarnTerminate: step('terminate'),
    qarnDrawback: step('drawback'),
    qarnReject: step('reject'),
    queryAllTodoTasks: either<WaitingBillQuery, WaitingBill[]>({
      path: 'allTodoTasks',
      gives: eachRow(ofTask),
      nothing: [],
    }),
    queryFlowInstanceInfo: either<{ businessKey: Id }, EngineInstance[]>({
      path: 'findInstanceInfo',
      nothing: [],
    }),
    queryTracesOfInstance: envelope('tracesOfInstance'),
    queryAllTracesOfInstance: either<{ businessKey: Id }, Record<string, EngineTrace[]>[]>({
      path: 'allTracesOfInstance',
      nothing: [],
    }),
    qarnCancelOrder: step('cancelOrder'),
    qarnCancelApply: step<ApplyCancellation>('cancelApply'),
    qarnChangeCancelApply: step<TravelApply>('changeCancelApply'),
    qarnRevokeApply: step<TravelApply>('revokeApply'),
    qarnRevokeCostConfirm: step('callbackExpense'),
    getQarnConfiglnfo: envelope(paths.flowConfig),
    queryAllDoneTasks: either<unknown, Page<WaitingBill>>({
      path: 'doneTasks',
      gives: (page: Page<WaitingBill> | null) => page && { ...page, rows: page.rows?.map(ofTask) },
      nothing: noRows,
    }),
    getNextNodeQarn: envelope<unknown, EngineActivity[]>('findNextInfo'),
    startWithFlightRefund: step('startWithFlightRefund'),
    isEnableQarn: envelope({ method: 'GET' }),
  }),

  getConfigByRtqOrgIdAndBillTypeId: (rtqOrgId: Id, billTypeId: Id) =>
    flows.getConfig({ rtqOrgId, billTypeId }),
}

const flows = calls(AREA, {
  getConfig: envelope<Record<string, Id>, { processDefName?: string }>({
    path: 'getConfigByRtqOrgIdAndBillTypeId',
    method: 'GET',
    asks: queryString,
  }),
})
