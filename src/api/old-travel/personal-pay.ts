import { calls, either, envelope, noRows } from '../calls'
import type { Page } from '../records/common'
import type { PrivateOrderQuery } from '../records/order'
import type { PrivateFee, TakeOver } from '../records/private-fee'
import { hasCode } from '../verdicts'

/** Company orders that a person pays. */
export const personalPayService = calls('/travel/personalPay/', {
  converPrivateOrderlist: either<PrivateOrderQuery, Page<PrivateFee>>({ nothing: noRows }),
  personPrivateOrderlist: either<Omit<PrivateOrderQuery, 'searchType'>, Page<PrivateFee>>({
    nothing: noRows,
  }),
  /** Gives what could not be moved. */
  convertCorpPayType: envelope<TakeOver, string[]>({ isDone: hasCode(200) }),
  startOfficialToPrivateFlow: envelope({ isDone: hasCode(200) }),
  startTourismOrderToPrivateFlow: envelope({ isDone: hasCode(200) }),
  findRecuperationOrderListByOrderNum: either({ nothing: [] }),
})
