/*
 * Checks which actions an application offers to whom, and what running one does once the platform
 * knows more than the card shows. Helpers build an application and a viewer from defaults, and
 * `stored` sets what a fresh reading brings. Dialogs and navigation are spied on, so the words
 * told, the questions asked or the pages opened show how a run ended.
 */
import { expect, test, vi } from 'vitest'

/**
 * vitest lifts `vi.mock` above the imports, so the object it uses has to be hoisted as well. A
 * call not listed here is undefined and fails when made.
 */
const server = vi.hoisted(() => ({
  getConfirmOrderByApplyId: vi.fn(),
  getSystemParameters: vi.fn(),
  getTravelApply: vi.fn(),
}))
vi.mock('@/api', () => ({ default: server }))

import type { TravelApply } from '@/api/records/application'
import { pageNav } from '@/platform/navigation'
import { writeStorage } from '@/platform/storage'
import { modal } from '@/utils/ModalsManager'
import { actionsOf, type Viewer } from './actions'

const ME = 7
const application = (special: Partial<TravelApply> = {}): TravelApply => ({
  id: 1,
  userId: ME,
  applyType: 0,
  state: 1,
  isCanceledTrip: 0,
  isConfirmed: 0,
  ...special,
})
/** The same, and what the platform says of it by now. */
const stored = (shown: TravelApply, now: Partial<TravelApply> = {}): TravelApply => {
  // The row that is returned and this answer may differ: running an action reads the application
  // again and goes by the answer.
  server.getTravelApply.mockResolvedValue({ data: { ...shown, ...now } })
  return shown
}
const viewer = (special: Partial<Viewer> = {}): Viewer => ({
  userId: ME,
  isKeptElsewhere: false,
  details: { orders: [], hasBudget: false },
  ...special,
})
const kept = { isKeptElsewhere: true }
/**
 * Spread over the defaults, the explicit undefined wipes out `details`, which makes the viewer one
 * of a list.
 */
const inList = { details: undefined }

// The texts stand in the order of the rules. Cancelling depends on the orders: an empty list
// allows 取消申请, a filled one 取消出差, an unknown one neither.
test.each<[string, string, Partial<TravelApply>, Partial<Viewer>?]>([
  ['one in effect', '取消申请 复制申请 申请变更', {}],
  [
    'one with bookings',
    '取消出差 复制申请 申请变更',
    {},
    { details: { orders: [{ isLive: true }], hasBudget: false } },
  ],
  [
    'one for which somebody gets a subsidy',
    '复制申请 申请变更',
    {},
    { details: { orders: [], isDrawnOn: true, hasBudget: false } },
  ],
  ['one abroad, in a list', '询价 申请变更', { applyType: 2 }, inList],
  ['one abroad with an inquiry, in a list', '查看询价单 申请变更', { applyType: 2, totalCount: 2 }, inList],
  ['one abroad that waits, in a list', '', { applyType: 2, state: 2 }, inList],
  ['one whose bookings are unknown', '复制申请 申请变更', {}, { details: { hasBudget: false } }],
  ['one that is kept elsewhere', '', {}, kept],
  ['a closed one', '复制申请 申请变更', { state: 4 }],
  ['a closed one that is kept elsewhere', '申请变更', { state: 4 }, kept],
  ['a closed one for a car', '', { state: 4, applyType: 1 }],
  ['one whose change waits', '撤回变更', { state: 2, changeReason: '改期' }],
  ['a rejected one', '编辑', { state: 3 }],
  ['a trip that was given up', '', { isCanceledTrip: 1 }],
])('%s offers: %s', (_, expected, special, more) => {
  const actions = actionsOf(application(special), viewer(more))
  expect(actions.map(({ text }) => text).join(' ')).toBe(expected)
})

// The viewer starts as not kept elsewhere, so cancelling is offered at once; only running it waits
// for `known`.
test.each<[string, () => Promise<{ isKeptElsewhere: boolean }>, number]>([
  ['once it is known that it may be', async () => ({ isKeptElsewhere: false }), 1],
  ['not where it turns out to be kept elsewhere', async () => kept, 0],
  ['not as long as that is unknown', () => Promise.reject(undefined), 0],
])('an application is cancelled here %s', async (_, known, questions) => {
  vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })
  // Answered with no, so that a case ends at the question and nothing is sent.
  const asked = vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: false, cancel: true })
  asked.mockClear()
  const [cancel] = actionsOf(stored(application()), viewer({ known }))
  await cancel!.run().catch(() => {})
  expect(asked).toHaveBeenCalledTimes(questions)
})

const booked: Viewer['details'] = { orders: [{ isLive: true }], hasBudget: false }
test.each<[string, string, Partial<TravelApply>, words: string, Viewer['details']?]>([
  ['whose change waits', '取消申请', { state: 2, changeReason: '改期' }, '变更正在审核中'],
  ['for which somebody has booked meanwhile', '取消申请', {}, '无法取消申请', booked],
  ['whose trip was given up on another phone', '申请变更', { isCanceledTrip: 1 }, '无法申请变更'],
  ['that was handed over', '申请变更', { reiType: 1 }, '无法申请变更'],
])('a card that is out of date, or tells little, doesn’t act on an application %s', async (...given) => {
  // Rows without a fifth entry fall back on the default details, with no orders; only the second
  // brings a booking.
  const [, action, now, words, details = viewer().details] = given
  const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })
  const readAnew = async () => details
  const actions = actionsOf(
    stored(application(), now),
    viewer({ details: { ...viewer().details!, readAnew } }),
  )
  // An action that isn't offered would be undefined and throw here, so each row also proves that
  // the card still showed it.
  await actions.find(({ text }) => text === action)!.run()
  expect(told).toHaveBeenLastCalledWith('提示', expect.stringContaining(words))
})

// The question is answered with yes, and the second reading finds a live booking. 取消申请 is then no
// longer offered; 取消出差 still is, as it needs orders, and is stopped by `cancelTrip`, which looks
// for live ones again before it sends.
test.each([
  ['取消申请', { orders: [], hasBudget: false }, '无法取消申请'],
  ['取消出差', { orders: [{ isLive: false }], hasBudget: false }, '请确保所有订单已退票'],
])('%s: not once somebody has booked while the question stood open', async (action, before, words) => {
  vi.spyOn(modal, 'showConfirm').mockResolvedValue({ confirm: true, cancel: false })
  const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })
  const readAnew = vi.fn().mockResolvedValueOnce(before).mockResolvedValueOnce(booked)
  const actions = actionsOf(stored(application()), viewer({ details: { ...before, readAnew } }))
  await actions.find(({ text }) => text === action)!.run()
  expect(told).toHaveBeenLastCalledWith('提示', expect.stringContaining(words))
})

const [trip, dispatch] = [0, 3]
// The two sources contradict each other in each row, so asking the wrong one would turn the count
// round: no page opens where the right one says true, one where it says false.
test.each([
  ['a trip stays', trip, { byMenu: true, byParameter: false }, 0],
  ['a trip can be changed', trip, { byMenu: false, byParameter: true }, 1],
  ['work at a site stays', dispatch, { byMenu: false, byParameter: true }, 0],
  ['work at a site can be changed', dispatch, { byMenu: true, byParameter: false }, 1],
])('%s once it is confirmed', async (_, applyType, says, openings) => {
  writeStorage('IS_OPEN_AUTO_REIMBURSEMENT', says.byMenu)
  const parameter = { paramName: 'IS_OPEN_AUTO_REIMBURSEMENT', paramValue: String(says.byParameter) }
  server.getSystemParameters.mockResolvedValue({ data: [parameter] })
  // `change` stops without a word unless this check lets it pass, and would never get to the
  // confirmation.
  server.getConfirmOrderByApplyId.mockResolvedValue({ code: '200', data: '0' })
  const opened = vi.spyOn(pageNav, 'navigateTo').mockResolvedValue(undefined)
  opened.mockClear()
  const actions = actionsOf(stored(application({ applyType, isConfirmed: 1 })), viewer())
  await actions.find(({ text }) => text === '申请变更')!.run()
  expect(opened).toHaveBeenCalledTimes(openings)
})

// An application of person 8, seen by 7: the change is offered all the same and refused when run,
// before its orders are asked about. `isAmongItsKind` chooses the wording.
test.each([
  ['any kind', {}, '【您无变更权限，如需变更可联系制单人进行变更】'],
  ['its kind alone', { isAmongItsKind: true }, '【您不是申请单制单人，无法变更】'],
])('whoever only travels along is told so in a list of %s', async (_, list, words) => {
  const told = vi.spyOn(modal, 'showAlert').mockResolvedValue({ confirm: true, cancel: false })
  const actions = actionsOf(stored(application({ userId: 8 })), viewer({ ...inList, ...list }))
  await actions.find(({ text }) => text === '申请变更')!.run()
  expect(told).toHaveBeenLastCalledWith('提示', words)
})
