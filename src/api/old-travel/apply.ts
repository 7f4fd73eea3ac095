import { globalData } from '@/global-data'
import { copied, parsed, succeeded } from '../answers'
import { body, calls, envelope, answer, plainAnswer, plainBody, resultOf, segment } from '../calls'
import type {
  TravelApply,
  TravelApplyBill,
  TravelApplyPageQuery,
  TravelApplySelection,
  Traveller,
} from '../records/application'
import type { Id, Page, Refusal } from '../records/common'

const AREA = '/travel/travelApply/'

/** Travel applications: lists, checks, the bill's life, budget control and cost attribution. */
export const travelApplyService = {
  ...calls(AREA, {
    findIfHasQualification: plainAnswer(),
    findIfHasQualificationByApplyDate: plainAnswer(),
    getTravelApplyListForHomePage: body<TravelApplySelection, TravelApply[]>([]),
    getTravelApply: body<{ id: Id }, TravelApply>([]),
    getOrderListByApplyId: body([]),
    getChangeLog: body([]),
    getTravelApplyUsers: body<unknown, Traveller[]>([]),
    getTravelApplyCount: plainBody({ gives: (count: unknown) => count || 0 }),
    checkApplyOrderIsConfirmed: plainBody({ method: 'GET', asks: segment }),
    travelApplyDateRange: plainBody(),
    judgeEvectionApply: body<TravelApplyBill, Refusal>([]),
    judgeEditApply: body<TravelApplyBill, Refusal>([]),
    searchCityAndTown: body([]),
    getTravelApplyListWithParam: body<TravelApplyPageQuery, Page<TravelApply>>([]),
    getHistoryTravelApplyList: body<TravelApplyPageQuery, Page<TravelApply>>([]),
    getTravelApplyListByRelation: body<TravelApplyPageQuery, Page<TravelApply>>([]),
    getRecuperationByApplyNum: body([]),
    getAllOrderListByApplyId: body({}),
    getConfirmOrderByApplyId: envelope(),
    getArchiveTravelApply: body<{ id: Id; archiveYear: Id }, TravelApply>([]),
    getArchiveTravelApplyUsers: body([]),
    getArchiveChangeLogPage: body([]),
    getArchiveOrderListByApplyId: body([]),
    isRecuperationByOrderId: body([]),

    cancelTrip: answer([]),
    submitTravelBill: body<TravelApplyBill, { id?: Id } & Refusal>([]),
    deleteTravelApplyById: body([]),
    updateApplyIdByOrderId: envelope(),
    revokeBill: body([]),
    cancelBill: body([]),
    changeCancelBill: resultOf(valueOrSentence),
    updateTravelApply: body<TravelApplyBill, { code?: Id } & Refusal>([]),
    takeSnapshot: body([]),
    applyFileIsExist: body([]),
    deleteSnashotByApplyId: body([]),
    quickCopyApplyInfo: envelope(),

    getTravelReimburseTypeList: body([]),
    checkYsppzxForThrid: body({}),
    checkYsppzxForThridWidthBudget: body({}),
    writeYszxsForThrid: body({}),
    modifyCheckYsppzxForThrid: body({}),
    delYszxByBillidForThird: body({}),
    existsBudgetControl: body({}),
    deleteOneBudgetControl: body({}),
    saveOneBudgetControl: body({}),
    checkBudgetInfoIsModify: body({}),
    batchUpdateOrderCreateBudget: body({}),
    findControlId: body({}),
    subjectFeedback: body({}),
    countCompanyBillItemByOrderId: body({}),
    countCompanyBillItemByOrderNum: envelope(),
    countPersonalByOrderNum: envelope(),
    getRecentWbsList: body([]),
    getRecentBusinessSubcateCodeList: body([]),
    getFinanceCostCenterSettingList: body({}),
    getTravelTypeListSortByTravelExpenseCategory: envelope(),
    getTravelReimburseTypeByFilter: envelope(),
    getContractInfoList: envelope(),
    checkBudgetOverThirtyPercent: envelope(),
    getInnerOrderList: body({}),
    getProjectCodeWithWBSList: envelope(),
  }),

  /** The workflow engine keeps a list of its own. */
  getHomeTravelApplyList: (query: unknown) =>
    globalData.qarnMicroName
      ? homeLists.getTravelApplyListByAprvStepQarn(query)
      : homeLists.getTravelApplyListForHomePage(query),
}

const homeLists = calls(AREA, {
  getTravelApplyListByAprvStepQarn: resultOf((answer) => succeeded(copied(answer).data)),
  getTravelApplyListForHomePage: body([]),
})

function valueOrSentence(answer: unknown) {
  try {
    return succeeded(parsed(answer, []))
  } catch {
    return succeeded(answer)
  }
}
