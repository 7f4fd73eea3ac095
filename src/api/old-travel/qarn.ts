import { doGet } from '@/request'
import { copied, parsed } from '../answers'
import { calls, envelope, queryString } from '../calls'
import type { ServiceResult } from '../result'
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

  async getConfigByRtqOrgIdAndBillTypeId<Config>(
    rtqOrgId: Id,
    billTypeId: Id,
  ): Promise<ServiceResult<Config>> {
    const path = `${AREA}getConfigByRtqOrgIdAndBillTypeId`
    return copied<Config>(parsed(await doGet(path + queryString({ rtqOrgId, billTypeId })), {}))
  },
}
