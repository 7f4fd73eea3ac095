import httpService from '@/api'
import { refusal } from '@/api/refusal'
import type { ApprovalPostQuery } from '@/api/records/approval'
import { getLan } from '@/locales'
import { applicationKinds } from '@/utils/application-kinds'
import { applyState, billTypeTravel } from '@/utils/common'
import { looseEqual } from '@/utils/commonUtil'
import { carCostCenter, getOverPassengerCostCenter } from './next-post'
import type { ApprovalAction, ApprovalPayload, BillRecord } from './records'

/** In what the types of bill differ on their way through the platform's own approval flow. */
export interface BillKind {
  /** The decision as this type records it. Without one, its pages bring their own. */
  action?(payload: ApprovalPayload): ApprovalAction
  /** Takes the decision. */
  call: DecisionCall
  isWaiting(bill: BillRecord): boolean
  /** Several travellers get approvers one by one, each for the cost centre that pays. */
  isApprovedByTraveller: boolean
  nextPostQuery(bill: BillRecord, billType: string): ApprovalPostQuery[]
  isBudgetChecked: boolean
  /** While a change is pending, a rejection drops the change and leaves the bill in effect. */
  hasChanges: boolean
  /** The `state` with which the last step is asked for. */
  lastStepState: number
}

export const decision = { agree: 1, reject: 2 }

type DecisionCall =
  | 'aprvBill'
  | 'applyAprvBill'
  | 'approveTourismBill'
  | 'costConfirmAprvBill'
  | 'changeRejectBill'

/** Answers what the platform complains of; undefined when the decision counts. */
export async function sendDecision(call: DecisionCall, decided: object): Promise<string | undefined> {
  const reason = refusal(call, await httpService[call](decided))
  return reason === '' ? getLan('services.servicesError') : reason
}

const basicAction = ({ billData, transParams }: ApprovalPayload): ApprovalAction => ({
  cid: billData.cid,
  costCenterId: transParams?.costCenterId,
  billId: billData.id,
  billTypeID: transParams?.aprvType,
  aprvUser: transParams?.uid,
  aprvUserName: transParams?.aprvUserName,
})

/** These go by the name that their approver is shown by. */
const orderAction = (payload: ApprovalPayload): ApprovalAction => ({
  ...basicAction(payload),
  aprvUserName: payload.aprvInfo?.userCnName ?? payload.transParams?.aprvUserName,
})

const pricedAction = (payload: ApprovalPayload): ApprovalAction => ({
  ...orderAction(payload),
  originalPrice: payload.aprvInfo?.originalPrice,
  aprvAmount: payload.aprvInfo?.aprvAmount,
})

const applicationAction = (payload: ApprovalPayload): ApprovalAction => ({
  ...basicAction(payload),
  zcid: payload.billData.cid,
  travelApplyUsers: payload.billData.travelApplyUsers,
  creditFractionEmpty: false,
})

const plainBill: BillKind = {
  call: 'aprvBill',
  isWaiting: ({ aprvStatus }) => aprvStatus === 2,
  isApprovedByTraveller: true,
  nextPostQuery: getOverPassengerCostCenter,
  isBudgetChecked: true,
  hasChanges: false,
  lastStepState: decision.agree,
}

/** The order's own approval says nothing of that of its fee: the list of what waits does, and a bill's page asks it. */
const hotel: BillKind = { ...plainBill, action: pricedAction, isWaiting: () => true }

const train: BillKind = { ...plainBill, action: orderAction }

const flight: BillKind = {
  ...plainBill,
  action: (payload) => ({ ...basicAction(payload), orderNum: payload.billData.orderNum }),
}

const recuperationRefund: BillKind = { ...hotel, call: 'approveTourismBill' }

const costConfirmation: BillKind = {
  ...plainBill,
  action: (payload) => ({
    ...basicAction(payload),
    billId: payload.billData.billId,
    zcid: payload.billData.cid,
    travelApplyUsers: payload.billData.applyUserList,
  }),
  call: 'costConfirmAprvBill',
  isWaiting: ({ status }) => looseEqual(status, 0),
  isApprovedByTraveller: false,
}

const application: BillKind = {
  ...plainBill,
  action: applicationAction,
  call: 'applyAprvBill',
  isWaiting: ({ state }) => looseEqual(state, applyState.inReview),
  isApprovedByTraveller: false,
  hasChanges: true,
}

const car: BillKind = {
  ...application,
  nextPostQuery: carCostCenter,
  isBudgetChecked: false,
  lastStepState: decision.reject,
}

/** Cars go their own way. */
export const applicationTypes: readonly string[] = applicationKinds
  .map(({ billType, approvalType = billType }) => approvalType)
  .filter((type) => type !== billTypeTravel.car)

const billKinds = new Map<string, BillKind>([
  ...applicationTypes.map((type) => [type, application] as const),
  [billTypeTravel.flight, flight],
  [billTypeTravel.flightChange, flight],
  [billTypeTravel.toPrivateFlightChange, flight],
  [billTypeTravel.toPrivateFlightRefund, flight],
  [billTypeTravel.hotel, hotel],
  [billTypeTravel.toPrivateHotelRefund, hotel],
  [billTypeTravel.train, train],
  [billTypeTravel.toPrivateTrainChange, train],
  [billTypeTravel.toPrivateTrainRefund, train],
  [billTypeTravel.account, costConfirmation],
  [billTypeTravel.car, car],
  [billTypeTravel.recuperateOrderRefundApprove, recuperationRefund],
])

/** A type that stands nowhere is a plain bill. */
export const billKind = (billType: string): BillKind => billKinds.get(billType) ?? plainBill
