/*
 * Sends filled application forms through `toRecord` and back through `toForm`, and expects the
 * same values at the end. The cases pair each kind of application with the ways to pay that suit
 * it. Further tests make sure that no kind with pages is left out of those cases, that an unknown
 * kind is refused, and which trips show a budget.
 */
import { sysConfigTravel } from '@env/index'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { sentAs, newFormOf, noBudget, noEstimate, type ApplyForm } from '@/components/application/apply-form'
import { applyKind, type ApplyKind } from '@/components/application/apply-kind'
import { budgetShow } from '@/components/application/budget'
import { toForm, toRecord, type KeptForm } from '@/components/application/record'
import { applicationKinds } from '@/utils/application-kinds'
import { applyType } from '@/utils/common'
import { journeyAbroad } from './package-national/journey-abroad'
import { dispatch } from './package-onsiteDispatch/dispatch'
import { recuperation } from './package-recuperation/recuperation'
import { domesticTrip } from './package-travel/domestic-trip'
import { familyVisit } from './package-visit-family/family-visit'

/**
 * Makes a choice whose values tell which property they belong to: `item('orgName', 'orgCode')`
 * gives `{ orgName: 'orgName!', orgCode: 'orgCode!' }`. A name that lands in the place of a code
 * shows up in the comparison.
 */
const item = (name: string, code: string) => ({ [name]: `${name}!`, [code]: `${code}!` })
const currFormData: KeptForm['currFormData'] = {
  expenseSelectItem: { costItemID: '7', costItemName: '差旅费' },
  selectedReimmode: '拆单报销',
  selectedFamProject: item('projectName', 'projectCode'),
  selectTask: item('taskName', 'taskCode'),
  selectedExpenditureOrg: item('orgName', 'orgCode'),
  selectedExpenditureType: item('expName', 'id'),
  selectedCostBelong: item('costCenterName', 'costCenterCode'),
  selectedWbs: item('wbsName', 'wbsNum'),
  selectedProjectDefine: item('projectName', 'projectCode'),
  selectedInnerOrder: item('innerOrderName', 'innerOrderNum'),
  selectedBusinessSubcate: item('busiSortName', 'busiSortNum'),
  selectedProfitCenter: item('profitCenterName', 'profitCenterCode'),
  selectEquipmentUnit: item('equipmentUnitName', 'equipmentUnitCode'),
  selectSubItem: item('subItemName', 'subItemCode'),
}

/** Each kind, with a value for every field that only it has. */
const kinds: [kind: ApplyKind, own: object][] = [
  [domesticTrip, {}],
  [journeyAbroad, {}],
  [dispatch, {}],
  [familyVisit, { models: '2,5', modelIds: ['2', '5'] }],
  [
    recuperation,
    {
      stayStart: '2026-05-01',
      stayEnd: '2026-05-03',
      province: { id: '53', name: '云南', place: '省外' },
      spec: { id: '2', name: '3天2晚', days: 3 },
      startDate: '2026-05-01',
      endDate: '2026-05-03',
      // It is always reimbursed in the same way.
      currFormData: { ...currFormData, selectedReimmode: '' },
    },
  ],
]

/**
 * Read while the file loads, before `beforeAll` overwrites it, so that `afterAll` can put the
 * configured value back.
 */
const { asksForProject } = sysConfigTravel
// Only the test bodies see `true`: the imported kinds and the lists of cases are evaluated before
// this runs.
beforeAll(() => void (sysConfigTravel.asksForProject = true))
afterAll(() => void (sysConfigTravel.asksForProject = asksForProject))

/**
 * The values that the kinds start from; what a kind has of its own is laid over them. An `endDate`
 * at 24:00 has to come back as such, not as 00:00 of the next day, and the two lists of transport
 * keep their different separators.
 */
const common: KeptForm = {
  reason: '上线支持',
  remark: '带样机',
  startDate: '2026-05-01 08:30',
  endDate: '2026-05-03 24:00',
  startCity: '苏州',
  startVillage: '昆山',
  startCityCode: '3205',
  startParentCityCode: '32',
  endCity: '楚雄',
  endVillage: '禄丰',
  endCityCode: '5323',
  endParentCityCode: '53',
  selectedRouteCity: [{ name: '南京', showName: '南京', serialNumber: 1 }],
  tripSelectItem: {
    id: '3003',
    paramValue: '客户拜访',
    name: '客户拜访',
    travelTypeSpot: '1',
    reimburseType: '2',
  },
  travelApplyUsers: [
    {
      userId: 1,
      userCnName: '李岚',
      rankId: 3,
      rankName: '经理',
      mobilePhone: '13800002001',
      idNumber: '1',
      costCenterId: 1,
      costCenterName: '研发中心',
      sex: 0,
    },
  ],
  isShareCost: true,
  costShareList: [
    { costCenterId: 1, costCenterName: '研发中心', percentage: 100, userId: '1', userCnName: '李岚' },
  ],
  selectedResources: '火车、飞机',
  selectedTraTools: '火车,飞机',
  selectedRange: '省内',
  businessTripRange: '集团内',
  dispatchType: '商务车',
  orderFlight: '是',
  isEmergencyTravel: '是',
  projectSelectItem: { id: 'wbsNum!', name: 'wbsName!' },
  currFormData,
  budgetForm: noBudget(),
  budgetEstimateForm: noEstimate(),
  financialAttributes: '资本性',
  contractId: '12',
  contractName: '年度合同',
}

/** The budget and the estimate of a trip stand in the same fields of its record: a travel type asks for one of them. */
const payments: [name: string, flags: object, values: Partial<KeptForm>][] = [
  [
    'a budget',
    { budget: '1' },
    {
      budgetForm: {
        ...noBudget(),
        flgid: '7002',
        caption: '会议费',
        faname: '项目',
        failId: '9',
        budgetPeriod: '2026-05-01',
        budgetTypeId: 1,
        budgetType: '专项预算',
        fszNum: '400',
        estimatedAirfare: '100',
        estimatedHotelCost: '100',
        estimatedTrainFare: '100',
        estimatedAllowance: '100',
      },
    },
  ],
  [
    'an estimate',
    { isEstimateControl: '1' },
    {
      budgetEstimateForm: {
        ...noEstimate(),
        budgetEstimateProjectId: '5',
        budgetEstimateProjectName: '扩建',
        budgetEstimateId: '51',
        budgetEstimateName: '差旅',
        estimateAmount: '1250.75',
      },
    },
  ],
]

/** Of what its type asks of trips, recuperation has nothing. */
const unasked: typeof payments = [
  ['neither a budget nor an estimate', { budget: '1', isEstimateControl: '1' }, {}],
]

/**
 * Four kinds with two payments each, and recuperation with its single entry, make nine cases. Each
 * is flattened to name, flags, values, kind and own fields, the order in which the test takes its
 * parameters.
 */
const cases = kinds.flatMap(([kind, own]) =>
  (kind === recuperation ? unasked : payments).map((payment) => [...payment, kind, own] as const),
)

test.each(cases)(
  'no field of a form with %s is lost on the way to the platform and back',
  (_name, flags, values, kind, own) => {
    // Later spreads win as a whole: for recuperation, the bare days replace the dates with times,
    // and its `currFormData` replaces the common one.
    const filled = { ...common, ...values, ...own }
    const blank = newFormOf(kind)
    const settings = { ...blank.settings, isOpenProjectManage: true, isOpenCreditAuditControl: true }
    // The flags are put on the travel type of the form alone. `filled` keeps the plain one, so the
    // comparison at the end also demands that no flag comes back with the choice.
    const tripSelectItem = {
      ...common.tripSelectItem!,
      isShowFinancialAttributes: 1,
      isShowRevenueContract: 1,
      ...flags,
    }
    const form = { ...blank, ...filled, tripSelectItem } as ApplyForm
    form.settings = { ...settings, creditControlEmergencyTravel: true }
    // The name of the cost item is laid over the record by hand. It is the text that
    // `expenseSelectItem` holds above, so the two have to change together.
    const stored = { ...toRecord(form, kind, sentAs.draft), costItemName: '差旅费' } as TravelApply
    // `toForm` returns a `stored` property as well, which nobody filled in; it is taken out before
    // the comparison.
    const { stored: _, ...opened } = toForm(stored, kind)
    // Of the two ways to pay, one was filled in at most.
    const others = { budgetForm: expect.anything(), budgetEstimateForm: expect.anything() }
    // The order of the spreads decides how strict this is. `others` first loosens both payment
    // forms to anything but null or undefined, then `values` makes the one that was filled in
    // exact again. With a budget, `budgetForm` must match field by field, while
    // `budgetEstimateForm` need only be there.
    expect(opened).toEqual({ ...filled, ...others, ...values })
  },
)

test('every kind whose pages stand is among them, save cars, which have a form of their own', () => {
  // Only the paths are needed: without `eager` the glob gives functions that would load the pages,
  // and none is called.
  const pages = Object.keys(import.meta.glob('/src/pages/**/*.page.vue'))
  // A kind counts as standing when the page file of its form exists, so one that is merely listed
  // doesn't have to be tested yet.
  const standing = applicationKinds.filter(
    (kind) => kind.applyType !== applyType.car && pages.includes(`${kind.pages.form}.page.vue`),
  )
  const tested = kinds.map(([{ applyType }]) => applyType)
  // `kinds` may hold more than what stands, but not less. When this fails, a kind has got its
  // pages without an entry in `kinds`: add one, with the fields that only it has.
  expect(tested).toEqual(expect.arrayContaining(standing.map(({ applyType }) => applyType)))
})

test('a kind that lists and approvers know nothing of is refused', () => {
  // `toThrow` looks for the text within the message, so the error has to name the type that it
  // refuses.
  expect(() => applyKind({ applyType: 99, rows: [] })).toThrow('99')
})

test.each([
  ['at home', domesticTrip, true],
  ['abroad', journeyAbroad, false],
  ['at a site', dispatch, false],
])('whether a trip %s has a budget in four parts', (_, kind, isAsked) => {
  // With '2' the answer depends on the kind, and only the trip at home shows a budget. With '1',
  // set on the same form below, all three do.
  const form = { ...newFormOf(kind), tripSelectItem: { id: '1', paramValue: '', budget: '2' } }
  expect(budgetShow(form)).toBe(isAsked)
  form.tripSelectItem.budget = '1'
  expect(budgetShow(form)).toBe(true)
})
