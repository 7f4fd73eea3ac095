import { answer, calls, envelope } from '../calls'
import type { Id, Complaint } from '../records/common'
import type { SupplierVerdict } from '../records/flight-checks'
import { isSet, textOf } from '../refusal'
import { codeIs } from '../result'

/** What can be done with a flight order. */
export const flightOrderService = calls('/travel/flightOrder/', {
  /** Silence is no answer; a record without a complaint is a yes. */
  cancelFlightOrder: answer<{ id: Id }, Complaint & { code?: Id }>(null, { isDone: hasNoComplaint }),
  checkFlightOrderRefund: answer<unknown, SupplierVerdict | null>(null),
  checkChangeOrRefund: envelope(),
})

function hasNoComplaint(answer: (Complaint & { code?: Id }) | null): boolean {
  return !!answer && !textOf(answer) && (!isSet(answer.code) || codeIs(answer, 0, 200))
}
