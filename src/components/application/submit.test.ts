/*
 * These tests check what a submission does when its answer is lost, refused or held up. The
 * arrival tests run the real sendOnce and arrivalOf against a mocked `server`, whose data changes
 * while the sending is under way, and ask whether the application counts as sent. The later ones
 * drive submitApply with a hand-made page to see what becomes of the budget, and submitChange to
 * see that nothing goes out while ranks can't be read.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { TravelApply } from '@/api/records/application'
import { Refused } from '@/api/refusal'
import { applyState } from '@/utils/common'
import { flowHelper } from '@/utils/flow/flowHelper'
import { sendOnce } from '@/utils/sending-once'
import { newApplyForm, sentAs } from './apply-form'
import { submitChange } from './change'
import { arrivalOf, submitApply, underWay } from './submit'

/**
 * Vitest moves vi.mock above the imports, so what its factory uses has to be hoisted as well.
 */
const server = vi.hoisted(() => ({
  getRankById: vi.fn(),
  getTravelApply: vi.fn(),
  getTravelApplyListWithParam: vi.fn(),
  queryAllTodoTasks: vi.fn(),
}))
// `server` is spread last, so that its four mocks replace the calls of the same name.
vi.mock('@/api', async () => ({ default: { ...(await import('@/api/all-calls')).allCalls, ...server } }))
vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  loginContext: () => ({ userId: 7, loginOrgId: 1 }),
}))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * The copy is made when the call is answered: it shows the data as it stands then, and nobody who
 * changes an answer changes the fixture.
 */
const answers = (data: unknown) => async () => ({ code: 0, data: structuredClone(data), message: '' })
const travelApplyUsers = [{ userId: 7 }, { userId: 8 }]
const trip = { reason: '巡检', startDate: '2026-12-30', endCity: '上海', travelApplyUsers }

/** Whether it counts as sent once its answer is lost; `work` is what the platform has made of it. */
async function isSent(
  record: object,
  work: () => unknown,
  isReturned?: boolean,
  states = underWay,
): Promise<boolean> {
  const sending = sendOnce(
    async () => {
      work()
      // The work is done by now, but the sender gets neither a result nor a reason: only what the
      // platform shows can tell.
      throw undefined
    },
    arrivalOf(record as never, states, isReturned),
  )
  // Both outcomes are handled before the timers run, so a rejection meanwhile doesn't go
  // unhandled.
  const sent = sending.then(
    () => true,
    () => false,
  )
  await vi.runAllTimersAsync()
  return sent
}

test.each<[what: string, made: Partial<TravelApply> | undefined, isKnown: boolean]>([
  ['whose row doesn’t say who travels', {}, true],
  ['for somebody else', { travelApplyUsers: [{ userId: 9 }] }, false],
  ['that was rejected at once', { state: 3 }, false],
  ['that never arrived', undefined, false],
])('a new application %s', async (_, made, isKnown) => {
  // Sixty older applications with the same facts: likeness alone can't prove that this one has
  // arrived, it has to be new as well.
  const rows: TravelApply[] = Array.from({ length: 60 }, (_row, at) => ({
    ...trip,
    id: at + 1,
    userId: 7,
    state: 1,
  }))
  // `pageNum` is an offset here: with 20 and a page size of 20 come ids 21 to 40. The pushed row,
  // at index 60, is found only by reading on.
  server.getTravelApplyListWithParam.mockImplementation(async ({ pageNum, pageSize }) =>
    answers({ total: rows.length, rows: rows.slice(pageNum, pageNum + pageSize) })(),
  )
  server.getTravelApply.mockImplementation(answers({ ...trip, id: 99, state: 2, ...made }))
  // The platform sorts as it likes.
  const work = () => made && rows.push({ id: 99, userId: 7, state: 2, reason: '巡检', ...made })
  expect(await isSent(trip, work)).toBe(isKnown)
})

test.each([
  ['still waits for its maker', [5, 6], false],
  ['has gone on', [6], true],
])('one that came back, and is sent unchanged, %s', async (_, left, isKnown) => {
  const stored = { ...trip, id: 5, state: 2 }
  let waiting = [5, 6]
  server.getTravelApply.mockImplementation(answers(stored))
  // `waiting` is read at each call, so the list changes once the work has replaced it. The record
  // itself stays equal throughout: only the absence of 5 shows that it has gone on.
  server.queryAllTodoTasks.mockImplementation(async () =>
    answers(waiting.map((businessKey) => ({ businessKey, qarnTask: { firstActivity: 1 } })))(),
  )
  expect(await isSent(stored, () => (waiting = left), true)).toBe(isKnown)
})

test.each([
  ['was kept', { remark: '带两台样机' }, true],
  ['never arrived', {}, false],
])('a draft with nothing but another remark %s', async (_, written, isKnown) => {
  const stored = { ...trip, id: 5, state: 5, remark: '' }
  server.getTravelApply.mockImplementation(async () => answers(stored)())
  // A copy with the new remark, taken before the work changes `stored` in place. If nothing is
  // written, the remarks still differ.
  const record = { ...stored, remark: '带两台样机' }
  expect(await isSent(record, () => Object.assign(stored, written), undefined, [applyState.draft])).toBe(
    isKnown,
  )
})

test.each([
  ['arrives keeps', async () => ({}), 'settle'],
  ['is refused gives back', () => Promise.reject(new Refused('服务繁忙')), 'giveBack'],
])('an application without approvers that %s the budget it has occupied', async (_, answer, end) => {
  const form = newApplyForm()
  form.settings.isAuditsetTypeControl = true
  // With this answer prepareApproval occupies the budget and turns the record into a draft,
  // without choosing approvers.
  const beforeSumit = async () => ({ isNext: false, confirmStatus: 'confirm' })
  vi.spyOn(flowHelper, 'billInit').mockReturnValueOnce({ beforeSumit } as never)
  const ends: string[] = []
  const [settle, giveBack] = ['settle', 'giveBack'].map((name) => async () => ends.push(name))
  const yes = async () => true
  const budget = { checkBudget: yes, occupy: yes, settle, giveBack }
  // It prepares as a real sending would, but `answer` takes the place of the write.
  const send = async (_typed: object, prepare: () => Promise<unknown>) => (await prepare()) && answer()
  const page = { confirm: yes, budget, send }
  await submitApply(form, { rows: [], steps: [] } as never, sentAs.submission, page as never)
  // Exactly one of the two may run, and once.
  expect(ends).toEqual([end])
})

test('a change waits for the ranks of those who join: its approvers are found by them', async () => {
  const form = { ...newApplyForm(), stored: { id: 5 }, travelApplyUsers: [{ userId: 8, rankId: 3 }] }
  const send = vi.fn()
  const submit = () => submitChange(form, { rows: [] } as never, { send } as never)
  // The first attempt has to fail before anything is sent; the second, with the rank known, sends
  // its name along.
  server.getRankById.mockResolvedValue({ code: 500, message: '服务繁忙' })
  await expect(submit()).rejects.toMatchObject({ reason: '服务繁忙' })
  expect(send).not.toHaveBeenCalled()
  server.getRankById.mockImplementation(answers({ name: '经理' }))
  await submit()
  expect(send.mock.calls[0]![0]).toMatchObject({ travelApplyUsers: [{ userId: 8, rankName: '经理' }] })
})
