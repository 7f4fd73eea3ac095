import { answer, calls, envelope } from '../calls'

/** What can be done with a flight order. */
export const flightOrderService = calls('/travel/flightOrder/', {
  cancelFlightOrder: answer({}),
  checkFlightOrderRefund: answer({}),
  checkChangeOrRefund: envelope(),
})
