import { envelope, fields, page, type Answers } from './notation.ts'

const costItem = fields('costItemID costItemName')
const wbs = fields('id wbsNum wbsName')
const businessSort = fields('id busiSortNum busiSortName')

/** The books in which a trip's costs are entered: what people choose from when they apply. */
export const accounting: Answers = {
  '/travel/base/getCostItemList': page(costItem),
  '/travel/parameter/getCostItem': costItem,

  // Projects, their tasks, and the expenditure types of a task: each has its own names.
  '/travel/parameter/getExpSortSettingListForApp': page(
    fields('id projectCode projectName taskCode taskName expName'),
  ),
  '/travel/parameter/getExpOrgSettingList': page(fields('id orgCode orgName')),
  '/travel/parameter/getBusiSortSettingList': page(businessSort),
  '/travel/travelApply/getRecentBusinessSubcateCodeList': businessSort,
  '/travel/parameter/getWBSSettingList': envelope(page(wbs)),
  '/travel/travelApply/getRecentWbsList': wbs,
  '/travel/travelApply/getProjectCodeWithWBSList': envelope(
    page({ ...fields('projectCode projectName'), wbsList: wbs }),
  ),
  '/travel/base/getProjectManageList': envelope(page(fields('projectManageCode projectManageName'))),

  '/travel/travelApply/getFinanceCostCenterSettingList': page(fields('id costCenterCode costCenterName')),
  '/travel/travelApply/getInnerOrderList': page(fields('innerOrderNum innerOrderName')),
  '/travel/travelApply/getContractInfoList': envelope(fields('incomecontractid incomecontractname')),
  '/travel/parameter/getProfitCenterList': fields('id profitCenterCode profitCenterName'),
  '/travel/parameter/getEquipmentUnitList': fields('equipmentUnitCode equipmentUnitName'),
  '/travel/parameter/getSubItemList': fields('subItemCode subItemName'),
}
