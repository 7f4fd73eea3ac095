import { envelope, fields, inOrder, page, perhapsEnvelope, sometimes, type Answers } from './notation.ts'

const rules = fields(`
  travelTypeSpot reimburseType nameControl showName hasRequired tabType defaultValue accessory
  budget budgetTypeId isEstimateControl isShowConstructionProject isShowFinancialAttributes isShowRevenueContract
  isShowReimburseMode isShowCostCenter isShowFamProject isShowFamTask isShowFamExpOrganization isShowFamExpSort isShowWbs
  isShowProjectDefine isShowInnerOrder isShowBusiSort isShowProfitCenter isShowEquipmentUnit isShowSubItem
`)

const type = { ...fields('id paramValue paramOrder remindContent'), ...rules }
const typeInCategory = { ...type, ...sometimes('travelTypeCode') }
const category = fields('reimburseType reimburseName')

/** One list of travel types, offered flat, in parts, by category, and by category and matter. */
export const travelTypes: Answers = {
  '/travel/parameter/getTravelTypeList': perhapsEnvelope(
    inOrder({
      ...fields('id value name|paramValue order|paramOrder isStop remindContent'),
      ...rules,
      ...sometimes('travelTypeCode'),
    }),
  ),
  '/travel/parameter/getTravelTypeByApply': envelope(page(inOrder({ ...type, ...fields('travelTypeCode') }))),
  '/travel/travelApply/getTravelTypeListSortByTravelExpenseCategory': perhapsEnvelope(
    envelope(inOrder({ ...category, reimburseTypeList: inOrder(typeInCategory) })),
  ),
  '/travel/travelApply/getTravelReimburseTypeByFilter': perhapsEnvelope(
    envelope(
      inOrder({
        ...category,
        travelTypeItemList: inOrder({
          ...fields('travelTypeItem travelTypeItemName'),
          reimburseTypeList: inOrder(typeInCategory),
        }),
      }),
    ),
  ),
}
