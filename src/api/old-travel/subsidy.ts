import { body, calls, resultEnvelope, resultMessageEnvelope } from '../calls'
import type { TravelApply } from '../records/application'
import type { Id } from '../records/common'
import type { CostType } from '../records/order'
import { hasOtherCodeThan } from '../verdicts'

/** Travel subsidies, and the applications whose costs are not yet in the reimbursement system. */
export const subsidyService = calls('/travel/', {
  findByIdAndCidAndTypeIdAndUserID: body({}, 'orderCreate/findByIdAndCidAndTypeIdAndUserID'),
  getTravelApplyById: body<{ id?: Id }, TravelApply>({}, 'travelApply/getTravelApplyById'),
  saveOrderJz: resultMessageEnvelope({ path: 'viruzoraz/saveOrderJz', isDone: hasOtherCodeThan(0, 2, 500) }),
  deletePersonalAccountList: body({}, 'orderCreate/deletePersonalAccountList'),
  getOrderCreateAdditionalForJz: resultEnvelope('orderCreate/getOrderCreateAdditionalForJz'),
  getInvoiceTypeList: resultEnvelope('billInvoice/invoiceTypeList'),
  getNoPushApplyPage: resultEnvelope('travelApply/getNoPushApplyPage'),
  getPersonalAccountList: body({}, 'orderCreate/getPersonalAccountList'),
  getCostTypeList: body<{ cid: Id; paramName: 'JZ_COST_TYPE' }, CostType[]>(
    {},
    'travelmanagement/costTypeList',
  ),
  getHolidays: body([], 'travelmanagement/getHolidays'),
  loadCategory: body<{ cid: Id; typeId: Id }, { categoryid: Id; categoryname: string }[]>(
    [],
    'citymanage/loadCategory',
  ),
  getSaveOrderJzVerify: resultEnvelope('orderCreate/getSaveOrderJzVerify'),
})
