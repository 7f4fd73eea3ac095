/*
 * Runs the checks of `steps.ts` on applications and expects the first objection, recognised by its
 * field, or none. The server is a mock whose answers are made to fit the cases, so the result
 * hangs on what a case puts into the form, the kind or the way of sending. `lapsingSteps` get
 * forms whose content has gone out of date since it was filled in; `tripSteps` and `changeSteps`
 * get whole submissions, which also carry `as` and `buildRecord`.
 */
import { expect, test, vi } from 'vitest'

const server = vi.hoisted(() => ({
  getUserForbiddenCondition: vi.fn(),
  // User 3 is the one who can't be found: he gets an empty answer, the others get their id back.
  getUserByIdUser: async ({ userId }: { userId: number }) => ({ data: userId === 3 ? {} : { userId } }),
  getEmployeeList: async () => ({ rows: [], total: 0 }),
  getSystemParameters: async () => ({ code: 0, data: [] }),
  // No cost centre is reported as stopped. The case of the stopped one is made by leaving out the
  // second traveller's share.
  isCostCenterStop: async () => ({ code: 0, data: false }),
  judgeEditApply: async () => ({ code: 0, data: {} }),
  judgeEvectionApply: async () => ({ code: 0, data: {} }),
  getOverTimeApplyByUserId: async () => ({ code: 200, data: {} }),
  filterConsumeUnConfirmUser: async () => ({ data: [] }),
  // The only open project, so 'FP02' passes and 'FP01' counts as closed.
  getExpSortSettingListForApp: async () => ({ data: { rows: [{ projectCode: 'FP02' }] } }),
  // The package is named after the project asked for: 'PD1' gives 'PD1.1', which therefore fits
  // project PD1 and is objected to under PD2.
  getWBSSettingList: async ({ projectCode }: { projectCode: string }) => ({
    data: { rows: [{ wbsNum: `${projectCode}.1` }] },
  }),
  // One row of 300 is delivered, so a code that isn't in it, such as 'CC99', may still exist and
  // mustn't raise an objection.
  getFinanceCostCenterSettingList: async () => ({ data: { rows: [{ costCenterCode: 'CC01' }], total: 300 } }),
  // The contract belongs to the id asked for: '1' gives 'HT-1', and '2' gives 'HT-2', so 'HT-1' no
  // longer fits expense item 2.
  getContractInfoList: async ({ projectId }: { projectId: string }) => ({
    data: [{ incomecontractid: `HT-${projectId}` }],
  }),
}))
vi.mock('@/api', () => ({ default: server }))

import { sysConfigTravel } from '@env/index'
import { firstObjection } from '@/components/form/checks'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { newApplyForm, noBudget, sentAs, type ApplyForm } from './apply-form'
import { applyKind } from './apply-kind'
import { costRows } from './rows'
import { changeSteps, lapsingSteps, tripSteps } from './steps'

/**
 * Has only the cost rows. The tests of whole submissions take even these away.
 */
const kind = applyKind({ applyType: 0, rows: [costRows] })
/**
 * `cid` and `dxid` matter: user 3 is objected to with them, and let pass in the case where he has
 * neither.
 */
const person = (userId: number, costCenterId = 1) => ({
  userId,
  userCnName: '李岚',
  cid: 1,
  dxid: 'D',
  costCenterId,
})
/**
 * The user id is a text here and a number in `person`, so shares and travellers match only if they
 * are compared loosely.
 */
const share = (userId: number, costCenterId = 1) => ({
  userId: String(userId),
  costCenterId,
  percentage: 100,
})
/**
 * Counted from today, so that the day is over whenever the tests run.
 */
const yesterday = addDay(getNowFormatDate(), -1)
/**
 * Each traveller has a full share at his own cost centre, 1 and 2. That is in order until the
 * travel type has a budget.
 */
const two = { travelApplyUsers: [person(1), person(2, 2)], costShareList: [share(1), share(2, 2)] }

/**
 * Switches on the questions about accounts in the travel type, so that the answers given to
 * `charged` belong to rows that are shown.
 */
const flags = { isShowFamProject: 1, isShowWbs: 1, isShowCostCenter: 1, isShowRevenueContract: 1 }
const charged = (currFormData: ApplyForm['currFormData']): Partial<ApplyForm> => ({
  tripSelectItem: { id: 1, paramValue: '工程', ...flags },
  currFormData,
})

/** None of them can be chosen so on the form; each has come there by another road. */
test.each<[string, Partial<ApplyForm>, field: string | undefined]>([
  ['two cost centres', two, undefined],
  ['a draft for a day that is over', { startDate: yesterday, endDate: yesterday }, 'dates'],
  ['a form left open over night', { startDate: yesterday }, 'dates'],
  [
    'a copied traveller whose cost centre was stopped',
    { ...two, costShareList: [share(1)] },
    'costShareList',
  ],
  [
    'two cost centres, and only then a type with a budget',
    { ...two, tripSelectItem: { id: 1, paramValue: '展会', budget: '1' } },
    'costShareList',
  ],
  [
    'a draft whose budget is of last year',
    {
      tripSelectItem: { id: 1, paramValue: '展会', budget: '1' },
      budgetForm: { ...noBudget(), budgetPeriod: addDay(getNowFormatDate(), -365) },
    },
    'budgetPeriod',
  ],
  [
    'accounts that are open, and belong together',
    {
      ...charged({
        selectedFamProject: { projectCode: 'FP02', projectName: '二期' },
        selectedProjectDefine: { projectCode: 'PD1' },
        selectedWbs: { wbsNum: 'PD1.1', wbsName: '工作包' },
        expenseSelectItem: { costItemID: '1' },
      }),
      contractId: 'HT-1',
      contractName: '服务合同',
    },
    undefined,
  ],
  [
    'a copied project that was closed meanwhile',
    charged({ selectedFamProject: { projectCode: 'FP01', projectName: '一期' } }),
    'selectedFamProject',
  ],
  [
    'a finance office, of which each branch has one',
    charged({ selectedCostBelong: { costCenterCode: 'CC99', costCenterName: '财务部' } }),
    undefined,
  ],
  [
    'a work package, and only then another project',
    charged({
      selectedProjectDefine: { projectCode: 'PD2' },
      selectedWbs: { wbsNum: 'PD1.1', wbsName: '工作包' },
    }),
    'selectedWbs',
  ],
  [
    'a contract, and only then another expense item',
    { ...charged({ expenseSelectItem: { costItemID: '2' } }), contractId: 'HT-1', contractName: '服务合同' },
    'contractId',
  ],
  [
    'a copied colleague who has left the company',
    { travelApplyUsers: [person(1), person(3)], costShareList: [share(1), share(3)] },
    'travelApplyUsers',
  ],
  [
    'somebody of whom nobody knows whether he comes from outside',
    {
      travelApplyUsers: [person(1), { userId: 3, userCnName: '周青' }],
      costShareList: [share(1), share(3)],
    },
    undefined,
  ],
  [
    'a copied traveller who was suspended',
    { settings: { ...newApplyForm().settings, isUserForbidden: true } },
    'travelApplyUsers',
  ],
])('%s', async (_, filled, field) => {
  // Everybody counts as forbidden in all cases, but only the last one turns `isUserForbidden` on.
  // The others show that without the setting this answer raises no objection.
  server.getUserForbiddenCondition.mockResolvedValue({ data: true })
  // One traveller with one matching share, to which `filled` is added last, so that a case names
  // only what it is about.
  const form = {
    ...newApplyForm(),
    isShareCost: false,
    travelApplyUsers: [person(1)],
    costShareList: [share(1)],
  }
  const objection = await firstObjection({ form: { ...form, ...filled }, kind }, lapsingSteps)
  // The field found only has to contain the expected name. Where none is expected, `field &&`
  // gives undefined, and so must the left side.
  expect(objection ? (objection as { field: string }).field : undefined).toEqual(
    field && expect.stringContaining(field),
  )
})

test.each([
  ['a trip', undefined, 'travelApplyUsers'],
  ['work at a site', { page: { canSelectMaxCount: 100 } }, undefined],
])('where each traveller has an application of his own, %s', async (_, travellers, field) => {
  // Two travellers are then one too many for a trip, but not for a kind whose own `travellers` let
  // up to 100 be chosen.
  sysConfigTravel.appliesForOneTraveller = true
  const form = { ...newApplyForm(), isShareCost: false, ...two }
  const objection = await firstObjection({ form, kind: { ...kind, travellers } }, lapsingSteps)
  // No objection may come as any falsy value, so both sides are brought to `{}`.
  expect(objection ? objection : {}).toEqual(field ? expect.objectContaining({ field }) : {})
})

test.each([
  ['a draft may wait for them', sentAs.draft, undefined],
  ['an application may not', sentAs.submission, 'attachmentData'],
])('where a travel type asks for files, %s', async (_, as, field) => {
  // The type asks for files with `accessory: '1'` and none are attached. The traveller gets an
  // identity number and a mobile phone, which `person` doesn't give him, to leave the files as the
  // only thing lacking.
  const form = {
    ...newApplyForm(),
    tripSelectItem: { id: 1, paramValue: '会议', accessory: '1' },
    travelApplyUsers: [{ ...person(1), idNumber: '1', mobilePhone: '13800002001' }],
    costShareList: [share(1)],
  }
  // Without rows no unanswered question can object before the check that is meant.
  const submission = { form, kind: { ...kind, rows: [] }, as, buildRecord: () => ({}) }
  expect(await firstObjection(submission, tripSteps)).toEqual(field && expect.objectContaining({ field }))
})

test.each([
  ['left open over night', 0, -1, 'dates'],
  ['that leaves the days of a trip that is over', -1, -1, undefined],
])('a change %s', async (_, approved, now, field) => {
  // Both days are moved by `now`, so the trip lasts one day. Approved for today (0) and now on
  // yesterday (-1) is refused; -1 and -1 passes, because the dates are those already approved.
  const [startDate, endDate] = [addDay(getNowFormatDate(), now), addDay(getNowFormatDate(), now)]
  // The stored start has a time and the form's has none, so the two are equal only when compared
  // by day.
  const stored = { startDate: `${addDay(getNowFormatDate(), approved)} 00:00:00`, endDate }
  const form = {
    ...newApplyForm(),
    ...two,
    isShareCost: false,
    changeReason: '改期',
    stored,
    startDate,
    endDate,
  }
  const submission = { form, kind: { ...kind, rows: [] }, as: sentAs.submission, buildRecord: () => ({}) }
  expect(await firstObjection(submission, changeSteps)).toEqual(field && expect.objectContaining({ field }))
})

test.each([
  ['gets no second department', [share(1)], 'costShareList'],
  ['keeps those with which it was approved', [share(1), share(2, 2)], undefined],
])('a change of a trip with a budget %s', async (_, travelApplyDetail, field) => {
  // The form has cost centres 1 and 2 in both cases. What differs is the stored detail: with share
  // 1 alone the second department is new and refused, with both it was there at approval and may
  // stay. The budget is the same before and after, `flgid` 7.
  const form = {
    ...newApplyForm(),
    ...two,
    isShareCost: false,
    changeReason: '改期',
    tripSelectItem: { id: 1, paramValue: '展会', budget: '1' },
    budgetForm: { ...newApplyForm().budgetForm, flgid: 7 },
    stored: { id: 9, reason: '', flgid: 7, fail: 1, travelApplyDetail },
  }
  const submission = { form, kind: { ...kind, rows: [] }, as: sentAs.submission, buildRecord: () => ({}) }
  const objection = await firstObjection(submission, changeSteps)
  expect(objection || {}).toEqual(
    field ? expect.objectContaining({ field: expect.stringContaining(field) }) : {},
  )
})
