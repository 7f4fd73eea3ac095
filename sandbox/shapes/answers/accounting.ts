/*
 * Maps each path for cost data to the shape of its answer, mostly lists of codes with their names.
 * Shaping drops fields that are not named here, so a new one reaches clients only once it is
 * added. The wrappers tell how the rows are packed: under the form "envelopes", perhapsEnvelope
 * takes off an envelope that the answer has, and puts one round an answer that has none.
 */
import { envelope, fields, page, perhapsEnvelope, type Answers } from './notation.ts'

const costItem = fields('costItemID costItemName')
/**
 * Used for pages, for a bare list and for the wbsList inside each project, so a change here
 * reaches three answers.
 */
const wbs = fields('id wbsNum wbsName')
const businessSort = fields('id busiSortNum busiSortName')

/** The books in which a trip's costs are entered: what people choose from when they apply. */
export const accounting: Answers = {
  '/travel/base/getCostItemList': page(costItem),
  '/travel/parameter/getCostItem': perhapsEnvelope(costItem),

  // Projects, their tasks, and the expenditure types of a task: each has its own names.
  '/travel/parameter/getExpSortSettingListForApp': perhapsEnvelope(
    page(fields('id projectCode projectName taskCode taskName expName')),
  ),
  '/travel/parameter/getExpOrgSettingList': perhapsEnvelope(page(fields('id orgCode orgName'))),
  '/travel/parameter/getBusiSortSettingList': perhapsEnvelope(page(businessSort)),
  '/travel/travelApply/getRecentBusinessSubcateCodeList': businessSort,
  '/travel/parameter/getWBSSettingList': perhapsEnvelope(envelope(page(wbs))),
  '/travel/travelApply/getRecentWbsList': wbs,
  '/travel/travelApply/getProjectCodeWithWBSList': perhapsEnvelope(
    envelope(page({ ...fields('projectCode projectName'), wbsList: wbs })),
  ),
  '/travel/base/getProjectManageList': perhapsEnvelope(
    envelope(page(fields('projectManageCode projectManageName'))),
  ),

  '/travel/travelApply/getFinanceCostCenterSettingList': page(fields('id costCenterCode costCenterName')),
  '/travel/travelApply/getInnerOrderList': page(fields('innerOrderNum innerOrderName')),
  '/travel/travelApply/getContractInfoList': perhapsEnvelope(
    envelope(fields('incomecontractid incomecontractname')),
  ),
  '/travel/parameter/getProfitCenterList': perhapsEnvelope(fields('id profitCenterCode profitCenterName')),
  '/travel/parameter/getEquipmentUnitList': perhapsEnvelope(fields('equipmentUnitCode equipmentUnitName')),
  '/travel/parameter/getSubItemList': perhapsEnvelope(fields('subItemCode subItemName')),
}
