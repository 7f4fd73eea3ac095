import { body, calls, envelope } from '../calls'
import type { Page } from '../records/common'
import type { PrivateOrder, PrivateOrderQuery } from '../records/order'

/** Company orders that a person pays. */
export const personalPayService = calls('/travel/personalPay/', {
  converPrivateOrderlist: body<PrivateOrderQuery, Page<PrivateOrder>>({}),
  personPrivateOrderlist: body({}),
  convertCorpPayType: envelope(),
  startOfficialToPrivateFlow: envelope(),
  startTourismOrderToPrivateFlow: envelope(),
  findRecuperationOrderListByOrderNum: body([]),
})
