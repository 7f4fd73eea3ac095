/*
 * Describes the answers for bills of trip costs: their count, their list, one in detail, and the
 * steps taken on them. The list and the detail share the same base for bill and traveller, and the
 * detail adds cities, amounts, cost centres, bank data and the cost lines of each traveller.
 */
import {
  fields,
  inOrder,
  page,
  perhapsEnvelope,
  perhapsText,
  resultEnvelope,
  type Answers,
} from './notation.ts'
import { costLine } from './records/trip-costs.ts'

/**
 * Spread into both the rows of the list and the detail. The status here is the bill's; each
 * traveller has a status as well, one level down.
 */
const bill = fields(`
  applyId expenseConfirmId reason startDate endDate userId status canCallback totalAmount`)
/**
 * Used as it is in the list, while the detail widens it with a bank account and an orderList of
 * cost lines.
 */
const traveller = fields('userId userCnName mobilePhone status rejectReason')

/** Bills in which people confirm what a trip has cost, one for each traveller. */
export const costConfirmations: Answers = {
  '/travel/expenseConfirm/getExpenseConfirmCount': resultEnvelope(
    perhapsText(fields('unConfirmCount confirmCount')),
  ),
  '/travel/expenseConfirm/getPage': perhapsEnvelope(
    resultEnvelope(perhapsText(page({ ...bill, applyUserList: traveller }))),
  ),
  '/travel/expenseConfirm/detail': perhapsEnvelope(
    resultEnvelope({
      ...bill,
      ...fields(`
      startCity endCity travelType travelTypeId wbs wbsName remark comPayAmount selfPayAmount costShare`),
      // Shared costs go to the first.
      costCenterList: inOrder(fields('userId ownCompName costCenterId costCenterCode')),
      applyUserList: { ...traveller, ...fields('bankAccount bankName'), orderList: costLine },
    }),
  ),

  '/travel/expenseConfirm/submit': fields('code msg'),
  '/travel/expenseConfirm/callback': fields('code msg'),
  '/travel/api/qarn/callbackExpense': fields('code message'),
  '/travel/expenseConfirm/generatePdfFile': perhapsEnvelope(resultEnvelope('value')),

  // The first row is the travel type's.
  '/travel/base/getManagementparameterslist': inOrder(
    fields('id paramValue paramOrder defaultValue nameControl hasRequired tabType'),
  ),
}
