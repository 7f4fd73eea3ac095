import { parsed } from '../answers'
import { body, calls, either, noRows, resultEnvelope, resultMessageEnvelope } from '../calls'
import type { TravelApply } from '../records/application'
import type { Id, Page } from '../records/common'
import type {
  CostItemBasis,
  CostItemBasisQuery,
  CostItemGroup,
  CostItemGroupQuery,
  CostItemQuery,
  CostItemRecord,
  CostItemVerdict,
  InvoiceType,
} from '../records/cost-item'
import type { CostType } from '../records/order'
import type { CostsQuery, PushApplication } from '../records/push'
import { hasOtherCodeThan, saysTrue } from '../verdicts'

/** Travel subsidies, and the applications whose costs are not yet in the reimbursement system. */
export const subsidyService = calls('/travel/', {
  findByIdAndCidAndTypeIdAndUserID: body<CostItemQuery, CostItemRecord>(
    {},
    { path: 'orderCreate/findByIdAndCidAndTypeIdAndUserID', nothing: null },
  ),
  getTravelApplyById: body<{ id?: Id }, TravelApply>({}, 'travelApply/getTravelApplyById'),
  saveOrderJz: resultMessageEnvelope<object>({
    path: 'viruzoraz/saveOrderJz',
    isDone: hasOtherCodeThan(0, 2, 500),
  }),
  deletePersonalAccountList: body<{ id: Id }[]>(
    {},
    { path: 'orderCreate/deletePersonalAccountList', isDone: saysTrue },
  ),
  getOrderCreateAdditionalForJz: either<CostItemBasisQuery, CostItemBasis>({
    path: 'orderCreate/getOrderCreateAdditionalForJz',
    nothing: null,
  }),
  getInvoiceTypeList: either<{ cid: Id; typeId: Id }, InvoiceType[]>({
    path: 'billInvoice/invoiceTypeList',
    nothing: [],
  }),
  getNoPushApplyPage: either<CostsQuery, Page<PushApplication>>({
    path: 'travelApply/getNoPushApplyPage',
    gives: (page: unknown) => parsed(page, null, true) as Page<PushApplication> | null,
    isGivenBack: true,
    nothing: noRows,
  }),
  getPersonalAccountList: body<CostItemGroupQuery, CostItemGroup[]>([], {
    path: 'orderCreate/getPersonalAccountList',
    nothing: [],
  }),
  getCostTypeList: body<{ cid: Id; paramName: 'JZ_COST_TYPE' }, CostType[]>(
    {},
    { path: 'travelmanagement/costTypeList', nothing: [] },
  ),
  getHolidays: body<{ code: '0' }, { day: string }[]>([], {
    path: 'travelmanagement/getHolidays',
    nothing: [],
  }),
  loadCategory: body<{ cid: Id; typeId: Id }, { categoryid: Id; categoryname: string }[]>([], {
    path: 'citymanage/loadCategory',
    nothing: [],
  }),
  getSaveOrderJzVerify: resultEnvelope<object, CostItemVerdict>({
    path: 'orderCreate/getSaveOrderJzVerify',
    // Its type tells what the words in it mean. Without one they praise.
    isDone: ({ data }) => !!data || undefined,
  }),
})
