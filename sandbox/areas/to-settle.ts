import { asksAs, numberedPage, page, type Area } from '../area.ts'
import { isToPayPrivately, ownOrders } from '../rules/orders.ts'
import { tripsToReimburse } from '../rules/reimbursement.ts'

const OPEN = '1'

/** What people still have to pay, and to hand in, after a trip. */
export const toSettle: Area = {
  members: {
    '/travel/personalPay/converPrivateOrderlist': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'searchType'],
      (query, member) =>
        numberedPage(query.searchType === OPEN ? ownOrders(member).filter(isToPayPrivately) : [], query),
    ),
    '/travel/reimburse/travelReimbursement': asksAs('userId', ['cid'], (_, member) =>
      page(tripsToReimburse(member)),
    ),
  },
}
