import {
  anything,
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  sometimes,
  text,
  verdict,
  type Answers,
  type Fields,
} from './notation.ts'

/** A bill as approvers see it in their lists, whichever flow it takes. */
const card: Fields = {
  ...fields(`
    type applyType dataType businessKey comId billId applyId orderType isEmergency overproofReason
    aprvStatus billStatus state submitUserName submitCompanyName passengerName passengerCompName isCostShare costCenterCaption
    orderTitle changeOrderTitle cabinName discount chaibiaodiscount corpPayType personPayAmount totalAmount liveCount
    addFee checkChangeFee checkRefundFee
  `),
  travelApplyUsers: fields('userCnName'),
  orderData: text({ ...fields('finallyPrice'), checkiners: fields('checkinerName') }),
  /** Whoever asks for an account; the decision sends the record back whole. */
  userRegisters: anything,
  ...sometimes('taskId'),
}

/** Where and when the trip goes: always told of what is decided. */
const journey = 'startCity endCity startDate endDate takeoffTime airlineName flightNum roomName orderNum'

const waiting = inOrder({
  ...card,
  ...sometimes(journey),
  ...fields('cid costCenterId postDatetime aprvUser userId userCnName'),
  qarnTask: fields('taskId processInstId firstActivity status'),
})

const decided = page(inOrder({ ...card, ...fields(journey), qarnTask: fields('taskId status') }))

/** Who approves a bill, what waits for somebody, and what somebody has decided. */
export const approval: Answers = {
  '/travel/wfPost/getNextPost': inOrder({
    ...fields('postId postName costCenterId costCenterName orderNum'),
    // The first is proposed.
    userList: inOrder(fields('userId userCnName gender')),
  }),
  /** Whether there is a first step at all is the whole question. */
  '/travel/wfPost/getFirstNodeInfo': fields('costCenterId'),
  '/travel/wfPost/checkIsLastNode': verdict,
  '/travel/auditflowextend/isEnabledFlowExtend': verdict,
  '/travel/travelApply/getAuditFlowExtend': { result: fields('id costCenterId') },

  '/travel/orderCreate/aprvBill': 'value',
  '/travel/orderCreate/approveTourismBill': 'value',
  '/travel/travelApply/aprvBill': 'value',
  '/travel/travelApply/changeRejectBill': 'value',
  '/travel/expenseConfirm/aprvApply': { ...fields('code msg'), data: 'value' },

  '/travel/approverLog/getWaitApproverList': waiting,
  '/travel/approverLog/getWaitApproverCount': 'value',
  '/travel/approverLog/getApproverLogList': inOrder(
    fields('id costCenterId costCenterName aprvUserName aprvAmount state reason aprvDate|postDatetime'),
  ),
  '/travel/approverLog/getApproveredListComb': decided,
  '/travel/approverLog/getApplyApproverLogPage': decided,
  '/travel/approverLog/getJipiaoApproverLogPage': decided,
  '/travel/approverLog/getTrainApproverLogPage': decided,
  '/travel/approverLog/getJiudianApproverLogPage': decided,
  '/travel/approverLog/getCarApplyApproverLogPage': decided,
  '/travel/approverLog/getFyApproverLogPage': decided,
}

const done = fields('code message')

/** The same where a workflow engine runs the approval. */
export const workflowEngine: Answers = {
  '/travel/api/qarn/findNextInfo': envelope({
    ...fields('activityDefId activityDefName'),
    participant: fields('orgId orgName groupName'),
    userList: inOrder({ ...fields('userId userName'), ...sometimes('gender') }),
  }),
  '/travel/api/qarn/findInstanceInfo': perhapsEnvelope(envelope(fields('taskId processInstId'))),
  'GET /travel/api/qarn/getConfigByRtqOrgIdAndBillTypeId': envelope(fields('processDefName')),
  '/travel/api/qarn/complete': done,
  '/travel/api/qarn/reject': done,
  '/travel/api/qarn/rollback': done,
  '/travel/api/qarn/terminate': done,
  '/travel/api/qarn/revokeApply': done,
  '/travel/api/qarn/changeCancelApply': done,
  '/travel/api/qarn/cancelApply': done,
  '/travel/api/qarn/allTodoTasks': perhapsEnvelope(envelope(waiting)),
  '/travel/api/qarn/doneTasks': perhapsEnvelope(envelope(decided)),
  /** A record for each instance of the flow, its steps under the instance's own id. */
  '/travel/api/qarn/allTracesOfInstance': perhapsEnvelope(envelope(inOrder(anything))),
}
