import {
  envelope,
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  resultEnvelope,
  text,
  type Answers,
} from './notation.ts'

/** The finance system gives its verdict as JSON text in `msg`, and its reasons for a refusal there as a plain sentence. */
const finance = fields('state msg')
const record = fields('code')

/** What an application may cost and who pays. */
export const budget: Answers = {
  '/travel/parameter/getCostCenterPage': perhapsEnvelope(
    page(fields('id name pid pname cid budgetAmount thirdCompid')),
  ),
  '/travel/travelApply/findControlId': 'value',
  /** The first line is the one that a form proposes. */
  '/travel/travelApply/subjectFeedback': { msg: text(inOrder(fields('FLGID CAPTION FAMC'))) },
  '/travel/travelApply/checkYsppzxForThrid': finance,
  '/travel/travelApply/modifyCheckYsppzxForThrid': finance,
  '/travel/travelApply/writeYszxsForThrid': finance,
  '/travel/travelApply/delYszxByBillidForThird': finance,
  '/travel/travelApply/checkBudgetInfoIsModify': finance,
  '/travel/travelApply/checkYsppzxForThridWidthBudget': {
    ctrlDetailList: inOrder(fields('executionPercentage')),
  },
  '/travel/travelApply/checkBudgetOverThirtyPercent': fields('code message'),
  '/travel/travelApply/existsBudgetControl': record,
  '/travel/travelApply/saveOneBudgetControl': record,
  '/travel/travelApply/deleteOneBudgetControl': record,
  '/travel/base/getSubjectList': perhapsEnvelope(resultEnvelope(fields('id name'))),
  '/travel/parameter/getSubjectItemList': perhapsEnvelope({
    'result|rows': fields('id itemId name allMoney paymentAmountAccount'),
  }),
  '/travel/base/getBalanceForPay': fields('code message'),
  '/travel/base/getOverBudgetStatusByCostCenterIds': envelope(fields('name')),
}
