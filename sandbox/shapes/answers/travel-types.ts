import { envelope, fields, inOrder, page, type Answers } from './notation.ts'

const rules = fields(`
  travelTypeCode travelTypeSpot reimburseType nameControl showName hasRequired tabType defaultValue accessory
  budget budgetTypeId isEstimateControl isShowConstructionProject isShowFinancialAttributes isShowRevenueContract
  isShowReimburseMode isShowCostCenter isShowFamProject isShowFamTask isShowFamExpOrganization isShowFamExpSort isShowWbs
  isShowProjectDefine isShowInnerOrder isShowBusiSort isShowProfitCenter isShowEquipmentUnit isShowSubItem
`)

const type = { ...fields('id paramValue paramOrder'), ...rules }
const typeInCategory = { ...type, ...fields('remindContent') }
const category = fields('reimburseType reimburseName')

/** One list of travel types, offered flat, in parts, by category, and by category and matter. */
export const travelTypes: Answers = {
  '/travel/parameter/getTravelTypeList': inOrder({
    ...fields('id name|paramValue order|paramOrder isStop remindContent'),
    ...rules,
  }),
  '/travel/parameter/getTravelTypeByApply': envelope(page(inOrder(type))),
  '/travel/travelApply/getTravelTypeListSortByTravelExpenseCategory': envelope(
    inOrder({ ...category, reimburseTypeList: inOrder(typeInCategory) }),
  ),
  '/travel/travelApply/getTravelReimburseTypeByFilter': envelope(
    inOrder({
      ...category,
      travelTypeItemList: inOrder({
        ...fields('travelTypeItem travelTypeItemName'),
        reimburseTypeList: inOrder(typeInCategory),
      }),
    }),
  ),
}
