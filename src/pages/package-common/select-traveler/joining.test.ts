/*
 * Runs the rules for joining a choice and for handing it over against a faked server. The first
 * table changes one thing at a time about a person who would otherwise pass, then looks for the
 * words in the shared dialog state. Later tests cover a server that fails, the number of people
 * chosen, and orders still to be confirmed. Since the dialog state outlives a test, it is emptied
 * after each one.
 */
import { afterEach, expect, test, vi } from 'vitest'

/**
 * vi.mock is moved above the imports, so what its factory uses must be hoisted too, or it wouldn't
 * exist yet.
 */
const server = vi.hoisted(() => ({
  isCostCenterStop: vi.fn(),
  getUserForbiddenCondition: vi.fn(),
  // Fixed for the whole run: user 1, the person below, has something outstanding here, which the
  // last table relies on.
  getOverTimeApplyByUserId: async () => ({ code: 200, data: { 1: 2 } }),
  filterConsumeUnConfirmUser: async () => ({ code: 0, data: [] }),
}))
vi.mock('@/api', () => ({ default: server }))

import type { User } from '@/api/records/people'
import { dialogState } from '@/platform/dialogs'
import { mayGo, mayJoin } from './joining'
import { objectionToChoice, type TravellerRequest } from './request'

/**
 * Each field that a step looks at is filled in, so a row fails only through what it blanks or
 * sets.
 */
const person: User = {
  userId: 1,
  userCnName: '甲',
  cid: '1001',
  dxid: 'DX1',
  thirdUserId: 'T1',
  costCenterId: '11',
  costCenterName: '市场部',
  idNumber: '110101199003072009',
  mobilePhone: '13800002001',
}
/**
 * Ids start at 2 and so don't clash with the person's own 1; others(2) gives 2 and 3. The default
 * cost centre is the person's.
 */
const others = (count: number, costCenterId = '11') =>
  Array.from({ length: count }, (_, at) => ({ userId: at + 2, costCenterId }))

afterEach(() => {
  // A dialog left over from an earlier row would be read as the next row's message.
  dialogState.modals = []
  dialogState.toast = undefined
})

interface Case {
  change?: Partial<User>
  request?: TravellerRequest
  chosen?: ReturnType<typeof others>
  isStopped?: boolean
  isForbidden?: boolean
}
test.each<[string, Case, string | undefined]>([
  ['a colleague', { chosen: others(9) }, undefined],
  ['an eleventh one', { chosen: others(10) }, '出行人超出10人限制'],
  ['an eleventh agent', { chosen: others(10), request: { navBarTitle: '选择报账员' } }, undefined],
  ['another one in an emergency', { chosen: others(10), request: { isEmergency: true } }, undefined],
  [
    'an agent unknown to the accounts',
    { change: { thirdUserId: '' }, request: { fromPage: 'userAgent' } },
    '该员工用户代码尚未维护，无法选择',
  ],
  ['nobody’s cost', { change: { costCenterName: '' } }, '默认匹配的费用归属部门有变更'],
  ['a stopped cost centre', { isStopped: true }, '默认匹配的费用归属部门有变更'],
  ['no papers', { change: { idNumber: '' } }, '【甲】的身份证号或手机号信息不完善'],
  ['trips long unsettled', { isForbidden: true }, '因出行人甲未在2个月内完成'],
  [
    'a second cost centre under one budget',
    { chosen: others(1, '12'), request: { budgetControl: true } },
    '预算前置模式下，添加人员费用归属部门需一致',
  ],
])('%s', async (_, { change, request = {}, chosen = [], isStopped = false, isForbidden = false }, told) => {
  // Both answers are set anew in each row, because the mocks keep their last value.
  server.isCostCenterStop.mockResolvedValue({ data: isStopped })
  server.getUserForbiddenCondition.mockResolvedValue({ data: isForbidden })
  // The company bars people in each row, so the server's answer alone decides whether trips count
  // as unsettled.
  const candidate = { person: { ...person, ...change }, chosen, request, isUserForbidden: true }
  // Not awaited yet: nothing here answers a dialog, so the test looks for the text while the
  // verdict may still be open.
  const verdict = mayJoin(candidate)
  if (!told) return expect(await verdict).toBe(true)
  // Some steps wait for the server, so the message appears only after a while. A modal is looked
  // at before a toast.
  await vi.waitFor(() =>
    expect(dialogState.modals[0]?.options.content ?? dialogState.toast?.title).toContain(told),
  )
  return undefined
})

test.each<[string, TravellerRequest, boolean]>([
  ['a new application, which asks again when it is sent', { fromPage: 'apply' }, true],
  ['a flight', { fromPage: 'flightBook' }, false],
])(
  'while nobody knows whether a cost centre is closed, its people join %s: %o, %s',
  async (_, request, joins) => {
    server.isCostCenterStop.mockResolvedValue({ code: 500, message: '服务繁忙' })
    // With isUserForbidden off, the question about unsettled trips isn't put, and the failing cost
    // centre question is what counts.
    const joining = mayJoin({ person, chosen: [], request, isUserForbidden: false })
    await (joins ? expect(joining).resolves.toBe(true) : expect(joining).rejects.toBeTruthy())
  },
)

// The limit itself is still allowed, so 3 of 2 and 6 of 5 are one too many. Without
// canSelectMaxCount, 6 pass.
test.each<[TravellerRequest, number, string | undefined]>([
  [{ fromPage: 'apply' }, 0, '请选择出行人'],
  [{ fromPage: 'subsidy' }, 0, '请选择收款人'],
  [{ fromPage: 'userAgent', navBarTitle: '选择报账员' }, 0, '请选择报账员'],
  [{ canSelectMaxCount: 2 }, 3, '最多可选2人'],
  [{ canSelectMaxCount: 5, showSameRank: 'true' }, 6, '单次预订最多5人，可分多笔订单提交'],
  [{ showSameRank: true }, 6, undefined],
])('a choice from %o of %i', (request, count, text) => {
  expect(objectionToChoice(request, count)).toBe(text)
})

test.each<[string, TravellerRequest, boolean]>([
  ['travels', { fromPage: 'apply' }, false],
  ['is paid for a trip that is over', { fromPage: 'subsidy' }, true],
  ['files the expenses of others', { fromPage: 'userPrePayAgent' }, true],
])('whoever has orders to confirm and %s', async (_, request, isFine) => {
  // The person is the same in each row and only the request differs. For a new application a
  // failed question would count as fine, so the false in the first row comes from a real answer.
  expect(await mayGo([person], request)).toBe(isFine)
})
