/*
 * Tests what a travel type does to a form: which dates, budget and choices survive it, and which
 * defaults are fetched afterwards. Pure results are compared directly, while the fetching cases
 * run against a mocked server whose cost centre answer each test sets for itself. Several cases
 * depend on timing, because a default may arrive after the person has already typed or chosen
 * something. The mocked server and the travel settings are shared by all tests here.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'

/**
 * vi.mock is moved above the imports, so the object its factory returns has to be hoisted as well.
 */
const server = vi.hoisted(() => ({
  getFinanceCostCenterSettingList: vi.fn(),
  getBusiSortSettingList: async () => ({ data: { rows: [{ busiSortName: '展会', busiSortNum: '21' }] } }),
}))
vi.mock('@/api', () => ({ default: server }))

import { sysConfigTravel } from '@env/index'
import type { TravelType } from '@/api/records/parameters'
import { useDraft } from '@/components/form/draft'
import { newApplyForm, type ApplyForm } from './apply-form'
import { toForm } from './record'
import { chargeAsToday, fetchDefaults, followPayer, presetTravelType, travelTypeChosen } from './travel-type'

const byDay: TravelType = { id: '1', paramValue: '项目实施', travelTypeSpot: '0' }
const byTime: TravelType = { id: '2', paramValue: '客户拜访', travelTypeSpot: '1' }
/**
 * Its id is the travelTypeId of the stored record below, which is how travelTypeChosen recognises
 * the stored type. The copy with id 5 differs in nothing else.
 */
const budgeted: TravelType = { id: '3', paramValue: '展会', budget: '2', budgetTypeId: 1 }
const charged: TravelType = { id: '4', paramValue: '工程建设', isShowReimburseMode: 1 }

/**
 * travelTypeChosen returns only the fields that change, so its result is laid over the form. The
 * case's own values come after the defaults and win over them.
 */
const chosenAfter = (type: TravelType, form: Partial<ApplyForm>): ApplyForm => {
  const before = {
    ...newApplyForm(),
    tripSelectItem: byDay,
    startDate: '2024-05-01',
    endDate: '2024-05-03',
    travelApplyUsers: [{ userId: 1, personType: 0 }],
    currFormData: { selectTask: { taskName: '验收' } },
    ...form,
  }
  return { ...before, ...travelTypeChosen(before, type) }
}
const approved = (time: string) =>
  toForm({
    travelTypeSpot: '1',
    startDate: `2024-05-01 ${time}:00`,
    endDate: `2024-05-03 ${time}:00`,
  })
/** Approved with a budget of its own. */
const stored = toForm({ id: '9', travelTypeId: '3', flgid: '7002', caption: '会议费', fszNum: 400 })

// The dates turn on whether they contain a colon and whether the type wants times. For byTime,
// '2024-05-01' has none, so a new trip gets '' and a change gets '2024-05-01 00:00'. Approved
// dates with 08:30 already fit and stay untouched.
test.each<[what: string, type: TravelType, form: Partial<ApplyForm>, expected: object]>([
  ['a new trip is asked for its times', byTime, {}, { startDate: '', endDate: '' }],
  [
    'a change keeps its days, from the first hour to the last',
    byTime,
    { changeReason: '改期' },
    { startDate: '2024-05-01 00:00', endDate: '2024-05-03 24:00' },
  ],
  ['days stay days', charged, {}, { startDate: '2024-05-01', endDate: '2024-05-03' }],
  [
    'so do those of a kind that goes by days',
    byTime,
    { isByDay: true },
    { startDate: '2024-05-01', endDate: '2024-05-03' },
  ],
  [
    'where the platform words them as midnights, too',
    byTime,
    { isByDay: true, changeReason: '改期', ...approved('00:00') },
    { startDate: '2024-05-01', endDate: '2024-05-03' },
  ],
  [
    'but what was approved with times keeps them',
    byTime,
    { isByDay: true, changeReason: '改期', ...approved('08:30') },
    { startDate: '2024-05-01 08:30', endDate: '2024-05-03 08:30' },
  ],
  [
    'what was chosen under another type falls',
    charged,
    { currFormData: { selectedReimmode: '拆单报销' } },
    { currFormData: {} },
  ],
  [
    'a budget begins empty',
    budgeted,
    {},
    { budgetForm: expect.objectContaining({ flgid: '', budgetType: '专项预算' }) },
  ],
  [
    'the stored type brings its budget back',
    budgeted,
    stored,
    { budgetForm: expect.objectContaining({ flgid: '7002', fszNum: '400' }) },
  ],
  [
    'another one does not get it',
    { ...budgeted, id: '5' },
    stored,
    { budgetForm: expect.objectContaining({ flgid: '', fszNum: '' }) },
  ],
])('%s', (_, type, form, expected) => {
  const after = chosenAfter(type, form)
  const fields = Object.keys(expected) as (keyof ApplyForm)[]
  // Only the fields a case names are compared. toEqual ignores keys that are undefined, so {} also
  // matches a currFormData whose expenseSelectItem is undefined.
  expect(Object.fromEntries(fields.map((field) => [field, after[field]]))).toEqual(expected)
})

test.each<[string, Partial<ApplyForm>, object]>([
  [
    'has chosen days is asked for times',
    { startDate: '2027-05-01' },
    { startDate: '', tripSelectItem: byTime },
  ],
  ['has chosen a type keeps it', { tripSelectItem: charged }, { tripSelectItem: charged }],
])('whoever %s when the usual type comes late', (_, chosen, expected) => {
  const draft = useDraft(newApplyForm())
  // Written straight to the form, as a person's input would be, and before the type arrives.
  // presetTravelType must then clear a day that can't stand for a time, but leave a chosen type
  // alone.
  Object.assign(draft.form, chosen)
  presetTravelType(draft, byTime)
  expect(draft.form).toMatchObject(expected)
})

const chargedTo = (costCenterCode: string) => ({ costCenterName: '成本中心', costCenterCode })

test.each<[string, Partial<ApplyForm>, object]>([
  ['a default, or what was stored, gives way', {}, chargedTo('of-2')],
  [
    'what was chosen on this page stays',
    { currFormData: { selectedCostBelong: { ...chargedTo('1'), isChosen: true } } },
    chargedTo('1'),
  ],
  ['what the accounts work with stays', { orderReimburseStatus: true }, chargedTo('1')],
])('once another department pays: %s', async (_, special, expected) => {
  // The answer carries the payer it was asked for, so 'of-2' proves that the lookup used the new
  // department.
  server.getFinanceCostCenterSettingList.mockImplementation(async ({ expenseDepartId }) => ({
    data: { rows: [chargedTo(`of-${expenseDepartId}`)] },
  }))
  // It has to be reactive, or the watcher in followPayer would never notice the new list.
  const form: ApplyForm = reactive({
    ...newApplyForm(),
    tripSelectItem: { id: '1', paramValue: '工程建设', isShowCostCenter: '1' },
    costShareList: [{ costCenterId: 1, percentage: 100 }],
    currFormData: { selectedCostBelong: chargedTo('1') },
    ...special,
  })
  // This comes before the list is changed, because followPayer remembers the payer it finds when
  // called and acts only on a different one.
  followPayer({ form, derive: (values) => void Object.assign(form, values) })
  form.costShareList = [{ costCenterId: 2, percentage: 100 }]
  // followPayer hands back no promise to await. A timer lets the watcher, the clearing of the old
  // account and the mocked lookup finish first.
  await new Promise((resolve) => setTimeout(resolve))
  expect(form.currFormData.selectedCostBelong).toMatchObject(expected)
})

// `typed` is what the person enters while the lookup is under way. An expense item leaves the
// basis of the lookup unchanged, so account 2 still arrives; choosing account 3 changes it, and
// the answer is dropped.
test.each<[string, rows: object[], Partial<ApplyForm>, typed: object, code: string]>([
  ['by now', [chargedTo('2')], {}, { expenseSelectItem: { costItemID: '7' } }, '2'],
  ['no longer', [], {}, {}, '1'],
  ['and work with it', [chargedTo('2')], { orderReimburseStatus: true }, {}, '1'],
  [
    'unless another one is chosen meanwhile',
    [chargedTo('2')],
    {},
    { selectedCostBelong: chargedTo('3') },
    '3',
  ],
])(
  'a dispatch that is changed is charged as the accounts have it %s',
  async (_, rows, special, typed, costCenterCode) => {
    // This also replaces the implementation that the previous tests left on the shared mock.
    server.getFinanceCostCenterSettingList.mockResolvedValue({ data: { rows } })
    const draft = useDraft<ApplyForm>({
      ...newApplyForm(),
      tripSelectItem: { id: '1', paramValue: '现场派工', isShowCostCenter: '1' },
      costShareList: [{ costCenterId: 1, percentage: 100 }],
      currFormData: { selectedCostBelong: chargedTo('1') },
      ...special,
    })
    // Not awaited yet: the call notes payer and account before its first await, and the next line
    // must come after that. Entered earlier, account 3 would be part of the basis and be
    // overwritten by 2.
    const charging = chargeAsToday(draft)
    Object.assign(draft.form.currFormData, typed)
    await charging
    expect(draft.form.currFormData).toMatchObject({ ...typed, selectedCostBelong: { costCenterCode } })
  },
)

const { presetsBusinessKind } = sysConfigTravel
// The setting belongs to a shared object, so the value read at load is put back after each test.
afterEach(() => void (sysConfigTravel.presetsBusinessKind = presetsBusinessKind))

test.each<[what: string, type: TravelType, isFlight: boolean, expected: unknown]>([
  ['on an application', budgeted, false, '21'],
  ['on a flight whose type shows it', { ...budgeted, isShowBusiSort: 1 }, true, '21'],
  ['but on no other flight', budgeted, true, undefined],
])('a travel type brings the kind of business along %s', async (_, type, isFlight, expected) => {
  sysConfigTravel.presetsBusinessKind = true
  const form = { ...newApplyForm(), tripSelectItem: type, takesOnlyAskedBusinessKind: isFlight }
  await fetchDefaults(form)
  // fetchDefaults swallows failed lookups, so a failure would show only as a missing number here.
  // The flight without isShowBusiSort gets undefined because nothing is looked up for it.
  expect(form.currFormData.selectedBusinessSubcate?.busiSortNum).toBe(expected)
})
