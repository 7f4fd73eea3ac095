import { valueOf } from '@/request/texts'
import { codeIs } from './result'

/**
 * Calls that change something tell in a dozen ways whether they did. Reads, and all calls that are not named here,
 * succeed by the `code` that `codeIs` compares.
 */
const isDone = {
  submitTravelBill: hasNewId,
  submitBill: hasNewId,
  updateTravelApply: (answer) => !textOf(dataOf(answer)) && !codeIs(dataOf(answer), 201),

  aprvBill: isSilent,
  applyAprvBill: isSilent,
  approveTourismBill: isSilent,
  changeRejectBill: isSilent,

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
  submitOrderBatch: isBookedHotel,
  submitPrivateOrderBatch: isBookedHotel,

  modifyUserGender: hasNoObjection,
  modifyUserEmail: hasNoObjection,
  modifyUserPhone: hasNoObjection,
  modifyUserIdNumber: hasNoObjection,
  modifyUserCostCenter: hasNoObjection,
  updateUserDepart: (answer) =>
    codeIs(answer, 200) || (isSet(answer?.code) && !textOf(answer) && !codeIs(answer, 500)),
  saveOrderJz: (answer) => isSet(answer?.code) && !codeIs(answer, 0, 2),
} satisfies Record<string, (answer: Fields | null) => boolean>

type Fields = Record<string, unknown>

/** The platform's reason for refusing, '' where it gives none, or undefined when the call has done its work. */
export function refusal(call: keyof typeof isDone, answer: unknown): string | undefined {
  const given = answer as Fields | null
  if (isDone[call](given)) return undefined
  return textOf(given) || textOf(dataOf(given))
}

const isSet = (value: unknown): boolean => value !== null && value !== undefined && value !== ''

function textOf(record: Fields | null): string {
  return String(record?.message || record?.msg || '').trim()
}

function dataOf(answer: Fields | null): Fields | null {
  return (answer?.data ?? null) as Fields | null
}

/** Without an id nothing was stored, whatever else the answer lacks. */
function hasNewId(answer: Fields | null): boolean {
  return !textOf(dataOf(answer)) && isSet(dataOf(answer)?.id)
}

function isSilent(answer: Fields | null): boolean {
  return !isSet(answer?.data)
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
  return isSet(answer?.code) && !codeIs(answer, 500, -1) && isSet(answer?.data) && !codeIs(answer?.data, -1)
}

function hasNoObjection(answer: Fields | null): boolean {
  return !textOf(dataOf(answer))
}
