/*
 * Runs the approval flows from a button press to the closed page, with bills, navigation, picker
 * and events at work and only the calls to the platform replaced. Answers are set with `answers`,
 * each call lands in `sent` and each refresh event in `refreshed`. A test that needs a choice
 * starts the action without awaiting it, waits until the picker is on top, answers or goes back,
 * and only then awaits the result. The clock is fake, so delayed toasts appear only when a test
 * advances it.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import httpService from '@/api'
import { Refused } from '@/api/refusal'
import { globalData } from '@/global-data'
import { dialogState } from '@/platform/dialogs'
import { off, on } from '@/platform/events'
import { pageNav, stack, topPage } from '@/platform/navigation'
import { answerPick } from '@/platform/pick'
import type { Address } from '@/platform/routes'
import { storeLoginContext } from '@/session'
import { ApplyBill } from './apply-bill'
import { BaseBill } from './base-bill'
import { chooseApprovers, type Step } from './choose-approvers'
import { flowHelper } from './flowHelper'
import { getOverPassengerListCostCenter } from './next-post'
import type { QarnBaseBill } from './qarn-bill'
import type { ApprovalAction, ApprovalPayload, NextApprover, BillRecord } from './records'

// The tables of the calls arrive late in the app; here they are there at once, to be replaced.
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))

// Navigation then works on the in-memory `stack` alone, which the tests read and empty.
vi.mock('@/platform/history', () => ({ push() {}, replace() {}, restart() {}, back() {}, depth: () => 0 }))
// The factory is hoisted above the imports, so it builds its names inside instead of using
// constants of the file.
vi.mock('virtual:pages', () => {
  const names = [
    'list',
    'detail',
    'select-approver-travel',
    'select-approver-travel-mult',
    'select-approver-travel-qarn',
  ]
  // The name occurs twice in a path, as folder and as file: `list` gives
  // src/pages/package-approval/list/list, which LIST below must match.
  const pages = names.map((name) => [`src/pages/package-approval/${name}/${name}`, async () => ({})])
  const home = { 'src/pages/package-main/index/index-travel': async () => ({}) }
  return {
    packages: { 'package-approval': async () => Object.fromEntries(pages), 'package-main': async () => home },
  }
})

// ---- a platform that answers as told ----

let sent: [call: string, body: unknown][]
/**
 * Filled in the order in which the events arrive, so a comparison with `refreshes` also proves
 * that each came exactly once.
 */
let refreshed: string[]
/**
 * Replaces calls by name; a later answer for the same call replaces the earlier one, which is how
 * a test overrides the defaults of beforeEach. The body is recorded before an Error is thrown, so
 * lost answers count as sent too. Only the first argument is kept, and only code 500 carries a
 * message.
 */
const answers = (told: Record<string, unknown>, code = 0): void => {
  for (const [call, data] of Object.entries(told)) {
    vi.spyOn(httpService, call as 'aprvBill').mockImplementation(async (body) => {
      sent.push([call, body])
      if (data instanceof Error) throw data
      return { code, data, message: code === 500 ? '预算已关闭' : '' }
    })
  }
}
/**
 * The bodies of one call, oldest first; an empty list means that it was never sent.
 */
const sentBy = (call: string) => sent.filter(([name]) => name === call).map(([, body]) => body)

/**
 * User 2003 is neither the logged-in 2002 nor one of the travellers or applicants of payloadOf, so
 * the rule about own bills never bars this candidate.
 */
const posts = [{ postId: 7, userList: [{ userId: 2003, userCnName: '周青' }] }]
const decisions = ['aprvBill', 'applyAprvBill', 'approveTourismBill', 'changeRejectBill']
/**
 * Grouped by the order of `decisions`, not by time. Cost confirmations and the engine's calls
 * aren't among them and have to be looked up with sentBy.
 */
const decided = () => decisions.flatMap(sentBy) as ApprovalAction[]
/**
 * What the page for several travellers answers: each traveller with a list of approvers of his or
 * her own.
 */
const chosen = [{ userId: 2001, auditUserList: [{ userId: 2003, postId: 7 }] }]

/**
 * In the order in which tellBillIsDone emits them; the tests compare the whole array, so a new
 * event there has to be added here.
 */
const refreshes = ['aprveRefreshData', 'refreshApplyOrderList', 'refreshHomeTravelApprovalCount'] as const

const LIST = '/src/pages/package-approval/list/list' as Address
const DETAIL = '/src/pages/package-approval/detail/detail' as Address
/**
 * The last part of the path of the page on top, undefined when the stack is empty.
 */
const route = () => topPage()?.route.split('/').at(-1)

// The detail page has to be open before a bill is built, because the bill remembers the page at
// work then. The list beneath it is where a counted decision returns to.
beforeEach(async () => {
  vi.useFakeTimers()
  sent = []
  refreshed = []
  storeLoginContext({ LoginContext: { userId: '2002', loginOrgId: '1001', rtqLoginOrgId: 'R1' } })
  answers(Object.fromEntries(decisions.map((call) => [call, null])))
  answers({ costConfirmAprvBill: null }, 200)
  // By default the approver is the last one, so a decision goes out without asking who comes next;
  // 'the next approver' turns that round.
  answers({ getManagementParamValue: { paramValue: 'true' }, checkIsLastNode: true, getNextPost: posts })
  // State 2 is an application still under review, for which no pictures are taken.
  answers({ getTravelApplyById: { state: 2 } })
  await pageNav.navigateTo({ url: LIST })
  for (const event of refreshes) on(event, () => refreshed.push(event))
  await pageNav.navigateTo({ url: DETAIL })
})
// The stack and the dialog state are emptied in place, since other modules hold the same objects.
// The arrow around `off` keeps the index of forEach from reaching it as a second argument.
afterEach(() => {
  stack.length = 0
  refreshes.forEach((event) => off(event))
  Object.assign(dialogState, { modals: [], toast: undefined })
  vi.restoreAllMocks()
  vi.useRealTimers()
})

/**
 * Builds new objects at each call, so a test may change its payload freely. The ids differ on
 * purpose: '51' against 52 shows which of them a request takes as its billId, and the two names of
 * the approver show where that name comes from. The uid 2002 is a number while the login has a
 * string, so the comparison has to be loose. Fields in `bill` win over the defaults.
 */
const payloadOf = (billTypeId: string, bill: BillRecord = {}): ApprovalPayload => ({
  billData: {
    id: '51',
    billId: 52,
    cid: '1001',
    orderNum: 'F88',
    passengerList: [{ userId: 2001 }],
    travelApplyUsers: [{ userId: 2001 }],
    applyUserList: [{ userId: 2005 }],
    travelApplyDetail: [{ costCenterId: 31, costCenterName: '研发中心' }],
    billCostCenters: [{ costCenterId: 31 }],
    ...bill,
  },
  transParams: { aprv: true, uid: 2002, aprvType: billTypeId, costCenterId: 31, aprvUserName: '王建业' },
  aprvInfo: { userCnName: '王总', originalPrice: 500, aprvAmount: 320 },
})

/**
 * Build it while the page that decides is on top: a bill holds on to the page it was made on, and
 * leaving that page ends its steps.
 */
const ownBill = (billTypeId: string) => flowHelper.billInit({ billTypeId, flowSource: 'travel' }) as BaseBill
const engineBill = (billTypeId: string) =>
  flowHelper.billInit({ billTypeId, flowSource: 'qarn' }) as QarnBaseBill
/**
 * Says yes to the question about flights booked without a further approval.
 */
const confirmed = async () => true

/** As the approval panel does it. */
const agree = (bill: BaseBill, payload: ApprovalPayload) => bill.agree(payload, '同意', confirmed)

describe('own flow', () => {
  // The parts of a request that the bill types share. The special fields are spread after them and
  // win: a cost confirmation replaces billId '51' by 52, and priced bills replace the approver's
  // name by the one in aprvInfo.
  const step = { cid: '1001', costCenterId: 31, billId: '51', aprvUser: 2002, aprvUserName: '王建业' }
  const trip = { zcid: '1001', travelApplyUsers: [{ userId: 2001 }], creditFractionEmpty: false }
  const priced = { aprvUserName: '王总', originalPrice: 500, aprvAmount: 320 }
  const cost = { billId: 52, zcid: '1001', travelApplyUsers: [{ userId: 2005 }] }
  // Three ways in which a record says that it waits: a state, an aprvStatus or a status. A bill
  // type listed as 'any' accepts all of them, the others only their own.
  const waits = { application: { state: '2' }, order: { aprvStatus: 2 }, cost: { status: 0 } }

  it.each([
    ['10003', 'aprvBill', { orderNum: 'F88' }, 'order'],
    ['10008', 'aprvBill', { orderNum: 'F88' }, 'order'],
    ['10002', 'aprvBill', priced, 'any'],
    ['10012', 'aprvBill', priced, 'any'],
    ['10004', 'aprvBill', { aprvUserName: '王总' }, 'order'],
    ['10017', 'approveTourismBill', priced, 'any'],
    ['10007', 'costConfirmAprvBill', cost, 'cost'],
    ['10001', 'applyAprvBill', trip, 'application'],
    ['10014', 'applyAprvBill', trip, 'application'],
    ['10006', 'applyAprvBill', trip, 'application'],
  ] as const)('decides about %s by %s', async (billTypeId, call, special, kind) => {
    const payload = payloadOf(billTypeId)
    const bill = ownBill(billTypeId)
    await agree(bill, payload)

    expect(sentBy(call)).toEqual([{ ...step, billTypeID: billTypeId, ...special, state: 1, reason: '同意' }])
    expect([route(), refreshed]).toEqual(['list', refreshes])
    // The toast is delayed by 100 ms after the page change, so it isn't there until the clock
    // moves.
    vi.advanceTimersByTime(100)
    expect(dialogState.toast?.title).toBe('操作成功')

    const approver = { userId: '2002', loginOrgId: '1001' }
    const accepts = Object.entries(waits).filter(([, record]) =>
      bill.isApprover(payload.transParams, approver, record),
    )
    expect(accepts.map(([name]) => name)).toEqual(kind === 'any' ? Object.keys(waits) : [kind])
    // With a record that is accepted, the link and the person still count: a link without `aprv`,
    // or another user, is turned down.
    const [, record] = accepts[0]!
    expect(bill.isApprover({ ...payload.transParams, aprv: false }, approver, record)).toBe(false)
    expect(bill.isApprover(payload.transParams, { ...approver, userId: '9' }, record)).toBe(false)
  })

  // A text in the data is a complaint even with code 0, except the text 'null', which counts as
  // success. An object as the answer to an application gives the general message, and code 500
  // gives the platform's own.
  it.each([
    ['10002', { aprvBill: '余额不足' }, 0, '余额不足'],
    ['10002', { aprvBill: 'null' }, 0, undefined],
    ['10001', { applyAprvBill: { error: 1 } }, 0, '请求服务出现异常'],
    ['10007', { costConfirmAprvBill: null }, 500, '预算已关闭'],
  ])('of %s, takes the answer %o for a failure or not', async (billTypeId, told, code, complaint) => {
    answers(told, code)
    const payload = payloadOf(billTypeId)
    const bill = ownBill(billTypeId)
    expect(await bill.reject(payload, '不同意')).toEqual(complaint ? { complaint } : 'done')
    // Time enough for a toast to show, so its absence after a failure means something.
    await vi.advanceTimersByTimeAsync(1000)
    expect(dialogState.toast?.title).toBe(complaint ? undefined : '操作成功')
    expect(route()).toBe(complaint ? 'detail' : 'list')
  })

  // The promise rejects and nothing claims a result: the page stays, no list is refreshed and no
  // toast appears, but the loading indicator must be gone.
  it('takes a lost answer for neither success nor failure', async () => {
    answers({ applyAprvBill: new Error('network') })
    await expect(agree(ownBill('10001'), payloadOf('10001'))).rejects.toThrow('network')
    expect([route(), refreshed, dialogState.loading, dialogState.toast]).toEqual([
      'detail',
      [],
      undefined,
      undefined,
    ])
  })

  // A changeReason sends the rejection by another call, with the whole bill as its body, and the
  // usual decision isn't sent as well.
  it('drops only the change when a changed application is rejected', async () => {
    const payload = payloadOf('10001', { changeReason: '改期' })
    const bill = ownBill('10001')
    await bill.reject(payload, '不同意')
    expect(sentBy('changeRejectBill')).toEqual([payload.billData])
    expect(sentBy('applyAprvBill')).toEqual([])
  })

  it.each(['travel', 'qarn'])(
    'sends nothing once the bill has changed meanwhile (%s)',
    async (flowSource) => {
      const bill = flowHelper.billInit({ billTypeId: 10001, flowSource })
      const objection = { complaint: '单据内容已变更' }
      // The fourth argument is asked after all other questions; what it returns becomes the
      // outcome, and neither flow sends its decision.
      const outcome = await bill.agree(payloadOf('10001'), '同意', confirmed, async () => objection)
      expect([outcome, decided(), sentBy('qarnComplete')]).toEqual([objection, [], []])
    },
  )

  it('goes home when a host app has opened the page', async () => {
    const payload = payloadOf('10003')
    payload.transParams!.from = 'thirdSystem'
    await agree(ownBill('10003'), payload)
    // Leaving the page isn't awaited by the decision, so this lets the navigation and its success
    // callback finish.
    await vi.advanceTimersByTimeAsync(0)
    expect([route(), refreshed]).toEqual(['index-travel', refreshes])
  })

  it.each(['agree', 'reject'] as const)('sends one decision for two taps on %s', async (decide) => {
    const payload = payloadOf('10003')
    // Each tap builds a bill of its own, so what stops the second one has to be tied to the page
    // and not to the bill.
    const tap = () => ownBill('10003')[decide](payload, '已阅', confirmed)
    const first = tap()
    // Goes on as soon as the first request is out, without moving the clock, so that the second
    // tap falls into a decision under way.
    while (sent.length === 0) await Promise.resolve()
    await Promise.all([first, tap()])
    expect(decided()).toMatchObject([{ state: decide === 'agree' ? 1 : 2 }])
    expect([route(), refreshed]).toEqual(['list', refreshes])
  })

  it('goes home from a page that stands alone', async () => {
    // Takes the list away. With the detail page alone on the stack there is nothing to go back to,
    // and the way leads home.
    stack.shift()
    await agree(ownBill('10003'), payloadOf('10003'))
    await vi.advanceTimersByTimeAsync(0)
    expect(route()).toBe('index-travel')
  })

  // The approver goes back while the request is out. Then leavePage finds another page on top,
  // emits the refreshes and leaves the list open, where a plain step back would have closed it.
  it('closes no other page when the approver has gone while the decision was on its way', async () => {
    const end = agree(ownBill('10003'), payloadOf('10003'))
    await vi.waitUntil(() => decided().length)
    await pageNav.navigateBack()
    await end
    expect([route(), refreshed]).toEqual(['list', refreshes])
  })

  // Pictures need both state 1 and the setting '2'. The old ones are deleted before new ones are
  // taken, and the order is part of the check.
  it.each([
    ['effective', { state: 1, travelApplyNum: 'A7' }, '2', ['deleteSnashotByApplyId', 'takeSnapshot']],
    ['under review', { state: 2 }, '2', []],
    ['effective, without pictures', { state: 1 }, '1', []],
  ])('pictures an application that is %s', async (_, application, when, calls) => {
    answers({ getTravelApplyById: application, getManagementParamValue: { paramValue: when } })
    answers({ deleteSnashotByApplyId: null, takeSnapshot: null })
    await agree(ownBill('10001'), payloadOf('10001'))
    await vi.advanceTimersByTimeAsync(0)
    // The two calls spell the word differently, Snashot and Snapshot, so the pattern has to take
    // both.
    expect(sent.map(([call]) => call).filter((call) => /snap|snash/i.test(call))).toEqual(calls)
  })
})

describe('the next approver', () => {
  // Now somebody has to follow, so an agreement stops at the picker. The empty setting leaves own
  // bills unbarred.
  beforeEach(() => answers({ checkIsLastNode: false, getSystemParam: {} }))

  /** What the page of candidates was given, and what it answers. */
  const candidates = () => pageNav.getParams<Step<NextApprover>[]>('steps')!
  // One choice for each step, in the order of the steps, as the picker has to answer.
  const first = () => candidates().map(({ candidates: [someone] }) => someone!.choice)

  // The queries differ in small things that are checked exactly: 10006 sends its type as a number
  // and asks about the last step with state 2, the others send a string and state 1.
  it.each([
    ['10001', { costCenterId: 31, billId: '51', cid: '1001', billTypeID: '10001' }, 1],
    ['10006', { costCenterId: 31, billId: '51', cid: '1001', billTypeID: 10006 }, 2],
    ['10003', { costCenterId: 31, billId: '51', cid: '1001', billTypeID: '10003' }, 1],
  ])('of %s is chosen from the posts', async (billTypeId, query, state) => {
    const end = agree(ownBill(billTypeId), payloadOf(billTypeId, { state: 2 }))
    await vi.waitUntil(() => route() === 'select-approver-travel')
    expect(sentBy('checkIsLastNode')).toMatchObject([{ billId: '51', aprvUser: 2002, state }])
    // The outer list holds the calls, the inner one is the body, itself a list of queries.
    expect(sentBy('getNextPost')).toEqual([[query]])
    // Nothing may be sent before the choice is made, and no loading indicator may lie above the
    // picker.
    expect([decided(), dialogState.loading]).toEqual([[], undefined])
    await answerPick(first())
    expect(await end).toBe('done')
    expect(decided()).toMatchObject([{ state: 1, auditUser: { userId: 2003, postId: 7 } }])
    expect(route()).toBe('list')
  })

  it('is asked for once, however often the button is pressed', async () => {
    const press = () => agree(ownBill('10001'), payloadOf('10001'))
    // Both presses happen before anything is awaited. The first marks the page as busy at once, so
    // the second ends as given up without asking for posts; going back frees the page again.
    const [one, two] = [press(), press()]
    expect(await two).toBe('given-up')
    await vi.waitUntil(() => route() === 'select-approver-travel')
    await pageNav.navigateBack()
    expect([await one, sentBy('getNextPost').length, decided()]).toEqual(['given-up', 1, []])
    // Whoever went back can start again.
    void press()
    await vi.waitUntil(() => route() === 'select-approver-travel')
  })

  // The notice follows from overproofReason. 'strictFlightCity' with the city mark removed leaves
  // nothing, so only the city is named; other text means above the standard; no reason gives no
  // notice.
  it.each([
    ['标准内舱位已售完', '以下乘机人存在超标情况,请选择相应费用归属部门的审批人,以完成预订'],
    ['strictFlightCity', '此订单超出申请单可预订城市范围'],
    [undefined, ''],
  ])('is named by somebody who reads of the order that it was booked so for %s', async (reason, notice) => {
    void agree(ownBill('10003'), payloadOf('10003', { overproofReason: reason }))
    await vi.waitUntil(() => route() === 'select-approver-travel')
    expect(pageNav.getParams('notice')).toBe(notice)
  })

  it('is chosen for each of several travellers of an order', async () => {
    const payload = payloadOf('10002', { passengerList: [{ userId: 2001 }, { userId: 2005 }] })
    const end = agree(ownBill('10002'), payload)
    await vi.waitUntil(() => route() === 'select-approver-travel-mult')
    // With two travellers the posts aren't read here: the page gets the whole bill instead and
    // answers with travellers and their approvers.
    expect(sentBy('getNextPost')).toEqual([])
    expect(pageNav.getParams()).toMatchObject({ billType: '10002', bill: { id: '51' } })
    await answerPick(chosen)
    await end
    expect(decided()).toMatchObject([{ auditUser: { userId: 2003 } }])
  })

  // No post means an empty list and no picker, and the agreement still goes out. Lists that are
  // null must do no harm on the way.
  it('is nobody where no post follows', async () => {
    answers({ getNextPost: [] })
    await agree(ownBill('10003'), payloadOf('10003', { passengerList: null, billCostCenters: null }))
    expect(decided()).toHaveLength(1)
    expect(decided()[0]).not.toHaveProperty('auditUser')
  })

  it('is not asked for after the page was left', async () => {
    const end = agree(ownBill('10003'), payloadOf('10003'))
    // The page is left before any answer arrives. The picker then mustn't open above the list, and
    // the decision ends unsent.
    await pageNav.navigateBack()
    expect([await end, decided(), route()]).toEqual(['given-up', [], 'list'])
  })

  // The budget question comes first and stops the agreement with a dialog. Without it the
  // agreement is sent, and since the company setting is empty, nobody even asks whether this is
  // the last step.
  it('is not asked for where the budget check refuses or the company names none', async () => {
    answers({ getManagementParamValue: {} })
    await agree(ownBill('10003'), payloadOf('10003', { budgetShow: true }))
    expect([decided(), dialogState.modals[0]?.options.content]).toEqual([[], '请选择预算科目'])
    await agree(ownBill('10003'), payloadOf('10003'))
    expect([decided().length, sentBy('checkIsLastNode')]).toEqual([1, []])
  })

  describe('of a new bill', () => {
    const bill = () => payloadOf('10001').billData

    it('is never who travels or applies, where the company says so', async () => {
      // The bill has no userId, so the logged-in '2002' counts as the applicant. Together with
      // traveller 2001 that bars the first two candidates; 2003 stays free.
      const userList = [{ userId: 2001 }, { userId: 2002 }, ...posts[0]!.userList]
      answers({ getNextPost: [{ postId: 7, userList }], getSystemParam: { paramValue: 'true' } })
      const choice = chooseApprovers(bill(), '10001')
      await vi.waitUntil(() => route() === 'select-approver-travel')
      expect(candidates()[0]!.candidates.map(({ isBarred }) => isBarred)).toEqual([true, true, false])
      // An empty choice of the right type. It still counts as an answer and gives an empty list,
      // unlike going back, which gives undefined.
      await answerPick(first().slice(0, 0))
      expect(await choice).toEqual({ auditUserList: [] })
    })

    // The cost centres of this bill have no billId, so the notice is judged by the travellers and
    // the order, not by a recorded reason. Being above the standard needs isOver to be true or
    // missing; a city differs when isDifferentCity is a number other than 0, on the guest or on
    // the order.
    it.each<[string, object, string, order?: object]>([
      [
        'above the standard',
        { isOver: true },
        '以下入住人存在超标情况,请选择相应费用归属部门的审批人,以完成预订',
      ],
      ['within it, in another city', { isOver: false, isDifferentCity: 2 }, '此订单超出申请单可预订城市范围'],
      ['the same, by its order', { isOver: false }, '此订单超出申请单可预订城市范围', { isDifferentCity: 2 }],
      ['as every booking of the company', { isOver: false, isDifferentCity: 0 }, ''],
    ])('reads why a room is approved: %s', async (_, why, notice, order) => {
      answers({ getNextPost: posts })
      const guest = { userId: 2001, costCenterId: 1, ...why }
      const choice = chooseApprovers({ ...bill(), ...order, passengerList: [guest] }, '10002')
      await vi.waitUntil(() => route() === 'select-approver-travel')
      expect(pageNav.getParams('notice')).toBe(notice)
      await pageNav.navigateBack()
      await choice
    })

    // Callers have to tell the two apart: an empty list lets the bill go out without an approver,
    // undefined stops it.
    it.each([
      ['nobody', [], { auditUserList: [] }],
      ['undefined after going back', posts, undefined],
    ])('is %s', async (_, getNextPost, answer) => {
      answers({ getNextPost })
      const choice = chooseApprovers(bill(), '10001')
      if (getNextPost.length) {
        await vi.waitUntil(() => route() === 'select-approver-travel')
        await pageNav.navigateBack()
      }
      expect(await choice).toEqual(answer)
    })

    it.each([
      [
        'chosen in the engine',
        [{ activityDefId: 'A1', userList: [{ userId: 2003, userName: '周青' }] }],
        200,
      ],
      ['known to the engine', [], 200],
      ['refused by the engine', [], 500],
    ])('is %s', async (_, activities, code) => {
      // Makes new bills start in the engine; afterEach brings the real getter back.
      vi.spyOn(globalData, 'startFlowSource', 'get').mockReturnValue('qarn')
      answers({ getConfigByRtqOrgIdAndBillTypeId: { processDefName: 'apply' } })
      answers({ getNextNodeQarn: activities }, code)
      const bizDataModel = { applyType: '0' }
      const choice = chooseApprovers(bill(), '10001', bizDataModel)
      if (activities.length) {
        await vi.waitUntil(() => route() === 'select-approver-travel-qarn')
        await answerPick(first())
      }
      // The activity names no participant, so orgId falls back to an empty string.
      const participant = { activityDefId: 'A1', orgId: '', participantId: 2003, participantType: 0 }
      const nextTaskAssignments = activities.length ? [{ ...participant, userName: '周青' }] : []
      const start = { processDefName: 'apply', nextTaskAssignments, opinion: '', bizDataModel }
      // With no activities the start is complete and has no assignments, because the engine knows
      // who follows. A refusal gives undefined and shows the engine's message as a toast.
      expect(await choice).toEqual(code === 200 ? start : undefined)
      expect(dialogState.toast?.title).toBe(code === 200 ? undefined : '预算已关闭')
    })

    // The process is looked up before the next step is asked for. When that lookup fails, the
    // whole choice rejects and the second call is never made, so an empty answer can't pass for
    // 'nobody needed'.
    it('is asked for by nobody while the process of the engine can’t be told', async () => {
      vi.spyOn(globalData, 'startFlowSource', 'get').mockReturnValue('qarn')
      answers({ getConfigByRtqOrgIdAndBillTypeId: null }, 500)
      answers({ getNextNodeQarn: [] }, 200)
      await expect(chooseApprovers(bill(), '10001')).rejects.toEqual(new Refused('预算已关闭'))
      expect(sentBy('getNextNodeQarn')).toEqual([])
    })
  })

  // With shared costs all centres are asked, each once: 32 and '32' are the same centre, which
  // leaves [31, 32]. With own costs only the centre whose userId is that of traveller 2005
  // remains.
  it.each([
    ['shared costs', true, [31, 32]],
    ['own costs', false, [32]],
  ])('of one traveller comes from who bears %s', (_, isCostShare, centers) => {
    const billCostCenters = [
      { costCenterId: 31, userId: '2001,2003', costCenterDxmc: '研发中心' },
      { costCenterId: 32, userId: 2005, costCenterDxmc: '市场部' },
      { costCenterId: '32', userId: 2007, costCenterDxmc: '市场部' },
    ]
    const bill = { cid: '1001', billCostCenters, isCostShare }
    const asked = getOverPassengerListCostCenter({ userId: '2005' }, bill, '10003')
    expect(asked.map(({ costCenterId }) => costCenterId)).toEqual(centers)
    expect(asked.at(-1)).toEqual({
      cid: '1001',
      billTypeID: '10003',
      costCenterId: 32,
      costCenterName: '市场部',
      userId: '2002',
    })
  })

  // The traveller's centre 32 isn't among those of the bill, which already has a billId on its
  // row. The query therefore takes centre 31 and that billId.
  it('of a traveller from elsewhere follows whoever approves now', () => {
    const bill = { cid: '1001', billCostCenters: [{ costCenterId: 31, userId: '2001', billId: '51' }] }
    const traveller = { userId: 2005, costCenterId: 32 }
    expect(getOverPassengerListCostCenter(traveller, bill, '10002')).toEqual([
      { cid: '1001', billTypeID: '10002', costCenterId: 31, billId: '51' },
    ])
  })
})

describe('an application', () => {
  const center = (costCenterId: number, costCenterName: string) => ({ costCenterId, costCenterName })
  // Centre 32 stands here twice, as with two travellers of one department, so each of its rows has
  // to be handled. New rows at each call keep the two lists of the bill independent.
  const details = () => [center(31, '研发中心'), center(32, '市场部'), center(32, '市场部')]

  // The columns after the title are whether flows are set up by cost centre, the flows found, what
  // is special in the bill, whether it may go on, and the question shown. Confirming the question
  // still gives isNext false, with 'confirm' as the status.
  it.each([
    ['goes on where flows are not set up by cost centre', false, [], {}, true, undefined],
    ['goes on with shared costs', true, [], { isCostShare: 1 }, true, undefined],
    ['stops without any flow', true, [], {}, false, undefined],
    [
      'asks when some lack one',
      true,
      [{ costCenterId: '31', id: 9 }],
      {},
      false,
      '费用归属部门【市场部,市场部】没有配置审批流程;请联系管理员配置！',
    ],
    [
      'goes on when all have one',
      true,
      [
        { costCenterId: 31, id: 9 },
        { costCenterId: 32, id: 8 },
      ],
      {},
      true,
      undefined,
    ],
  ])('%s', async (_, isEnabledFlowExtend, getAuditFlowExtend, special, isNext, question) => {
    answers({ isEnabledFlowExtend, getAuditFlowExtend })
    const bill = { travelApplyDetail: details(), billCostCenters: details(), ...special }
    const check = ownBill('10001').beforeSumit(bill)
    await vi.advanceTimersByTimeAsync(0)
    expect(dialogState.modals[0]?.options.content).toBe(question)
    dialogState.modals[0]?.settle({ confirm: true, cancel: false })
    expect(await check).toEqual({ isNext, confirmStatus: question ? 'confirm' : '' })
    // Only the last case writes flows into the bill: 9 for centre 31 and 8 for both rows of 32.
    // Object(row) is the same row without its type, which lets the test read the added field.
    const flows = isNext && getAuditFlowExtend.length ? [9, 8, 8] : undefined
    if (flows) expect(bill.billCostCenters.map((row) => Object(row).extendFiled)).toEqual(flows)
  })

  const controlled = { budgetShowType: '2', fail: 'S1', flgid: 'L1', fszNum: 100 }

  // 81% warns and 80.9% doesn't. With budgetShowType '1' or an empty fszNum there is no warning,
  // even at 95%.
  it.each([
    ['85%', controlled, true],
    ['81%', controlled, true],
    ['80.9%', controlled, false],
    ['95%', { ...controlled, budgetShowType: '1' }, false],
    ['95%', { ...controlled, fszNum: '' }, false],
  ])('warns of a budget that is spent to %s: %o', async (executionPercentage, budget, isWarning) => {
    answers({ checkYsppzxForThridWidthBudget: { ctrlDetailList: [{ executionPercentage }] } })
    const check = new ApplyBill()._checkBudgetOver80Percent(payloadOf('10001', budget))
    await vi.advanceTimersByTimeAsync(0)
    expect(dialogState.modals).toHaveLength(isWarning ? 1 : 0)
    dialogState.modals[0]?.settle({ confirm: false, cancel: true })
    // Cancelling the warning answers false, which stops the agreement; without a warning the
    // answer is true.
    expect(await check).toBe(!isWarning)
  })

  it.each(['travel', 'qarn'])('tells the approver who will book flights alone (%s)', async (flowSource) => {
    const staff = { userId: 2005, rankName: '其他员工' }
    const payload = payloadOf('10001', {
      openBookFlight: '1',
      travelApplyUsers: [{ rankName: '公司领导' }, staff],
    })
    // Given an answer so that an agreement sent by mistake would be recorded and found below.
    answers({ qarnComplete: null }, 200)
    const told: unknown[] = []
    const outcome = await flowHelper
      .billInit({ billTypeId: 10001, flowSource })
      .agree(payload, '同意', async (travellers) => !told.push(...travellers))
    expect([outcome, told, decided(), sentBy('qarnComplete')]).toEqual(['given-up', [staff], [], []])
  })
})

describe('workflow engine', () => {
  const task = { processInstId: 'P1', opinion: '同意#1' }

  // For hotels and flights the opinion carries amounts between # signs, so a # typed by the
  // approver becomes a full-width ＃ first. Flights add total and discount: a refund of -800 is
  // written as 800, and a change with total 0 and addFee 80 as 80. Other kinds and the rollback
  // here pass the opinion as it is.
  it.each([
    ['10002', 'qarnComplete', '同意＃1#320#', {}],
    ['10003', 'qarnComplete', '同意＃1#800#8.5', {}],
    ['10003', 'qarnComplete', '同意＃1#800#8.5', { orderType: 'T', orderStatus: 50201, totalAmount: -800 }],
    [
      '10005',
      'qarnComplete',
      '同意＃1#80#8.5',
      { orderType: 'G', orderStatus: 20000, totalAmount: 0, addFee: 80 },
    ],
    ['10004', 'qarnComplete', '同意#1', {}],
    ['10001', 'qarnRollback', '同意#1', {}],
  ] as const)('tells of %s by %s “%s”', async (billTypeId, call, opinion, special) => {
    answers({ [call]: null }, 200)
    const payload = payloadOf(billTypeId, { totalAmount: 800, discount: 8.5, ...special })
    // The task id comes from the link, while the process id and the opinion come from the second
    // argument.
    payload.transParams!.taskId = 'T1'
    await engineBill(billTypeId)[call](payload, task)
    expect(sentBy(call)).toMatchObject([{ processInstId: 'P1', taskId: 'T1', opinion }])
  })

  it('rejects a hotel without an opinion', async () => {
    answers({ qarnTerminate: null }, 200)
    const payload = payloadOf('10002')
    await engineBill('10002').terminate(payload, { processInstId: 'P1', opinion: '' })
    // An empty opinion is replaced by 驳回, and the 320 behind it is aprvAmount.
    expect(sentBy('qarnTerminate')).toMatchObject([{ opinion: '驳回#320#', jsonData: payload.aprvInfo }])
  })

  it.each([
    ['agree', 'qarnComplete', 200, 'list'],
    ['reject', 'qarnTerminate', 200, 'list'],
    ['reject', 'qarnTerminate', 500, 'detail'],
  ] as const)('%s goes by %s and answers %s', async (decide, call, code, end) => {
    answers({ [call]: null }, code)
    const payload = payloadOf('10004')
    // Here both ids come from the link, since nobody hands a task to agree or reject.
    Object.assign(payload.transParams!, { taskId: 'T1', processInstId: 'P1' })
    const outcome = engineBill('10004')[decide](payload, '已阅', confirmed)
    // The decision was started without awaiting it, so that the page change can run before the
    // route is read.
    await vi.advanceTimersByTimeAsync(1000)
    expect([await outcome, route()]).toEqual([code === 200 ? 'done' : { complaint: expect.any(String) }, end])
    expect(sentBy(call)).toEqual([{ processInstId: 'P1', taskId: 'T1', opinion: '已阅' }])
  })

  it('is asked about a bill only where bills start in it', async () => {
    answers({ queryFlowInstanceInfo: [{ taskId: 'T1', processInstId: 'P1' }] }, 200)
    expect(await flowHelper.getQArnInfo('51')).toEqual({
      flowSource: 'travel',
      taskId: '',
      processInstId: '',
    })
    vi.spyOn(globalData, 'startFlowSource', 'get').mockReturnValue('qarn')
    expect(await flowHelper.getQArnInfo('51')).toEqual({
      flowSource: 'qarn',
      taskId: 'T1',
      processInstId: 'P1',
    })
    // One query for two calls: while bills start in the own flow, the answer is given with empty
    // ids and the engine isn't asked.
    expect(sentBy('queryFlowInstanceInfo')).toEqual([{ businessKey: '51' }])
  })
})
