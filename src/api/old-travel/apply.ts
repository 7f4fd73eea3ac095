/*
 * Builds the functions through which pages read, check, submit, change and cancel travel
 * applications, and picks one of two home lists by a global flag at the moment of the call. A row
 * made with `body` puts the whole answer into `data` with code 0, so the outer code can't show a
 * refusal; that is why many rows that change something bring an `isDone` rule. Those rules are
 * registered while the table is built, on import, under the call's bare name without its area.
 * Where a row has `nothing`, an answer that says "there is none" yields a fresh clone of it, so
 * callers may change the result without spoiling `noRows`.
 */
import { globalData } from '@/global-data'
import { copied, parsed, succeeded } from '../answers'
import {
  answer,
  body,
  calls,
  either,
  envelope,
  noRows,
  plainAnswer,
  plainBody,
  resultOf,
  segment,
  withBlanks,
} from '../calls'
import type {
  ApplyCancellation,
  ChangeLog,
  OfApply,
  OfArchivedApply,
  SnapshotOrder,
  TravelApply,
  TravelApplyBill,
  TravelApplyPageQuery,
  TravelApplySelection,
  VisitEntitlement,
  Traveller,
} from '../records/application'
import type { ApplyOrder } from '../records/order'
import type { BudgetExecution, FinanceReply } from '../records/budget'
import type {
  BusinessSort,
  CategoryQuery,
  Contract,
  ContractQuery,
  ExpenseCategory,
  FinanceCostCenter,
  FinanceQuery,
  InnerOrder,
  ProjectDefinition,
  Wbs,
} from '../records/choices'
import type { Complaint, Id, OfUser, Page } from '../records/common'
import { isSet } from '../refusal'
import { codeIs } from '../result'
import { hasCode, hasNewId, hasNoObjection, hasStateOne, inData, saysOne } from '../verdicts'

/**
 * Put straight before a row's name without a separator, so the closing slash has to stay:
 * `getTravelApply` goes to `/travel/travelApply/getTravelApply`. Both tables below use it.
 */
const AREA = '/travel/travelApply/'

/** Travel applications: lists, checks, the bill's life, budget control and cost attribution. */
export const travelApplyService = {
  ...calls(AREA, {
    findIfHasQualification: plainAnswer<OfUser, VisitEntitlement>({ isDone: hasCode(200) }),
    findIfHasQualificationByApplyDate: plainAnswer<
      OfUser & { startDate: string; endDate: string; id?: Id },
      VisitEntitlement
    >({ isDone: hasCode(200) }),
    getTravelApplyListForHomePage: body<TravelApplySelection, TravelApply[]>([], { nothing: [] }),
    getTravelApply: body<{ id: Id }, TravelApply>([]),
    getOrderListByApplyId: body<OfApply, ApplyOrder[]>([], { nothing: [] }),
    getChangeLog: body<OfApply, ChangeLog>([], { nothing: {} }),
    getTravelApplyUsers: body<{ id: Id; cid?: Id }, Traveller[]>([], { nothing: [] }),
    /** Some platforms count by one name of the traveller, some by the other. */
    getTravelApplyCount: plainBody<OfUser, number>({
      // Takes the place of the plain JSON of the argument, so other fields of the query are not
      // sent: { cid: 1, userId: 7 } goes out as {"cid":1,"userId":7,"travelerId":7}. Without a
      // `userId` both names drop out of the text.
      sends: ({ cid, userId }) => JSON.stringify({ cid, userId, travelerId: userId }),
      nothing: 0,
    }),
    checkApplyOrderIsConfirmed: plainBody<Id, { code?: Id; result?: Id }>({
      method: 'GET',
      asks: segment,
      // Any answer that can be read counts as done, so callers must look at `code` and `result`
      // inside `data` for the outcome. Returning undefined here would hand the decision back to
      // the usual signs in `refusal`.
      isDone: () => true,
    }),
    /** `state`: the application covers that day. */
    travelApplyDateRange: plainBody<
      { id: Id; cid: Id; startDate: string; fromSource: 'flight' | 'train' },
      { state?: boolean | Id }
    >(),
    // Their message is an objection, and an answer.
    judgeEvectionApply: body<TravelApplyBill, Complaint>([], { sends: withBlanks, isDone: () => true }),
    judgeEditApply: body<TravelApplyBill, Complaint>([], { sends: withBlanks, isDone: () => true }),
    searchCityAndTown: body([]),
    getTravelApplyListWithParam: body<TravelApplyPageQuery, Page<TravelApply>>([], { nothing: noRows }),
    getHistoryTravelApplyList: body<TravelApplyPageQuery, Page<TravelApply>>([], { nothing: noRows }),
    getTravelApplyListByRelation: body<TravelApplyPageQuery, Page<TravelApply>>([], { nothing: noRows }),
    getRecuperationByApplyNum: body<{ travelApplyNumList: string[] }, Page<unknown>>([], { nothing: noRows }),
    getAllOrderListByApplyId: body<OfApply, { id: Id; reimburseStatus?: Id }[]>({}, { nothing: [] }),
    /** 1: orders of the application are confirmed. */
    getConfirmOrderByApplyId: envelope<OfApply, Id>({ nothing: 0 }),
    getArchiveTravelApply: body<{ id: Id; archiveYear: Id }, TravelApply>([]),
    getArchiveTravelApplyUsers: body<{ id: Id; cid?: Id; archiveYear: Id }, Traveller[]>([]),
    getArchiveChangeLogPage: body<OfArchivedApply, ChangeLog>([], { nothing: {} }),
    getArchiveOrderListByApplyId: body<OfArchivedApply, ApplyOrder[]>([], { nothing: [] }),
    /** Result 4: the order was booked against a recuperation application. */
    isRecuperationByOrderId: body<{ id: Id; cid: Id }, { result?: Id }>([], { isDone: () => true }),

    cancelTrip: answer<ApplyCancellation, { code?: Id; message?: string }>([], { isDone: hasCode(200) }),
    submitTravelBill: body<TravelApplyBill, { id?: Id } & Complaint>([], {
      sends: withBlanks,
      isDone: hasNewId,
    }),
    deleteTravelApplyById: body<unknown, Complaint>([]),
    updateApplyIdByOrderId: resultOf<{ id: Id; applyId: Id }>((given) => copied(parsed(given)), {
      // `copied` keeps the platform's own code in the result, so it can be judged here, unlike in
      // the `body` rows. No code at all counts as done, and so do 0 and 200; a 500 does not,
      // whatever message comes with it.
      isDone: (answer) => !isSet(answer.code) || codeIs(answer, 0, 200),
    }),
    revokeBill: body<TravelApply, Complaint>([], { isDone: hasNoObjection }),
    cancelBill: body<ApplyCancellation, Complaint>([], { isDone: hasNoObjection }),
    changeCancelBill: resultOf(valueOrSentence, { isDone: hasNoObjection }),
    updateTravelApply: body<TravelApplyBill, { code?: Id } & Complaint>([], {
      sends: withBlanks,
      // Two codes are in play: `body` sets the outer one to 0, and the platform's own is in
      // `data`. An answer {"code":201} becomes code 0 with `data.code` 201, and the second test
      // makes that not done even if `hasNoObjection` finds nothing to object to. Dropping that
      // test would leave the verdict to `hasNoObjection` alone.
      isDone: (answer) => hasNoObjection(answer) && !codeIs(answer.data, 201),
    }),
    takeSnapshot: body<SnapshotOrder, { code?: Id; msg?: string }>([], { isDone: inData(hasCode(200)) }),
    applyFileIsExist: body<{ id?: Id }>([], { nothing: false }),
    deleteSnashotByApplyId: body<{ id?: Id }>([]),
    quickCopyApplyInfo: either<{ id: Id; cid?: Id }, TravelApply>(),

    getTravelReimburseTypeList: body([]),
    checkYsppzxForThrid: body<unknown, FinanceReply>({}),
    checkYsppzxForThridWidthBudget: body<unknown, BudgetExecution>({}),
    writeYszxsForThrid: body({}, { isDone: hasStateOne }),
    modifyCheckYsppzxForThrid: body<unknown, FinanceReply>({}),
    delYszxByBillidForThird: body({}, { isDone: hasStateOne }),
    // Its code is a yes or a no.
    existsBudgetControl: body<unknown, Id>({}, { isDone: () => true }),
    deleteOneBudgetControl: body({}, { isDone: saysOne }),
    saveOneBudgetControl: body({}, { isDone: saysOne }),
    checkBudgetInfoIsModify: body<unknown, FinanceReply>({}),
    batchUpdateOrderCreateBudget: body({}, { isDone: saysOne }),
    findControlId: body<unknown, Id>({}, { nothing: null }),
    // Its list stands where others say what is wrong, which may begin with a bracket, too.
    subjectFeedback: body<unknown, FinanceReply>(
      {},
      { nothing: null, isDone: ({ data }) => /^\s*\[\s*[{\]]/.test(data?.msg ?? '') || undefined },
    ),
    countCompanyBillItemByOrderId: body<(Id | undefined)[], { data?: Id }>({}),
    countCompanyBillItemByOrderNum: either<Id[], Id>({ nothing: 0 }),
    countPersonalByOrderNum: either<Id[], Id>({ nothing: 0 }),
    getRecentWbsList: body<OfUser & { projectCode?: Id }, Wbs[]>([], { nothing: [] }),
    getRecentBusinessSubcateCodeList: body<OfUser, BusinessSort[]>([], { nothing: [] }),
    getFinanceCostCenterSettingList: body<
      FinanceQuery & { expenseDepartId?: Id; costCenterName?: string },
      Page<FinanceCostCenter>
    >({}, { nothing: noRows }),
    getTravelTypeListSortByTravelExpenseCategory: either<CategoryQuery, ExpenseCategory[]>({ nothing: [] }),
    getTravelReimburseTypeByFilter: either<CategoryQuery, ExpenseCategory[]>({ nothing: [] }),
    getContractInfoList: either<ContractQuery, Contract[]>({ nothing: [] }),
    checkBudgetOverThirtyPercent: envelope<TravelApplyBill>({ sends: withBlanks }),
    getInnerOrderList: body<
      FinanceQuery & { innerOrderName?: string; innerOrderStatus?: 0 },
      Page<InnerOrder>
    >({}, { nothing: noRows }),
    getProjectCodeWithWBSList: either<FinanceQuery & { projectCode?: string }, Page<ProjectDefinition>>({
      nothing: noRows,
    }),
  }),

  /** The workflow engine keeps a list of its own. */
  getHomeTravelApplyList: (query: unknown) =>
    globalData.qarnMicroName
      ? homeLists.getTravelApplyListByAprvStepQarn(query)
      : homeLists.getTravelApplyListForHomePage(query),
}

/**
 * Kept apart from the service, so pages reach these two only through `getHomeTravelApplyList`.
 * That function may stand above this constant because it reads it when called, not while the
 * module loads. The first row takes `data` out of the envelope and wraps it anew, so the
 * envelope's code and message are not in the result. The second has the name of a row in the
 * service but no `nothing`: here an answer that says "there is none" is not replaced by an empty
 * list.
 */
const homeLists = calls(AREA, {
  getTravelApplyListByAprvStepQarn: resultOf((answer) => succeeded(copied(answer).data)),
  getTravelApplyListForHomePage: body([]),
})

/**
 * Reads the answer of `changeCancelBill`, which may be JSON or a bare sentence; either way it ends
 * up in `data`, where `hasNoObjection` judges it. It has to remain a function declaration, because
 * the table above refers to it while the module loads.
 */
function valueOrSentence(answer: unknown) {
  try {
    return succeeded(parsed(answer, []))
  } catch {
    // Text that fails to parse is kept as it came: `Bill is locked` becomes `data` itself. Were
    // the error let through, `readOrTell` would end the call with status 0 and the sentence would
    // be lost to the caller.
    return succeeded(answer)
  }
}
