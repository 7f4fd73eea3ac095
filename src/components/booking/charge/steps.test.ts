/*
 * Checks loadCharge, the charge rows and the steps together, with only the server and the picker
 * replaced. A test builds a form with newCharge, sets the server's answers, and either loads the
 * form or fills it by hand before firstObjection goes through a list of steps. The tests share one
 * `server`, so a test has to set the answers that it depends on.
 */
import { expect, test, vi } from 'vitest'
import { firstObjection } from '@/components/form/checks'
import { chargeParameters, hasOwnData, newCharge } from './charged-form'
import { loadCharge } from './load'
import { chargeRows } from './rows'
import { areCitiesOutside, chargeSteps, sourceSteps } from './steps'

/**
 * Vitest moves `vi.mock` above the imports, and its factory reads `server` at once; `vi.hoisted`
 * makes sure that it exists by then.
 */
const server = vi.hoisted(() => ({
  getUser: vi.fn(),
  getTravelApply: vi.fn(),
  getRankById: vi.fn(),
  isLimitCityForSubmitOrder: vi.fn(async () => ({ code: 0, data: 2 })),
  getUserByIdUser: async () => ({ code: 0, data: { userId: 1 } }),
  getSystemParameters: async () => ({
    code: 0,
    data: [
      { paramName: 'SENSITIVE_WORD_CONTROL', paramValue: 'true' },
      { paramName: 'ENSITIVE_WORDS', paramValue: '机密' },
    ],
  }),
}))
vi.mock('@/api', () => ({ default: server }))
const type = { id: 5, paramValue: '会议', nameControl: '1', tabType: 'input', defaultValue: '会务费' }
// `type` is read only when pick is called, so an ordinary constant will do here.
vi.mock('@/platform/pick', () => ({ pick: async () => type }))

const centre = { costCenterId: '11', costCenterName: '市场部' }
const own = { userId: 1, userCnName: '李岚', cid: '1001', dxid: 'DX1' }
/**
 * Unlike `own`, the guest brings a cost centre along in the list.
 */
const guest = { userId: 2, userCnName: '顾问甲', cid: '1001', personType: 2, ...centre }

// The guest's record can't be found, so readOwnCosts has nothing to put over centre 11 from the
// list. 李岚 has no centre there: hers comes from her record, or she is named as the one without.
test.each<[string, object, string | undefined]>([
  ['is told by the list, of a guest whom the platform doesn’t know', centre, undefined],
  ['is missing for one of two', {}, '李岚'],
])('without an application, who pays %s', async (_, costs, objection) => {
  const unknown = { code: 1, data: null, message: '用户不存在' }
  server.getUser.mockImplementation(async (id) => (id === 1 ? { code: 0, data: costs } : unknown))
  const form = newCharge({ travellers: [own, guest] })
  // Unshared costs lead lacksCostCenters to isSomebodyUnpaid, which looks at travellers and not at
  // percentages.
  const settings = async () => ({ ...form.settings, isShareCost: false })
  await loadCharge(form, { kind: 'train', isBookOther: false, settings })
  // lacksExplanation comes first in `chargeSteps` and would object to an empty reason or type.
  Object.assign(form, { travelReason: '拜访客户', tripSelectItem: { id: 1, name: '出差' } })
  const found = await firstObjection(form, chargeSteps)
  expect(found).toEqual(objection && expect.objectContaining({ text: expect.stringContaining(objection) }))
})

const secret = { costItemID: '机密会议', costItemName: '机密会议' }
// 机密会议 contains the banned 机密. In the last row both texts equal those of the changed order, so
// hasBannedWords checks neither.
test.each<[string, object, string | undefined]>([
  ['the reason', { travelReason: '机密会议' }, 'travelReason'],
  ['a typed expense item', { currFormData: { expenseSelectItem: secret } }, 'expenseSelectItem'],
  [
    'what a changed ticket brings along',
    {
      travelReason: '机密会议',
      currFormData: { expenseSelectItem: secret },
      change: { order: { reason: '机密会议', costItemID: '机密会议' } },
    },
    undefined,
  ],
])('without an application, a banned word in %s', async (_, written, field) => {
  const form = newCharge({ travellers: [own] })
  Object.assign(form, { travelReason: '拜访客户', tripSelectItem: { ...type, name: '会议' } })
  // The full share gets the form past lacksCostCenters; `written` comes last so that it can
  // replace the harmless reason.
  Object.assign(form, { costShareList: [{ ...centre, userId: 1, percentage: 100 }] }, written)
  expect(await firstObjection(form, chargeSteps)).toEqual(field && expect.objectContaining({ field }))
})

test('an order without an application starts with the expense item that its type brings along', async () => {
  const form = newCharge({ travellers: [own] })
  // The item is in place once `choose` resolves, because only the fetching of further defaults is
  // left running.
  await chargeRows.find(({ name }) => name === 'tripSelectItem')!.choose!(form)
  expect(form.currFormData.expenseSelectItem?.costItemID).toBe('会务费')
})

const trip = {
  id: 9,
  state: 1,
  isCanceledTrip: 0,
  travelApplyUsers: [own],
  travelApplyDetail: [{ ...centre, userId: 1 }],
}
const moved = { costCenterId: '12', costCenterName: '财务部', userId: 1 }

// Each row is laid over `trip` as the server's present answer, while the form still holds `trip`
// itself. `state` and `isCanceledTrip` come as numbers or as strings, and the steps have to take
// both. For an application in review, `creditFraction` decides: 1 is stopped and 9 goes on, with
// `creditControl` switched on below.
test.each<[string, object, string | undefined]>([
  ['refused', { state: 3 }, '已取消或未生效'],
  ['given up', { state: '1', isCanceledTrip: '1' }, '已取消或未生效'],
  [
    'in review, for people of little credit',
    { state: '2', travelApplyUsers: [{ ...own, creditFraction: 1 }] },
    '信誉分',
  ],
  ['left to others', { travelApplyUsers: [guest] }, '李岚已不在'],
  ['taken elsewhere', { billType: 1, endCity: '杭州' }, '城市已变更'],
  [
    'changed, which people of credit needn’t wait for',
    {
      state: 2,
      endDate: '2027-05-09',
      travelApplyUsers: [{ userId: 1, costCenterId: '12', creditFraction: 9 }],
      travelApplyDetail: [moved],
    },
    undefined,
  ],
])('a trip that is %s while somebody books for it', async (_, now, objection) => {
  server.getTravelApply.mockResolvedValue({ code: 0, data: { ...trip, ...now } })
  const form = newCharge({ travellers: [{ ...own, ...centre }], application: trip })
  // isOutdated passes over forms with data of their own, so this one needs an application and a
  // rank that ties it to one.
  form.rank = { id: 1, isApplyRelation: 1 }
  form.route = { kind: 'train', to: { name: '上海' } }
  form.settings.creditControl = true
  const found = await firstObjection(form, sourceSteps)
  expect(found).toEqual(objection && { text: expect.stringContaining(objection) })
  // chargeTo puts the application's centre over the chosen one: the traveller goes from 11 to 12,
  // and the share list with him or her.
  const charged = [{ costCenterId: '12' }]
  if (!objection)
    expect(form).toMatchObject({ application: now, travelApplyUsers: charged, costShareList: charged })
})

test.each([
  ['true', true],
  ['false', false],
  ['', false],
])('where the company says %j of emergencies, they need no application: %s', (value, isFree) => {
  const form = newCharge({ travellers: [own], emergency: 'wanted' })
  form.rank = { id: 1, isApplyRelation: 1 }
  // The second entry of the parameter turns the company's text into a flag. Wanting an emergency
  // isn't enough: an empty text leaves the form bound to an application.
  form.settings.isEmergencyOpen = chargeParameters.isEmergencyOpen[1](value)
  expect(hasOwnData(form)).toBe(isFree)
})

const emergency = { isEmergencyOpen: true }
// loadCharge doesn't ask for a rank in the first row, and in the second asks but doesn't wait for
// it. The other two wait, and fail with it; a change does so although it has an application.
test.each<[string, Parameters<typeof newCharge>[0], object, boolean]>([
  ['for an application', { travellers: [own], application: trip }, {}, true],
  ['in an emergency', { travellers: [own], emergency: 'wanted' }, {}, true],
  ['without either', { travellers: [own] }, {}, false],
  [
    'in place of a ticket, whose application may give way',
    { travellers: [own], application: trip },
    { isChange: true },
    false,
  ],
])('while a rank can’t be had, an order %s has a form: %s', async (_, start, more, isShown) => {
  server.getTravelApply.mockResolvedValue({ code: 0, data: trip })
  server.getUser.mockResolvedValue({ code: 0, data: centre })
  // Every call fails, so asking once more doesn't help.
  server.getRankById.mockRejectedValue('lost')
  // For others, readRank takes the last traveller's `rankId`; without one it would give a free
  // rank and not ask the server.
  const form = newCharge({ ...start, travellers: [{ ...own, rankId: 1 }] })
  const settings = async () => ({ ...form.settings, ...emergency })
  const loaded = loadCharge(form, { kind: 'train', isBookOther: true, settings, ...more })
  await (isShown ? loaded : expect(loaded).rejects.toBe('lost'))
})

test('the form shows without the company’s word on cities, and the order waits for it', async () => {
  let answer: (given: { code: number; data: number }) => void = () => {}
  // Only the next call hangs. If loadCharge waited for the cities, its await below would never
  // end.
  server.isLimitCityForSubmitOrder.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const application = { ...trip, billType: 1 }
  server.getTravelApply.mockResolvedValue({ code: 0, data: application })
  const form = newCharge({ travellers: [own], application })
  const settings = async () => form.settings
  await loadCharge(form, { kind: 'train', to: { name: '上海' }, isBookOther: false, settings })
  // Not awaited yet: the step has to be waiting in knownCityLimit when the answer comes.
  const found = firstObjection(form, [areCitiesOutside])
  answer({ code: 0, data: 1 })
  expect(await found).toMatchObject({ text: expect.stringContaining('不可预订') })
})
