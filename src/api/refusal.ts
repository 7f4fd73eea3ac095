import { valueOf } from '@/request/texts'
import { codeIs } from './result'

/**
 * Calls that change something tell in a dozen ways whether they did. Reads, and all calls that are not named here,
 * succeed by the `code` that `codeIs` compares; approvals are judged where they are sent, in `utils/flow`.
 */
const isDone = {
  submitTravelBill: hasNewId,
  submitBill: hasNewId,
  updateTravelApply: (answer) => hasNoObjection(answer) && !codeIs(dataOf(answer), 201),
  cancelBill: hasNoObjection,
  changeCancelBill: hasNoObjection,
  takeSnapshot: hasInnerCode,

  callCancelOrder: isCancelled,
  cancelOrderBillPerson: isCancelled,
  cancelApproveTourismBill: isCancelled,
  cancelOrderForTmc: isDoneBySupplier,
  payOrderForTmc: isDoneBySupplier,

  getFlightSubmitOrder: hasReturnCode,
  submitPrivateOrderBatchFlight: hasReturnCode,
  submitPrivateChangeOrderBatchFlight: hasReturnCode,
  saveflightChangeApplyData: hasReturnCode,
  refundFlightOrder: hasReturnCode,
  submitTrainOrder: (answer) => codeIs(answer, 0),
  submitChangeTrainOrder: (answer) => codeIs(answer, 0),
  faceCheck: (answer) => isOtherThan(answer, 500),
  submitOrderBatch: isBookedHotel,
  submitPrivateOrderBatch: isBookedHotel,
  collectHotel: isTrue,
  cancelCollectHotel: isTrue,
  createApplyNew: (answer) => isOtherThan(dataOf(answer), 500),
  bookCar: (answer) => isOtherThan(dataOf(answer), 500),
  refundRecuperationOrder: (answer) => codeIs(answer, 200) && codeIs(dataOf(answer)?.status, 0),

  withdrawPushedOrder: isOne,
  withdrawDispatchReimburse: (answer) => codeIs(dataOf(answer)?.state, 1),
  saveOrderJz: (answer) => isOtherThan(answer, 0, 2),
  submitOpinion: hasInnerCode,
  deleteLeaveWord: isOne,

  modifyUserGender: hasNoObjection,
  modifyUserEmail: hasNoObjection,
  modifyUserPhone: hasNoObjection,
  modifyUserIdNumber: hasNoObjection,
  modifyUserCostCenter: hasNoObjection,
  updateUserDepart: (answer) => codeIs(answer, 200) || (isOtherThan(answer, 500) && !textOf(answer)),
} satisfies Record<string, (answer: Fields | null) => boolean>

type Fields = Record<string, unknown>

/** The platform's reason for refusing, '' where it gives none, or undefined when the call has done its work. */
export function refusal(call: keyof typeof isDone, answer: unknown): string | undefined {
  const given = answer as Fields | null
  if (isDone[call](given)) return undefined
  return textOf(given) || textOf(given?.data)
}

const isSet = (value: unknown): boolean => value !== null && value !== undefined && value !== ''

/** A complaint is a text, or stands in a record. */
function textOf(complaint: unknown): string {
  if (typeof complaint === 'string') return complaint.trim()
  const record = complaint as Fields | null | undefined
  return String(record?.message || record?.msg || '').trim()
}

function dataOf(answer: Fields | null): Fields | null {
  return (answer?.data ?? null) as Fields | null
}

/** Without an id nothing was stored, whatever else the answer lacks. */
function hasNewId(answer: Fields | null): boolean {
  return hasNoObjection(answer) && isSet(dataOf(answer)?.id)
}

function hasNoObjection(answer: Fields | null): boolean {
  return !textOf(answer?.data)
}

/** An answer without a code says nothing. */
function isOtherThan(answer: Fields | null, ...codes: number[]): boolean {
  return isSet(answer?.code) && !codeIs(answer, ...codes)
}

function hasInnerCode(answer: Fields | null): boolean {
  return codeIs(dataOf(answer), 200)
}

function isTrue(answer: Fields | null): boolean {
  return answer?.data === true
}

function isOne(answer: Fields | null): boolean {
  return codeIs(answer?.data, 1)
}

function isCancelled(answer: Fields | null): boolean {
  return !answer || (!textOf(answer) && (!isSet(answer.code) || codeIs(answer, 0, 200)))
}

function isDoneBySupplier(answer: Fields | null): boolean {
  const verdict = dataOf(answer)
  const order = typeof verdict?.data === 'string' ? valueOf(verdict.data) : verdict?.data
  return codeIs(verdict, 200) && order instanceof Object && !codeIs((order as Fields).status, 1)
}

function hasReturnCode(answer: Fields | null): boolean {
  return dataOf(answer)?.returnCode === '0000'
}

/** `data` is the new order's id. */
function isBookedHotel(answer: Fields | null): boolean {
  return isOtherThan(answer, 500, -1) && isSet(answer?.data) && !codeIs(answer?.data, -1)
}
