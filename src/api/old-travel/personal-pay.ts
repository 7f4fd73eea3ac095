import { body, calls, envelope } from '../calls'
import type { Page } from '../records/common'
import type { PrivateOrderQuery } from '../records/order'
import type { PrivateFee, TakeOver } from '../records/private-fee'

/** Company orders that a person pays. */
export const personalPayService = calls('/travel/personalPay/', {
  converPrivateOrderlist: body<PrivateOrderQuery, Page<PrivateFee>>({}),
  personPrivateOrderlist: body<Omit<PrivateOrderQuery, 'searchType'>, Page<PrivateFee>>({}),
  /** Gives what could not be moved. */
  convertCorpPayType: envelope<TakeOver, string[]>(),
  startOfficialToPrivateFlow: envelope(),
  startTourismOrderToPrivateFlow: envelope(),
  findRecuperationOrderListByOrderNum: body([]),
})
