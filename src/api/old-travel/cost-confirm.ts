import { calls, dataMsgEnvelope, member, resultEnvelope } from '../calls'

/** Travellers confirm what a trip has cost. */
export const costConfirmService = calls('/travel/expenseConfirm/', {
  getExpenseConfirmCount: member('result', {}),
  getCostConfirmList: member('result', {}, 'getPage'),
  getCostConfirmDetails: resultEnvelope('detail'),
  submitCostConfirm: dataMsgEnvelope('submit'),
  withdrawCostConfirmOrder: dataMsgEnvelope('callback'),
  downloadPdfFile: resultEnvelope('generatePdfFile'),
})
