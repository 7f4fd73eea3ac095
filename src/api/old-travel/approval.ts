/*
 * Builds the calls that move bills through approval and list what waits or has been decided. The
 * area is only `/travel/`, so each row names the rest of its path, and the name a page uses may
 * differ from the platform's. Lists of bills go through `bills`, which keeps a message beside the
 * data, while `auditFlows` unwraps a list from `result`. Both are function declarations, because
 * the table refers to them before their place in the code is reached.
 */
import { eachRow, memberOf, parsed, succeeded } from '../answers'
import { body, calls, dataMsgEnvelope, noRows, plainBody, resultOf } from '../calls'
import type {
  ApprovalHistoryQuery,
  ApprovalLogEntry,
  ApprovalPost,
  ApprovalPostQuery,
  WaitingBill,
  WaitingBillQuery,
} from '../records/approval'
import type { Id, Page } from '../records/common'
import { isOn } from '../result'
import { hasCode, isSilent } from '../verdicts'

/**
 * Makes the row for one kind of history: `getTrainApproverLogPage` leads to
 * `/travel/approverLog/getTrainApproverLogPage`, and an answer without any history gives { rows:
 * [], total: 0 }. As a constant that is called while the table is built, it must stand above the
 * table.
 */
const history = (path: string) =>
  resultOf<ApprovalHistoryQuery, Page<WaitingBill>>(bills, { path: `approverLog/${path}`, nothing: noRows })

/** Some platforms tell the time of a step as they do in the list of what waits. */
const dated = (entry: ApprovalLogEntry & { postDatetime?: string }): ApprovalLogEntry => ({
  ...entry,
  aprvDate: entry.aprvDate ?? entry.postDatetime,
})

/** Approval by the travel platform's own flow. */
export const approvalService = calls('/travel/', {
  getNextPost: body<ApprovalPostQuery[], ApprovalPost[]>([], { path: 'wfPost/getNextPost', nothing: [] }),
  isEnabledFlowExtend: body<unknown, boolean>(false, {
    path: 'auditflowextend/isEnabledFlowExtend',
    gives: isOn,
  }),
  checkIsLastNode: body<unknown, boolean>(false, { path: 'wfPost/checkIsLastNode', gives: isOn }),
  aprvBill: plainBody({ path: 'orderCreate/aprvBill', isDone: isSilent }),
  approveTourismBill: plainBody({ path: 'orderCreate/approveTourismBill', isDone: isSilent }),
  getApproverLogList: body<{ billId?: Id; billTypeID?: Id }, ApprovalLogEntry[]>([], {
    path: 'approverLog/getApproverLogList',
    gives: eachRow(dated),
    nothing: [],
  }),
  getAuditFlowExtend: resultOf<unknown, { costCenterId: Id; id: Id }[]>(auditFlows, {
    path: 'travelApply/getAuditFlowExtend',
    nothing: [],
  }),
  applyAprvBill: plainBody({ path: 'travelApply/aprvBill', isDone: isSilent }),
  changeRejectBill: plainBody({ path: 'travelApply/changeRejectBill', isDone: isSilent }),
  getWaitApproverList: resultOf<WaitingBillQuery, WaitingBill[]>(bills, {
    path: 'approverLog/getWaitApproverList',
    nothing: [],
  }),
  getWaitApproverCount: resultOf<WaitingBillQuery, number | WaitingBill[]>(bills, {
    path: 'approverLog/getWaitApproverCount',
    nothing: 0,
  }),
  getApplyApprovalHistory: history('getApplyApproverLogPage'),
  getFlightApprovalHistory: history('getJipiaoApproverLogPage'),
  getTrainApprovalHistory: history('getTrainApproverLogPage'),
  getHotelApprovalHistory: history('getJiudianApproverLogPage'),
  getCarApprovalHistory: history('getCarApplyApproverLogPage'),
  getFirstNodeInfo: body<ApprovalPostQuery[], ApprovalPost[]>([], 'wfPost/getFirstNodeInfo'),
  costConfirmAprvBill: dataMsgEnvelope({ path: 'expenseConfirm/aprvApply', isDone: hasCode(200) }),
  getFyApproverLogPage: body<ApprovalHistoryQuery, Page<WaitingBill>>([], {
    path: 'approverLog/getFyApproverLogPage',
    nothing: noRows,
  }),
  getApproveredListComb: body<ApprovalHistoryQuery & { type: Id; state: Id }, Page<WaitingBill>>([], {
    path: 'approverLog/getApproveredListComb',
    nothing: noRows,
  }),
})

/** A bare list or page; only a refusal has a message. */
function bills(answer: unknown) {
  // Nothing waits, or has been decided.
  const given = parsed(answer, []) ?? []
  // `succeeded` treats the answer as a success, so the message is what can still show a refusal to
  // `keepRefusal` and `saysNone`, which get this result next. It comes after the spread so that it
  // wins over a message set there. {"message":"No rights"} gives that object as `data` and `No
  // rights` as `message`.
  return { ...succeeded(given), message: memberOf(given, 'message') as string | null }
}

/**
 * The list is taken out of `result`; a code or message beside it is not carried into what this
 * returns.
 */
function auditFlows(answer: unknown) {
  const given = parsed(answer, []) as { result?: unknown } | null
  // An empty text has been read as [], which has no `result`, so it is passed on whole; looking
  // inside it would turn the empty list into undefined. {"result":[{"id":3}]} gives [{ id: 3 }],
  // and a JSON null gives undefined instead of throwing.
  return succeeded(answer === '' ? given : given?.result)
}
