/*
 * Runs travel applications through submission, approval, rejection and withdrawal against a
 * sandbox backend, in the platform's own flow and in the workflow engine. Each test plays several
 * people in turn: `logIn` switches the account, and the helpers then act for whoever is logged in.
 * `submit` hands a bill in, `openTask` picks it up from the to-do list as its approver would, and
 * `choose` answers the page of candidates that opens in between. What one person did reaches the
 * next through the backend, while the page stack is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import httpService from '@/api'
import { globalData } from '@/global-data'
import { pageNav, stack, topPage } from '@/platform/navigation'
import { answerPick } from '@/platform/pick'
import type { Address } from '@/platform/routes'
import { loginContext } from '@/session'
import { dayFromNow } from '../../../sandbox/state/clock'
import { changed, handedIn } from '../../../sandbox/test-applications'
import { useSandbox } from '../../../tests/app-at-sandbox'
import type { BaseBill } from './base-bill'
import { chooseApprovers, type Step } from './choose-approvers'
import { flowHelper } from './flowHelper'
import type { QarnBaseBill } from './qarn-bill'
import type { ApprovalPayload } from './records'

vi.mock('@/platform/history', () => ({ push() {}, replace() {}, restart() {}, back() {}, depth: () => 0 }))
// The pages are empty modules under their real paths, so routes can be opened and compared without
// loading a component. A page that a test or the flow opens has to be in `names`.
vi.mock('virtual:pages', () => {
  const names = ['list', 'detail', 'form', 'select-approver-travel', 'select-approver-travel-qarn']
  const pages = names.map((name) => [`src/pages/package-approval/${name}/${name}`, async () => ({})])
  return { packages: { 'package-approval': async () => Object.fromEntries(pages) } }
})

const { logIn, add } = useSandbox()
const open = (name: string) =>
  pageNav.navigateTo({ url: `/src/pages/package-approval/${name}/${name}` as Address })
/**
 * The last part of the path names the page: `.../list/list` gives `list`. With an empty stack the
 * result is undefined.
 */
const route = () => topPage()?.route.split('/').at(-1)
const bill = () => flowHelper.billInit({ billTypeId: '10001', flowSource: 'travel' }) as BaseBill
const engineBill = () => flowHelper.billInit({ billTypeId: '10001', flowSource: 'qarn' }) as QarnBaseBill

// Emptied in place, because the navigation module holds the same array.
beforeEach(() => void (stack.length = 0))

/** On the page of candidates, takes one for every step; answers what the steps are called. */
async function choose(name: string): Promise<string[]> {
  // The page opens while the caller's promise is still pending. Both flows' pages share this
  // prefix, so one wait serves both.
  await vi.waitUntil(() => route()?.startsWith('select-approver'), 10_000)
  const steps = pageNav.getParams<Step[]>('steps')!
  // The picks go back in the order of the steps. A step that lacks a candidate of this name makes
  // the test fail here.
  await answerPick(steps.map(({ candidates }) => candidates.find((one) => one.name === name)!.choice))
  return steps.map(({ title }) => title)
}

const trip = {
  travelTypeId: '3002',
  reason: '客户现场验收',
  startDate: dayFromNow(12),
  endDate: dayFromNow(14),
  startCity: '北京',
  endCity: '西安',
}

/** A draft of 李岚, as it is handed in. */
async function draft(days: object = {}) {
  // State 5 is a draft. `days` is spread after `trip`, so it can move the dates.
  const { applications } = await add({ applications: [{ ...trip, ...days, state: 5 }] })
  return handedIn(applications[0]!)
}

async function submit(approver: string): Promise<string> {
  const record = await draft()
  await open('form')
  const own = bill()
  const body = {
    ...record,
    billCostCenters: record.travelApplyDetail,
    passengerList: record.travelApplyUsers,
  }
  expect(await own.beforeSumit(body)).toEqual({ isNext: true, confirmStatus: '' })
  // Not awaited yet: the promise settles once `choose` has answered the page, so awaiting it here
  // would hang.
  const approvers = chooseApprovers(body, '10001')
  await choose(approver)
  const { data } = await httpService.submitTravelBill({ ...record, ...(await approvers) })
  return String(data!.id)
}

const waiting = async () => {
  const { userId, loginOrgId: cid } = loginContext()
  return (await httpService.getWaitApproverList({ cid, aprvUser: userId })).data!
}
const application = async (id: string) => (await httpService.getTravelApplyById({ id })).data!

/** Opens the first bill of the to-do list, as its detail page does. */
async function openTask(): Promise<{ payload: ApprovalPayload; own: BaseBill }> {
  const task = (await waiting())[0]!
  const { userId, loginOrgId: cid, userCnName: aprvUserName } = loginContext()
  // In this flow's to-do rows `cid` holds the application's id, not a company.
  const { data } = await httpService.getTravelApplyById({ id: task.cid! })
  const { type: aprvType, costCenterId } = task
  const transParams = { aprv: true, uid: userId, aprvUserName, aprvType, costCenterId }
  // The list lies beneath the detail page, so that a finished approval has somewhere to return to.
  await open('list')
  await open('detail')
  const own = bill()
  expect(own.isApprover(transParams, loginContext(), data!)).toBe(true)
  // The company's `cid` comes after the spread, so it replaces whatever the record carries under
  // that key.
  const billData = { ...data!, cid, passengerList: [{ userId }], billCostCenters: data!.travelApplyDetail }
  const payload = { billData, transParams }
  return { payload, own }
}

const confirmed = async () => true

test('an application goes from one person to the next until it is in effect', async () => {
  await logIn('lilan')
  const id = await submit('周青')
  await logIn('wangjianye')
  // The second approver sees nothing until the first has agreed.
  expect(await waiting()).toEqual([])

  await logIn('zhouqing')
  const first = await openTask()
  // Left pending, since agreeing stops at the page where the next approver is chosen.
  const agreed = first.own.agree(first.payload, '同意', confirmed)
  expect(await choose('王建业')).toEqual([expect.stringContaining('财务负责人')])
  expect(await agreed).toBe('done')
  // The first approver's list is empty again, but the application stays at 2, in review, until the
  // last consent makes it 1.
  expect([await waiting(), (await application(id)).state]).toEqual([[], 2])

  await logIn('wangjianye')
  const last = await openTask()
  await last.own.agree(last.payload, '同意', confirmed)
  expect([route(), (await application(id)).state]).toEqual(['list', 1])
  const log = await httpService.getApproverLogList({ billId: id })
  // The newest entry comes first; the submission, with state 5, is at the bottom.
  expect(log.data!.map(({ aprvUserName, state }) => [aprvUserName, state])).toEqual([
    ['王建业', 1],
    ['周青', 1],
    ['李岚', 5],
  ])
  const query = { cid: '1001', aprvUser: '2002', pageNum: 0, pageSize: 10 }
  const decided = (await httpService.getApplyApprovalHistory(query)).data!.rows!
  expect(decided.filter(({ billId }) => billId === id)).toHaveLength(1)

  // Whoever has decided can't do it again.
  await open('detail')
  // The payload of the finished step is used again. The refusal arrives as an outcome with a
  // complaint, not as a thrown error.
  expect(await bill().agree(last.payload, '同意', confirmed)).toEqual({ complaint: expect.any(String) })
})

test('a rejected change leaves the application as it was', async () => {
  await logIn('lilan')
  const { id } = (await add({ applications: [{}] })).applications[0]!
  const before = await application(id)
  const change = changed(before as never, { endCity: '广州', auditUserList: [] })
  await httpService.updateTravelApply(change as typeof before)
  // The new city shows on the record while the change is still in review, so the rejection has to
  // restore both city and state.
  expect(await application(id)).toMatchObject({ state: 2, endCity: '广州' })

  await logIn('wangjianye')
  const { own, payload } = await openTask()
  expect(await own.reject(payload, '不同意')).toBe('done')
  expect(await application(id)).toEqual(before)
})

test('the workflow engine sends a bill back, then agrees; its maker withdraws it', async () => {
  // Set before anything is submitted, because this value decides in which flow a new bill starts.
  vi.spyOn(globalData, 'startFlowSource', 'get').mockReturnValue('qarn')
  await logIn('lilan')
  await open('form')
  const start = chooseApprovers({}, '10001', { orgId0: '100151', orgId1: '100101' })
  await choose('周青')
  // Hides the `bill` helper for the rest of this test; the engine's steps go through `engineBill`.
  const bill = {
    ...(await draft({ startDate: dayFromNow(19), endDate: dayFromNow(20) })),
    ...(await start)!,
  }
  const id = String((await httpService.submitTravelBill(bill)).data!.id)

  const decide = async (call: 'qarnRollback' | 'qarnComplete') => {
    const [task] = (await httpService.queryAllTodoTasks({ cid: '1001', aprvUser: '2003' })).data!
    const { taskId, processInstId } = task!.qarnTask!
    const step = { taskId, processInstId, opinion: '同意' }
    // The step brings its own `taskId`, so the payload needs no `transParams`. These methods
    // return the raw answer, hence the check for code 200 instead of an outcome.
    return (await engineBill()[call]({ billData: {} }, step)).code
  }
  await logIn('zhouqing')
  expect([await decide('qarnRollback'), (await application(id)).state]).toEqual([200, 3])

  await logIn('lilan')
  const [returned] = (await httpService.queryAllTodoTasks({ cid: '1001', aprvUser: '2001' })).data!
  expect(returned).toMatchObject({ businessKey: id, qarnTask: { firstActivity: expect.any(String) } })
  // The same id hands in the returned application again instead of creating a second one.
  await httpService.submitTravelBill({ ...bill, id })
  expect(await flowHelper.getQArnInfo(id)).toMatchObject({ flowSource: 'qarn' })

  // `choose` took the same person for every step, so this account has to complete two tasks in a
  // row.
  for (const account of ['zhouqing', 'zhouqing']) {
    await logIn(account)
    expect(await decide('qarnComplete')).toBe(200)
  }
  expect((await application(id)).state).toBe(1)
  const traces = await httpService.queryAllTracesOfInstance({ businessKey: id })
  // Each submission opens a cycle: the first holds the submission and the rollback, the second the
  // submission and two consents.
  expect(traces.data!.map((cycle) => Object.values(cycle)[0]!.length)).toEqual([2, 3])

  await logIn('lilan')
  const { processInstId } = await flowHelper.getQArnInfo(id)
  // The maker passes the bill itself, which `terminate` wraps into a payload. This works even on
  // an application already in effect, and takes it from 1 to 0.
  expect((await engineBill().terminate({ id }, { businessKey: id, processInstId })).code).toBe(200)
  expect((await application(id)).state).toBe(0)
})
