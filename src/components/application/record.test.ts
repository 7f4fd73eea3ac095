/*
 * Checks the way between a stored application and its form: toForm reads the record, toRecord
 * writes it as a submission or a draft, and toChange writes a change to it. Most tests read
 * `stored` through formOf, replace some fields of the form and write it out again. toMatchObject
 * compares just the fields that are named, so others may differ unnoticed.
 */
import { expect, test } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { sentAs, newApplyForm, type ApplyForm } from './apply-form'
import { toChange } from './change'
import { applyKind } from './apply-kind'
import { toForm, toRecord } from './record'
import { travelItemRows } from './travel-items'

const stored: TravelApply = {
  id: '9',
  travelApplyNum: 'CL9',
  billType: 1,
  state: 1,
  reason: '上线支持',
  startDate: '2024-05-01 08:30:00',
  endDate: '2024-05-03 18:00:00',
  travelTypeSpot: '1',
  travelTypeId: '3003',
  travelType: '客户拜访',
  startCity: '苏州',
  startVillage: '昆山',
  endCity: '北京',
  transportation: '火车,飞机',
  openBookFlight: 0,
  isCostShare: true,
  taskName: '验收',
  taskNumber: 'T1',
  famProjectName: '新系统',
  famProjectNumber: 'F1',
  travelApplyUsers: [{ userId: 1, userCnName: '李岚', idNumber: '1', mobilePhone: '13800002001' }],
  travelApplyDetail: [
    { costCenterId: 1, costCenterName: '研发中心', percent: 60, userId: '1' },
    { costCenterId: 2, costCenterName: '市场部', percent: 40 },
  ],
}
/**
 * Numbers and strings are mixed on purpose: compared as text, 10 would come before '2' and 徐州
 * would stand second instead of last.
 */
const route = [
  { name: '徐州', serialNumber: 10 },
  { name: '无锡', serialNumber: '1' },
  { name: '南京', serialNumber: '2' },
]
const domesticTrip = applyKind<object>({ applyType: 0, rows: [travelItemRows] })
const user = { userId: 1, userCnName: '李岚', cid: '1001' }
/**
 * Later spreads win, so what toForm returns replaces the defaults of an empty form.
 */
const formOf = (record: TravelApply): ApplyForm => ({ ...newApplyForm(), userInfo: user, ...toForm(record) })

test('a stored application comes back as it was sent', () => {
  const form = formOf({ ...stored, travelApplyRouteCities: route })
  expect(form).toMatchObject({
    startDate: '2024-05-01 08:30',
    selectedResources: '火车、飞机',
    orderFlight: '否，其他方式',
    currFormData: { selectTask: { taskName: '验收', taskCode: 'T1' } },
    costShareList: [{ percentage: 60 }, { percentage: 40 }],
  })
  // Only their numbers tell the order of the cities on the way.
  expect(form.selectedRouteCity.map(({ name }) => name)).toEqual(['无锡', '南京', '徐州'])
  const { createDate: _, ...record } = toRecord(form, domesticTrip, sentAs.submission)
  // The stored state isn't expected to come back, so it is taken out before comparing.
  const { state: _state, ...sent } = stored
  // The second share was stored without a userId and goes out with an empty one.
  expect(record).toMatchObject({
    ...sent,
    travelApplyDetail: [sent.travelApplyDetail![0], { ...sent.travelApplyDetail![1], userId: '' }],
  })
})

test.each([
  ['shared, they have one share', true, ['1,2']],
  ['their own, each can be paid for by another department', false, ['1', '2']],
])('of two travellers whose costs are %s', (_, isCostShare, ids) => {
  // `stored` lists traveller 1 alone, so the '2' expected below can only come from splitting the
  // share's userId at its comma.
  const travelApplyDetail = [{ costCenterId: 1, costCenterName: '研发中心', percent: 100, userId: '1,2' }]
  const { costShareList } = formOf({ ...stored, isCostShare, travelApplyDetail })
  expect(costShareList.map(({ userId }) => userId)).toEqual(ids)
})

test.each(['2026-05-01', '2026-05-01 00:00:00'])(
  'the day on which a budget is occupied has no time: %s',
  (day) => {
    expect(formOf({ ...stored, budgetPeriod: day }).budgetForm.budgetPeriod).toBe('2026-05-01')
  },
)

// `stored` has type 3003. Only the id decides: the second case keeps its budget although the
// type's name differs as well. Its contractId of 0 must survive as 0 and not turn into an empty
// string.
test.each([
  [
    'another type of trip ends the budget',
    '3002',
    { flgid: '', fszNum: '', contractId: '', budgetTypeId: '0' },
  ],
  [
    'the same type keeps what it needn’t ask for',
    '3003',
    { flgid: '7', fszNum: 400, contractId: 0, budgetTypeId: 1 },
  ],
])('%s', (_, id, expected) => {
  const form = formOf({ ...stored, flgid: '7', fail: '1', fszNum: 400, contractId: 0, budgetTypeId: 1 })
  const changed = { ...form, changeReason: '改期', tripSelectItem: { id, paramValue: '会议' } }
  expect(toChange(changed, domesticTrip, false)).toMatchObject(expected)
})

test('a task is known by either name of its number', () => {
  // Leaves the number under taskCode alone, so that toForm has to find T1 there.
  const { taskNumber: taskCode, ...others } = stored
  const form = formOf({ ...others, taskCode })
  expect(form.currFormData.selectTask).toEqual({ taskName: '验收', taskCode: 'T1' })
  form.currFormData.selectTask = { taskName: '施工', taskCode: 'T2' }
  // Both names carry the new number; otherwise T1 could live on under one of them.
  expect(toChange(form, domesticTrip, false)).toMatchObject({ taskNumber: 'T2', taskCode: 'T2' })
})

const employee = (userId: number) => ({ userId, personType: 0 })
// Travellers with personType 0 are what counts: one of them gives 整单报销, even beside somebody of
// personType 1, while two leave the field empty.
test.each([
  ['one traveller is reimbursed as a whole', [employee(1)], '整单报销'],
  ['so are all where one has no account', [employee(1), { userId: 2, personType: 1 }], '整单报销'],
  ['colleagues say how they are', [employee(1), employee(2)], ''],
])('%s, whatever was filled in before', (_, travelApplyUsers, expenditureType) => {
  const tripSelectItem = { id: '3008', paramValue: '工程建设', isShowReimburseMode: 1 }
  const form = { ...formOf(stored), tripSelectItem, travelApplyUsers }
  expect(toRecord(form, domesticTrip, sentAs.submission)).toMatchObject({ expenditureType })
})

test('a reason goes out on one line, in Chinese quotation marks', () => {
  const form = { ...formOf(stored), reason: '去"北京"\n开会' }
  // The straight quotes become an opening and a closing one, and the line break a space. A draft
  // goes out with billType 5, where the submission above had 1.
  expect(toRecord(form, domesticTrip, sentAs.draft)).toMatchObject({ reason: '去“北京” 开会', billType: 5 })
})

test('a change keeps what the accounts already work with', () => {
  // Empty currFormData takes the task out of the form, which shows below whether the change clears
  // it or keeps it.
  const form = { ...formOf(stored), changeReason: '改期', currFormData: {}, endCity: '天津' }
  const changed = { state: 2, billId: '9', changeReason: '改期', endCity: '天津' }
  const open = toChange(form, domesticTrip, false)
  // The flag is turned round on its way out: unset in the form it is sent as 1, and true as 0.
  expect(open).toMatchObject({ ...changed, orderReimburseStatus: 1, isChangeAccountFile: false })
  // Left out, it would stay.
  expect(open.taskName).toBe('')
  expect(open.travelApplyDetail).toMatchObject(stored.travelApplyDetail!)
  // With the flag set, the task that the form has lost is sent as it was stored, 验收 and not ''.
  expect(toChange({ ...form, orderReimburseStatus: true }, domesticTrip, false)).toMatchObject({
    ...changed,
    orderReimburseStatus: 0,
    taskName: '验收',
  })
  // The same form, its flag still unset, gives 0 for this kind: here the kind decides.
  const withoutAccounts = applyKind({ applyType: 4, rows: [] })
  expect(toChange(form, withoutAccounts, false)).toMatchObject({ orderReimburseStatus: 0 })
})
