import { memberOf, parsed, succeeded } from '../answers'
import { body, calls, dataMsgEnvelope, plainBody, resultOf } from '../calls'
import type {
  ApprovalHistoryQuery,
  ApprovalPost,
  ApprovalPostQuery,
  WaitingBill,
  WaitingBillQuery,
} from '../records/approval'
import type { Id, Page } from '../records/common'

const history = (path: string) =>
  resultOf<ApprovalHistoryQuery, Page<WaitingBill>>(bills, `approverLog/${path}`)

/** Approval by the travel platform's own flow. */
export const approvalService = calls('/travel/', {
  getNextPost: body<ApprovalPostQuery[], ApprovalPost[]>([], 'wfPost/getNextPost'),
  isEnabledFlowExtend: body<unknown, boolean>(false, 'auditflowextend/isEnabledFlowExtend'),
  checkIsLastNode: body<unknown, boolean>(false, 'wfPost/checkIsLastNode'),
  aprvBill: plainBody('orderCreate/aprvBill'),
  approveTourismBill: plainBody('orderCreate/approveTourismBill'),
  getApproverLogList: body([], 'approverLog/getApproverLogList'),
  getAuditFlowExtend: resultOf(auditFlows, 'travelApply/getAuditFlowExtend'),
  applyAprvBill: plainBody('travelApply/aprvBill'),
  changeRejectBill: plainBody('travelApply/changeRejectBill'),
  getWaitApproverList: resultOf<WaitingBillQuery, WaitingBill[]>(bills, 'approverLog/getWaitApproverList'),
  getWaitApproverCount: resultOf<WaitingBillQuery, number | WaitingBill[]>(
    bills,
    'approverLog/getWaitApproverCount',
  ),
  getApplyApprovalHistory: history('getApplyApproverLogPage'),
  getFlightApprovalHistory: history('getJipiaoApproverLogPage'),
  getTrainApprovalHistory: history('getTrainApproverLogPage'),
  getHotelApprovalHistory: history('getJiudianApproverLogPage'),
  getCarApprovalHistory: history('getCarApplyApproverLogPage'),
  getFirstNodeInfo: body<ApprovalPostQuery[], ApprovalPost[]>([], 'wfPost/getFirstNodeInfo'),
  costConfirmAprvBill: dataMsgEnvelope('expenseConfirm/aprvApply'),
  getFyApproverLogPage: body<ApprovalHistoryQuery, Page<WaitingBill>>([], 'approverLog/getFyApproverLogPage'),
  getApproveredListComb: body<ApprovalHistoryQuery & { type: Id; state: Id }, Page<WaitingBill>>(
    [],
    'approverLog/getApproveredListComb',
  ),
})

/** A bare list or page; only a refusal has a message. */
function bills(answer: unknown) {
  const given = parsed(answer, [])
  return { ...succeeded(given), message: memberOf(given, 'message') as string | null }
}

function auditFlows(answer: unknown) {
  const given = parsed(answer, []) as { result?: unknown } | null
  return succeeded(answer === '' ? given : given?.result)
}
