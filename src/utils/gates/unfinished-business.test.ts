/*
 * Runs the checks for unreimbursed trips, due confirmations and unconfirmed consumption against
 * faked server answers. The way from answer to objection to dialog is the real one, and `told`
 * reads its outcome from the shared dialog list. The user is person '1' with phone '130' at
 * company 'here', and the rows vary whether the open matter is the user's own or someone else's.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'

/**
 * `vi.mock` is lifted above the imports, so its factory can use this object only because
 * `vi.hoisted` is lifted too.
 */
const server = vi.hoisted(() => ({
  findAllByMobilePhones: vi.fn(),
  getOverTimeApplyByUserId: vi.fn(),
  filterConsumeUnConfirmUser: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import { dialogState } from '@/platform/dialogs'
import { pageNav } from '@/platform/navigation'
import {
  checkConsumptionConfirm,
  checkOverdueReimbursement,
  checkUserFinishApplyConfirm,
} from './unfinished-business'

const people = [
  { userId: '1', userCnName: '甲' },
  { userId: '2', userCnName: '乙' },
  { userId: '3', userCnName: '丙' },
]
/** What the one dialog says. */
const told = () => {
  expect(dialogState.modals.length).toBeLessThanOrEqual(1)
  return dialogState.modals[0]?.options.content ?? ''
}
// Dialogs left unanswered stay in the shared list and would count in the next test. Clearing the
// mocks forgets their calls, which `not.toHaveBeenCalled` in the last test relies on.
afterEach(() => {
  dialogState.modals = []
  vi.clearAllMocks()
})

describe('trips not yet reimbursed', () => {
  const trip = (mobilePhone: string, userCnName: string, cid = 'here', state = 1) => ({
    mobilePhone,
    userCnName,
    cid,
    state,
    company: '总部',
  })

  // States 1 and 2 are overdue, 0 is not. With two trips found, as in the last row, the user is
  // named like everyone else.
  it.each([
    ['nobody', [trip('130', '甲', 'here', 0)], ''],
    ['oneself', [trip('130', '甲')], '您存在尚未报销的行程，请先报销'],
    ['oneself elsewhere', [trip('130', '甲', 'there')], '您在总部单位存在尚未报销的行程，请先到总部单位报销'],
    ['another', [trip('131', '乙')], '【乙】存在尚未报销的行程，请先报销'],
    [
      'several',
      [trip('130', '甲'), trip('131', '乙', 'there', 2)],
      '【甲、乙在总部单位】存在尚未报销的行程，请先报销',
    ],
  ])('of %s', async (_, data, text) => {
    server.findAllByMobilePhones.mockResolvedValue({ code: 0, data })
    expect(await checkOverdueReimbursement(['130', '131'], 'here', '130', true)).toBe(text)
    expect(told()).toBe('')
    expect(await checkOverdueReimbursement(['130', '131'], 'here', '130')).toBe(!text)
    expect(told()).toBe(text)
  })
})

describe('orders whose confirmation is due', () => {
  // Keys are user ids, values their duty: 1 and 2 are due, 0 and 3 are not. Duty 2 gets the
  // wording for others even on the user's own id.
  it.each([
    ['nobody', { 1: 0, 2: 3 }, '', true],
    ['oneself', { 1: 1 }, '系统检测您存在未确认的订单', false],
    ['oneself, for the maker of the application', { 1: 2 }, '您选择的出差人甲存在未确认的订单', false],
    ['others', { 3: 1, 2: 2 }, '您选择的出差人乙、丙存在未确认的订单', false],
  ])('of %s', async (_, data, part, mayGoOn) => {
    server.getOverTimeApplyByUserId.mockResolvedValue({ code: '200', data })
    expect(await checkUserFinishApplyConfirm(people, 'here', '1')).toBe(mayGoOn)
    // An empty string would match any text, so the pattern insists on no dialog.
    expect(told()).toMatch(part || /^$/)
  })

  it('lead to the page where they are confirmed', async () => {
    const navigateTo = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue()
    server.getOverTimeApplyByUserId.mockResolvedValue({ code: '200', data: { 1: 1 } })
    await checkUserFinishApplyConfirm(people, 'here', '1')
    // The check has answered while its dialog is still open; navigation follows the tap
    // asynchronously and must be waited for.
    dialogState.modals[0]!.settle({ confirm: true, cancel: false })
    await vi.waitFor(() => expect(navigateTo.mock.lastCall?.[0].url).toContain('/order-confirm-new'))
  })
})

describe('consumed orders not yet confirmed', () => {
  it.each([
    [[], 0, ''],
    [['1'], 0, '继续发起新的出差申请和票务预订'],
    [['1'], 1, '继续发起新的推单报销'],
    [['2'], 0, '您选择的出行人乙存在未确认的订单'],
    [['1', '3'], 1, '您选择的出行人甲、丙存在未确认的订单'],
  ] as const)('of %j, purpose %i', async (data, purpose, part) => {
    server.filterConsumeUnConfirmUser.mockResolvedValue({ code: 0, data })
    expect(await checkConsumptionConfirm(people, 'here', '1', purpose)).toBe(!part)
    expect(told()).toMatch(part || /^$/)
  })
})

it('asks nothing about nobody, and lets its caller hear of a failed request', async () => {
  expect(await checkUserFinishApplyConfirm([], 'here', '1')).toBe(true)
  expect(await checkConsumptionConfirm([], 'here', '1')).toBe(true)
  expect(await checkConsumptionConfirm(null, 'here', '1')).toBe(true)
  expect(await checkOverdueReimbursement([], 'here')).toBe(true)
  expect(server.filterConsumeUnConfirmUser).not.toHaveBeenCalled()
  server.filterConsumeUnConfirmUser.mockRejectedValue(new Error('offline'))
  await expect(checkConsumptionConfirm(people, 'here', '1')).rejects.toThrow('offline')
})
