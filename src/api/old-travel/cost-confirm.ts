import { unpacked } from '../answers'
import { calls, dataMsgEnvelope, either, eitherText, member, noRows } from '../calls'
import type { Id, OfUser, Page } from '../records/common'
import type { ConfirmedCosts, CostsToConfirmQuery, SentCosts } from '../records/cost-confirmation'
import { hasCode } from '../verdicts'

/** Travellers confirm what a trip has cost. */
export const costConfirmService = calls('/travel/expenseConfirm/', {
  getExpenseConfirmCount: member<OfUser, { unConfirmCount?: Id; confirmCount?: Id }>(
    'result',
    {},
    { gives: unpacked, nothing: null },
  ),
  getCostConfirmList: either<CostsToConfirmQuery, Page<ConfirmedCosts>>({
    path: 'getPage',
    gives: unpacked,
    nothing: noRows,
  }),
  getCostConfirmDetails: either<{ id: Id; userId: Id } | { expenseConfirmId: Id }, ConfirmedCosts>('detail'),
  submitCostConfirm: dataMsgEnvelope<SentCosts>({ path: 'submit', isDone: hasCode(200) }),
  withdrawCostConfirmOrder: dataMsgEnvelope({ path: 'callback', isDone: hasCode(200) }),
  downloadPdfFile: eitherText<{ id: Id }>('generatePdfFile'),
})
