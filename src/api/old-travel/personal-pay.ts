import { body, calls, envelope } from '../calls'

/** Company orders that a person pays. */
export const personalPayService = calls('/travel/personalPay/', {
  converPrivateOrderlist: body({}),
  personPrivateOrderlist: body({}),
  convertCorpPayType: envelope(),
  startOfficialToPrivateFlow: envelope(),
  startTourismOrderToPrivateFlow: envelope(),
  findRecuperationOrderListByOrderNum: body([]),
})
