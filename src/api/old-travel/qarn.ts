import { calls, envelope, queryString } from '../calls'
import { paths } from '@/request/paths'
import type { WaitingBill, WaitingBillQuery } from '../records/approval'
import type { Id, Page } from '../records/common'

const AREA = '/travel/api/qarn/'

/** Approval by the workflow engine. */
export const qarnService = {
  ...calls(AREA, {
    qarnComplete: envelope('complete'),
    qarnRollback: envelope('rollback'),
    qarnTerminate: envelope('terminate'),
    qarnDrawback: envelope('drawback'),
    qarnReject: envelope('reject'),
    queryAllTodoTasks: envelope<WaitingBillQuery, WaitingBill[]>('allTodoTasks'),
    queryFlowInstanceInfo: envelope('findInstanceInfo'),
    queryTracesOfInstance: envelope('tracesOfInstance'),
    queryAllTracesOfInstance: envelope('allTracesOfInstance'),
    qarnCancelOrder: envelope('cancelOrder'),
    qarnCancelApply: envelope('cancelApply'),
    qarnChangeCancelApply: envelope('changeCancelApply'),
    qarnRevokeApply: envelope('revokeApply'),
    qarnRevokeCostConfirm: envelope('callbackExpense'),
    getQarnConfiglnfo: envelope(paths.flowConfig),
    queryAllDoneTasks: envelope<unknown, Page<WaitingBill>>('doneTasks'),
    getNextNodeQarn: envelope('findNextInfo'),
    startWithFlightRefund: envelope(),
    isEnableQarn: envelope({ method: 'GET' }),
  }),

  getConfigByRtqOrgIdAndBillTypeId: <Config>(rtqOrgId: Id, billTypeId: Id) =>
    flows.getConfig<Config>({ rtqOrgId, billTypeId }),
}

const flows = calls(AREA, {
  getConfig: envelope<Record<string, Id>>({
    path: 'getConfigByRtqOrgIdAndBillTypeId',
    method: 'GET',
    asks: queryString,
  }),
})
