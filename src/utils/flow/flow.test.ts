import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import httpService from '@/api'
import { globalData } from '@/global-data'
import { dialogState } from '@/platform/dialogs'
import { emit, off, on } from '@/platform/events'
import { pageNav, stack, topPage } from '@/platform/navigation'
import { readStorage, storageKeys } from '@/platform/storage'
import { storeLoginContext } from '@/session'
import { ApplyBill } from './apply-bill'
import { BaseBill } from './base-bill'
import { flowHelper } from './flowHelper'
import type { QarnBaseBill } from './qarn-bill'
import type { ApprovalAction, ApprovalPanel, ApprovalPayload, BillRecord } from './records'

// The tables of the calls arrive late in the app; here they are there at once, to be replaced.
vi.mock('@/api', async () => ({ default: (await import('@/api/all-calls')).allCalls }))

vi.mock('@/platform/history', () => ({ push() {}, replace() {}, restart() {}, back() {}, depth: () => 0 }))
vi.mock('virtual:pages', () => {
  const names = [
    'list',
    'detail',
    'select-approver-travel',
    'select-approver-travel-mult',
    'select-approver-travel-qarn',
  ]
  const pages = names.map((name) => [`src/pages/package-approval/${name}/${name}`, async () => ({})])
  const home = { 'src/pages/package-main/index/index-travel': async () => ({}) }
  return {
    packages: { 'package-approval': async () => Object.fromEntries(pages), 'package-main': async () => home },
  }
})

// ---- a platform that answers as told ----

let sent: [call: string, body: unknown][]
let refreshed: string[]
const answers = (told: Record<string, unknown>, code = 0): void => {
  for (const [call, data] of Object.entries(told)) {
    vi.spyOn(httpService, call as 'aprvBill').mockImplementation(async (body) => {
      sent.push([call, body])
      if (data instanceof Error) throw data
      return { code, data, message: code === 500 ? '预算已关闭' : '' }
    })
  }
}
const sentBy = (call: string) => sent.filter(([name]) => name === call).map(([, body]) => body)

const posts = [{ postId: 7, userList: [{ userId: 2003, userCnName: '周青' }] }]
const decisions = ['aprvBill', 'applyAprvBill', 'approveTourismBill', 'changeRejectBill']
const decided = () => decisions.flatMap(sentBy) as ApprovalAction[]
const chosen = [{ userId: 2001, auditUserList: [{ userId: 2003, postId: 7 }] }]

const refreshes = ['aprveRefreshData', 'refreshApplyOrderList', 'refreshHomeTravelApprovalCount']

const LIST = '/src/pages/package-approval/list/list'
const DETAIL = '/src/pages/package-approval/detail/detail'
const route = () => topPage()?.route.split('/').at(-1)

beforeEach(async () => {
  vi.useFakeTimers()
  sent = []
  refreshed = []
  storeLoginContext({ LoginContext: { userId: '2002', loginOrgId: '1001', rtqLoginOrgId: 'R1' } })
  answers(Object.fromEntries(decisions.map((call) => [call, null])))
  answers({ costConfirmAprvBill: null }, 200)
  answers({ getManagementParamValue: { paramValue: 'true' }, checkIsLastNode: true, getNextPost: posts })
  answers({ getTravelApplyById: { state: 2 } })
  await pageNav.navigateTo({ url: LIST })
  for (const event of refreshes) on(event, () => refreshed.push(event))
  await pageNav.navigateTo({ url: DETAIL })
})
afterEach(() => {
  stack.length = 0
  refreshes.forEach((event) => off(event))
  Object.assign(dialogState, { modals: [], toast: undefined })
  vi.restoreAllMocks()
  vi.useRealTimers()
})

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

const ownBill = (billTypeId: string) => flowHelper.billInit({ billTypeId, flowSource: 'travel' }) as BaseBill
const engineBill = (billTypeId: string) =>
  flowHelper.billInit({ billTypeId, flowSource: 'qarn' }) as QarnBaseBill
const panelOf = (dataObj: ApprovalPayload): ApprovalPanel => ({
  dataObj,
  arryUserRank: [],
  orderFlightConfirm: false,
})

/** As the approval panel does it. */
async function agree(bill: BaseBill, payload: ApprovalPayload): Promise<void> {
  if (!(await bill.beforeAgree(panelOf(payload)))) return
  payload.aprvInfo!.reason = '同意'
  await bill.agree(bill.afterAgree, payload)
}

describe('own flow', () => {
  const step = { cid: '1001', costCenterId: 31, billId: '51', aprvUser: 2002, aprvUserName: '王建业' }
  const trip = { zcid: '1001', travelApplyUsers: [{ userId: 2001 }], creditFractionEmpty: false }
  const priced = { aprvUserName: '王总', originalPrice: 500, aprvAmount: 320 }
  const cost = { billId: 52, zcid: '1001', travelApplyUsers: [{ userId: 2005 }] }
  const waits = { application: { state: '2' }, order: { aprvStatus: 2 }, cost: { status: 0 } }

  it.each([
    ['10003', 'aprvBill', { orderNum: 'F88' }, 'order'],
    ['10008', 'aprvBill', { orderNum: 'F88' }, 'order'],
    ['10002', 'aprvBill', priced, 'order'],
    ['10012', 'aprvBill', priced, 'order'],
    ['10004', 'aprvBill', { aprvUserName: '王总' }, 'order'],
    ['10017', 'approveTourismBill', priced, 'order'],
    ['10007', 'costConfirmAprvBill', cost, 'cost'],
    ['10001', 'applyAprvBill', trip, 'application'],
    ['10014', 'applyAprvBill', trip, 'application'],
    ['10006', 'applyAprvBill', trip, 'application'],
  ] as const)('decides about %s by %s', async (billTypeId, call, special, kind) => {
    const payload = payloadOf(billTypeId)
    const bill = ownBill(billTypeId)
    // An attempt that was given up must not spoil the next one.
    await bill.beforeAgree(panelOf(payload))
    await agree(bill, payload)

    expect(sentBy(call)).toEqual([{ ...step, billTypeID: billTypeId, ...special, state: 1, reason: '同意' }])
    expect([route(), refreshed]).toEqual(['list', refreshes])
    vi.advanceTimersByTime(100)
    expect(dialogState.toast?.title).toBe('操作成功')

    const approver = { userId: '2002', loginOrgId: '1001' }
    const accepts = Object.entries(waits).filter(([, record]) =>
      bill.isApprover(payload.transParams, approver, record),
    )
    expect(accepts.map(([name]) => name)).toEqual([kind])
    expect(bill.isApprover({ ...payload.transParams, aprv: false }, approver, waits[kind])).toBe(false)
    expect(bill.isApprover(payload.transParams, { ...approver, userId: '9' }, waits[kind])).toBe(false)
  })

  it.each([
    ['10002', { aprvBill: '余额不足' }, 0, '请求服务出现异常'],
    ['10002', { aprvBill: 'null' }, 0, undefined],
    ['10001', { applyAprvBill: { error: 1 } }, 0, '请求服务出现异常'],
    ['10007', { costConfirmAprvBill: null }, 500, '预算已关闭'],
  ])('of %s, takes the answer %o for a failure or not', async (billTypeId, told, code, complaint) => {
    answers(told, code)
    const payload = payloadOf(billTypeId)
    const bill = ownBill(billTypeId)
    await bill.beforeReject(payload)
    const end = bill.reject(bill.afterReject, payload)
    await vi.advanceTimersByTimeAsync(0)
    expect(dialogState.toast?.title).toBe(complaint)
    await vi.advanceTimersByTimeAsync(1000)
    await end
    expect(dialogState.toast?.title).toBe(complaint ? '操作失败' : '操作成功')
    expect(route()).toBe(complaint ? 'detail' : 'list')
  })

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

  it('drops only the change when a changed application is rejected', async () => {
    const payload = payloadOf('10001', { changeReason: '改期' })
    const bill = ownBill('10001')
    await bill.beforeReject(payload)
    await bill.reject(bill.afterReject, payload)
    expect(sentBy('changeRejectBill')).toEqual([payload.billData])
    expect(sentBy('applyAprvBill')).toEqual([])
  })

  it('goes home when a host app has opened the page', async () => {
    const payload = payloadOf('10003')
    payload.transParams!.from = 'thirdSystem'
    await agree(ownBill('10003'), payload)
    await vi.advanceTimersByTimeAsync(0)
    expect([route(), refreshed]).toEqual(['index-travel', refreshes])
  })

  it.each(['agree', 'reject'] as const)('sends one decision for two taps on %s', async (decide) => {
    const payload = payloadOf('10003')
    // The panel takes a new bill for every tap, and has it build the decision anew.
    const tap = async () => {
      const bill = ownBill('10003')
      await bill.beforeReject(payload)
      await bill[decide](bill.afterAgree, payload)
    }
    const first = tap()
    while (sent.length === 0) await Promise.resolve()
    await Promise.all([first, tap()])
    expect(decided()).toMatchObject([{ state: decide === 'agree' ? 1 : 2 }])
    expect([route(), refreshed]).toEqual(['list', refreshes])
  })

  it('goes home from a page that stands alone', async () => {
    stack.shift()
    await agree(ownBill('10003'), payloadOf('10003'))
    await vi.advanceTimersByTimeAsync(0)
    expect(route()).toBe('index-travel')
  })

  it('closes no other page when the approver has gone while the decision was on its way', async () => {
    const end = agree(ownBill('10003'), payloadOf('10003'))
    await vi.waitUntil(() => decided().length)
    await pageNav.navigateBack()
    await end
    expect([route(), refreshed]).toEqual(['list', refreshes])
  })

  it.each([
    ['effective', { state: 1, travelApplyNum: 'A7' }, '2', ['deleteSnashotByApplyId', 'takeSnapshot']],
    ['under review', { state: 2 }, '2', []],
    ['effective, without pictures', { state: 1 }, '1', []],
  ])('pictures an application that is %s', async (_, application, when, calls) => {
    answers({ getTravelApplyById: application, getManagementParamValue: { paramValue: when } })
    answers({ deleteSnashotByApplyId: null, takeSnapshot: null })
    await agree(ownBill('10001'), payloadOf('10001'))
    await vi.advanceTimersByTimeAsync(0)
    expect(sent.map(([call]) => call).filter((call) => /snap|snash/i.test(call))).toEqual(calls)
  })
})

describe('the next approver', () => {
  const records = () => storageKeys().filter((key) => key !== 'loginTallowenContext')

  /** Nothing may wait any more for an answer, and nothing lie about for the next choice. */
  const nothingIsLeft = async () => {
    await vi.advanceTimersByTimeAsync(1000)
    const before = sent.length
    for (const event of ['nextPostApprover', 'noNextPostApprover']) emit(event, chosen)
    await vi.advanceTimersByTimeAsync(1000)
    expect([sent.length, records(), dialogState.loading]).toEqual([before, [], undefined])
  }

  beforeEach(() => answers({ checkIsLastNode: false }))

  it.each([
    ['10001', { costCenterId: 31, billId: '51', cid: '1001', billTypeID: '10001' }, 1],
    ['10006', { costCenterId: 31, billId: '51', cid: '1001', billTypeID: 10006 }, 2],
    ['10003', { costCenterId: 31, billId: '51', cid: '1001', billTypeID: '10003' }, 1],
  ])('of %s is chosen from the posts', async (billTypeId, query, state) => {
    await agree(ownBill(billTypeId), payloadOf(billTypeId, { state: 2 }))
    expect(sentBy('checkIsLastNode')).toMatchObject([{ billId: '51', aprvUser: 2002, state }])
    expect(sentBy('getNextPost')).toEqual([[query]])
    await vi.advanceTimersByTimeAsync(300)

    expect(route()).toBe('select-approver-travel')
    const travelUserList = [{ userId: 2001 }]
    expect(readStorage('NextPostInfo')).toEqual({
      nextPost: posts,
      billType: billTypeId,
      travelUserList,
      isMult: false,
    })
    emit('nextPostApprover', chosen)
    await pageNav.navigateBack()
    expect(decided()).toEqual([])
    await vi.advanceTimersByTimeAsync(100)
    expect(decided()).toMatchObject([{ state: 1, auditUser: chosen[0]!.auditUserList[0] }])
    expect(route()).toBe('list')
    await nothingIsLeft()
  })

  it('is asked for once, however often a form is sent', async () => {
    const send = () => ownBill('10001').getNextPostApprover(payloadOf('10001').billData)
    await Promise.all([send(), send()])
    await vi.advanceTimersByTimeAsync(100)
    await send()
    await vi.advanceTimersByTimeAsync(1000)
    expect([sentBy('getNextPost').length, records()]).toEqual([1, ['NextPostInfo']])
    await pageNav.navigateBack()
    expect(route()).toBe('detail')
    await nothingIsLeft()
  })

  it('is chosen for each of several travellers of an order', async () => {
    const payload = payloadOf('10002', { passengerList: [{ userId: 2001 }, { userId: 2005 }] })
    await agree(ownBill('10002'), payload)
    await vi.advanceTimersByTimeAsync(300)
    expect([route(), sentBy('getNextPost')]).toEqual(['select-approver-travel-mult', []])
    expect(readStorage('billDataMultApprover')).toMatchObject({ billTypeId: '10002', billData: { id: '51' } })
    emit('nextPostApprover', chosen)
    await pageNav.navigateBack()
    await nothingIsLeft()
    expect(decided()).toMatchObject([{ auditUser: { userId: 2003 } }])
  })

  it('is nobody where no post follows', async () => {
    answers({ getNextPost: [] })
    await agree(ownBill('10003'), payloadOf('10003', { passengerList: null, billCostCenters: null }))
    await vi.advanceTimersByTimeAsync(299)
    expect([decided(), dialogState.loading?.mask]).toEqual([[], true])
    await vi.advanceTimersByTimeAsync(101)
    expect(decided()).toHaveLength(1)
    expect(decided()[0]).not.toHaveProperty('auditUser')
    await nothingIsLeft()
  })

  it.each([
    ['while the page of candidates shows', 300],
    ['before it opens', 100],
  ])('is not asked for any more after going back %s', async (_, time) => {
    await agree(ownBill('10003'), payloadOf('10003'))
    await vi.advanceTimersByTimeAsync(time)
    await pageNav.navigateBack()
    await nothingIsLeft()
    expect(decided()).toEqual([])
    expect(route()).toBe(time === 300 ? 'detail' : 'list')
  })

  it('is not asked for where the budget check refuses or the company names none', async () => {
    answers({ getManagementParamValue: {} })
    await agree(ownBill('10003'), payloadOf('10003', { budgetShow: true }))
    expect([decided(), dialogState.modals[0]?.options.content]).toEqual([[], '请选择预算科目'])
    await agree(ownBill('10003'), payloadOf('10003'))
    expect([decided().length, sentBy('checkIsLastNode')]).toEqual([1, []])
  })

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
    const asked = flowHelper.getOverPassengerListCostCenter({ userId: '2005' }, bill, '10003')
    expect(asked.map(({ costCenterId }) => costCenterId)).toEqual(centers)
    expect(asked.at(-1)).toEqual({
      cid: '1001',
      billTypeID: '10003',
      costCenterId: 32,
      costCenterName: '市场部',
      userId: '2002',
    })
  })

  it('of a traveller from elsewhere follows whoever approves now', () => {
    const bill = { cid: '1001', billCostCenters: [{ costCenterId: 31, userId: '2001', billId: '51' }] }
    const traveller = { userId: 2005, costCenterId: 32 }
    expect(flowHelper.getOverPassengerListCostCenter(traveller, bill, '10002')).toEqual([
      { cid: '1001', billTypeID: '10002', costCenterId: 31, billId: '51' },
    ])
  })
})

describe('an application', () => {
  const center = (costCenterId: number, costCenterName: string) => ({ costCenterId, costCenterName })
  const details = () => [center(31, '研发中心'), center(32, '市场部'), center(32, '市场部')]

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
    const flows = isNext && getAuditFlowExtend.length ? [9, 8, 8] : undefined
    if (flows) expect(bill.billCostCenters.map((row) => Object(row).extendFiled)).toEqual(flows)
  })

  const controlled = { budgetShowType: '2', fail: 'S1', flgid: 'L1', fszNum: 100 }

  it.each([
    ['85%', controlled, true],
    ['81%', controlled, true],
    ['80.9%', controlled, false],
    ['95%', { ...controlled, budgetShowType: '1' }, false],
    ['95%', { ...controlled, fszNum: '' }, false],
  ])('warns of a budget that is spent to %s: %o', async (executionPercentage, budget, isWarning) => {
    answers({ checkYsppzxForThridWidthBudget: { ctrlDetailList: [{ executionPercentage }] } })
    const payload = payloadOf('10001', budget)
    const check = new ApplyBill()._checkBudgetOver80Percent(payload.billData, payload)
    await vi.advanceTimersByTimeAsync(0)
    expect(dialogState.modals).toHaveLength(isWarning ? 1 : 0)
    dialogState.modals[0]?.settle({ confirm: false, cancel: true })
    expect(await check).toBe(!isWarning)
  })

  it.each(['travel', 'qarn'])('tells the approver who will book flights alone (%s)', async (flowSource) => {
    const staff = { userId: 2005, rankName: '其他员工' }
    const payload = payloadOf('10001', {
      openBookFlight: '1',
      travelApplyUsers: [{ rankName: '公司领导' }, staff],
    })
    const panel = { ...panelOf(payload), billData: payload }
    expect(await flowHelper.billInit({ billTypeId: 10001, flowSource }).beforeAgree(panel)).toBe(false)
    expect(panel).toMatchObject({ arryUserRank: [staff], orderFlightConfirm: true })
  })
})

describe('workflow engine', () => {
  const task = { processInstId: 'P1', opinion: '同意#1' }

  it.each([
    ['10002', 'qarnComplete', '同意＃1#320#'],
    ['10003', 'qarnComplete', '同意＃1#800#8.5'],
    ['10004', 'qarnComplete', '同意#1'],
    ['10001', 'qarnRollback', '同意#1'],
  ] as const)('tells of %s by %s', async (billTypeId, call, opinion) => {
    answers({ [call]: null }, 200)
    const payload = payloadOf(billTypeId, { totalAmount: 800, discount: 8.5 })
    payload.transParams!.taskId = 'T1'
    await engineBill(billTypeId)[call](payload, task)
    expect(sentBy(call)).toMatchObject([{ processInstId: 'P1', taskId: 'T1', opinion }])
  })

  it('rejects a hotel without an opinion', async () => {
    answers({ qarnTerminate: null }, 200)
    const payload = payloadOf('10002')
    await engineBill('10002').terminate(payload, { processInstId: 'P1', opinion: '' })
    expect(sentBy('qarnTerminate')).toMatchObject([{ opinion: '驳回#320#', jsonData: payload.aprvInfo }])
  })

  describe('starts a flow', () => {
    const start = (beforeConfirmCallBack: () => void) =>
      flowHelper.getNextNode({
        processDefName: 'apply',
        action: 'start',
        beforeConfirm: engineBill('10001').beforeConfirm,
        beforeConfirmCallBack,
        bizDataModel: { applyType: '0' },
      })

    it.each([
      ['with the chosen participants', [{ activityDefId: 'A1' }], [{ participantId: 2003 }]],
      ['at once where the engine knows them', [], []],
    ])('%s', async (_, activities, nextTaskAssignments) => {
      answers({ getNextNodeQarn: activities }, 200)
      const submit = vi.fn()
      for (const _press of [1, 2]) void start(submit)
      await vi.advanceTimersByTimeAsync(300)
      if (activities.length) {
        expect([route(), readStorage('NextPostInfoQarn')]).toEqual([
          'select-approver-travel-qarn',
          { nextPost: activities },
        ])
        await pageNav.navigateBack()
        emit('nextPostApproverQarn', nextTaskAssignments)
      }
      await vi.advanceTimersByTimeAsync(0)
      expect(submit.mock.calls).toEqual([
        [{ nextTaskAssignments, opinion: '', bizDataModel: { applyType: '0' } }],
      ])
    })

    it('not after its page was left', async () => {
      answers({ getNextNodeQarn: [] }, 200)
      const submit = vi.fn()
      const end = start(submit)
      await pageNav.navigateBack()
      await end
      expect(submit).not.toHaveBeenCalled()
    })

    it('not after the choice was left', async () => {
      answers({ getNextNodeQarn: [{}] }, 200)
      const submit = vi.fn()
      void start(submit)
      await vi.advanceTimersByTimeAsync(300)
      await pageNav.navigateBack()
      await vi.advanceTimersByTimeAsync(1)
      emit('nextPostApproverQarn', [])
      await vi.advanceTimersByTimeAsync(0)
      expect(submit).not.toHaveBeenCalled()
    })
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
    expect(sentBy('queryFlowInstanceInfo')).toEqual([{ businessKey: '51' }])
  })
})
