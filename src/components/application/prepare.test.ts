/*
 * Fills draft forms from a stored application, from a copy and from one left unfinished, and
 * checks what ends up in the form. Calls to the API are answered by a mock, first from `answers`,
 * then from `given`. Both are shared by the whole module, so what a test puts into `answers` stays
 * there for those that follow.
 */
import { expect, test, vi } from 'vitest'
import { useDraft } from '@/components/form/draft'
import { getNowFormatDate } from '@/utils/DateUtil'
import { newFormOf } from './apply-form'
import { applyKind } from './apply-kind'
import { openCopy, openStored, openUnfinished } from './prepare'
import { travelItemRows } from './travel-items'

const type = { id: 3, paramValue: '会议', nameControl: '1', tabType: 'input' }
const draft = {
  id: 9,
  state: 5,
  travelTypeId: 3,
  travelType: '会议',
  costItemID: '会务费',
  costItemName: '会务费',
  costBelongCode: 'CC01',
  costBelongName: '成本中心01',
}
const given: Record<string, unknown> = {
  getTravelApply: draft,
  getTravelTypeByApply: { data: { rows: [type] } },
  getUserByIdUser: { userId: 1 },
}
/** Of services that are out of order. */
const answers: Record<string, object> = {}
// Whatever name is called there is a function: a name in neither table answers with code 0 and an
// empty list.
vi.mock('@/api', () => ({
  default: new Proxy(
    {},
    { get: (_, name: string) => async () => answers[name] ?? { code: 0, data: given[name] ?? [] } },
  ),
}))

const typed = { expenseSelectItem: { costItemID: '会务费', costItemName: '会务费' } }
// With travelItemRows there is a row for the account that this type doesn't show, so blankUnseen
// drops it. Without rows nothing counts as unseen, and CC01 stays.
test.each([
  ['for which its type no longer asks', [travelItemRows], typed],
  ['that nobody chooses', [], { ...typed, selectedCostBelong: { costCenterCode: 'CC01' } }],
])('a draft with an account %s', async (_, rows, items) => {
  const kind = applyKind<object>({ applyType: 0, rows })
  const opened = useDraft(newFormOf(kind))
  await openStored(9, opened, kind)
  const { currFormData } = opened.form
  expect(currFormData).toMatchObject(items)
  // toMatchObject lets further keys pass, so that the account is gone has to be checked by itself.
  expect('selectedCostBelong' in currFormData).toBe('selectedCostBelong' in items)
})

const kind = applyKind<object>({ applyType: 0, rows: [] })

test('a new form that was closed before its writer’s record was there names its writer when it opens again', async () => {
  const opened = useDraft(newFormOf(kind))
  // What was kept names no travellers, so openCopy falls back on the applicant's own record, here
  // userId 1.
  await openUnfinished({ reason: '客户拜访' }, kind, opened)
  expect(opened.form.travelApplyUsers).toEqual([{ userId: 1 }])
})

const earlier = { flgid: '7', caption: '会议费', budgetPeriod: '2025-03-01' }
// openCopy lays noLine() over the budget unless isUnfinished is set, as openUnfinished does. The
// period of a copy therefore starts from today.
test.each([
  ['a copy drops', openCopy, { flgid: '', caption: '', budgetPeriod: getNowFormatDate() }],
  ['what was being written keeps', openUnfinished, earlier],
])('%s the earlier budget line and period', async (_, open, budgetForm) => {
  const opened = useDraft(newFormOf(kind))
  await open(earlier, kind, opened)
  expect(opened.form).toMatchObject({ budgetForm })
})

test('a copy opens though nobody knows whether its cost centres are closed, or the ranks of its travellers', async () => {
  // withoutClosed removes a share only on a truthy answer, so a failed question leaves cost centre
  // 7 in.
  answers.isCostCenterStop = answers.getRankById = { code: 500, message: '服务繁忙' }
  const copy = {
    travelApplyUsers: [{ userId: 2, rankId: 3 }],
    travelApplyDetail: [{ costCenterId: 7, userId: '2', percent: 100 }],
  }
  const opened = useDraft(newFormOf(kind))
  await openCopy(copy, kind, opened)
  expect(opened.form).toMatchObject({
    travelApplyUsers: [{ userId: 2 }],
    costShareList: [{ costCenterId: 7 }],
  })
})
