import { asksAs, page, type Area } from '../area.ts'
import { tripsToReimburse } from '../rules/reimbursement.ts'

/** What people still have to hand in after a trip. */
export const toSettle: Area = {
  members: {
    '/travel/reimburse/travelReimbursement': asksAs('userId', ['cid'], (_, member) =>
      page(tripsToReimburse(member)),
    ),
  },
}
