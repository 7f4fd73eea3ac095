/*
 * Pins down the rules by which trips and travellers can be handed over, and when a low total asks
 * for a reason. Small builders make records that are free by default, and each case overrides only
 * what it is about. The expected refusals and marks are the Chinese texts themselves, so they hold
 * only while that language is in use.
 */
import { expect, test } from 'vitest'
import type { PushApplication, PushTraveller } from '@/api/records/push'
import { pushKinds, type PushKind } from './kinds'
import { choiceOf, judgeApplication, judgeTraveller, travellersOf, withTraveller, withTrip } from './choice'
import { isFarBelow } from './estimate'

/**
 * Text, while the records carry numbers: the maker is recognised only because ids are compared
 * loosely.
 */
const ME = '1'
/**
 * Taken by position, so reordering the tabs changes what these cases test.
 */
const [trips, cars] = pushKinds
const trip = (more: Partial<PushApplication> = {}): PushApplication => ({ applyId: 'A', userId: 1, ...more })
const person = (more: Partial<PushTraveller> = {}): PushTraveller => ({ userId: 5, pushStatus: 0, ...more })
const budgeted = { settingList: { IS_TRAVEL_BUDGET_PRE_CONTROLLED: 'true' } }

const notMaker = '您不是制单人，无法推单报销'
const underWay = '当前申请单已在推送中，请稍后查看推送结果！'
test.each<[string, Partial<PushApplication>, string, object | undefined]>([
  ['its maker', {}, '', undefined],
  ['whoever looks after it', { userId: 2, appointManId: 1 }, '', undefined],
  ['a traveller', { userId: 2 }, notMaker, undefined],
  ['a traveller, while it is under way', { userId: 2, pushStatus: '1' }, underWay, { text: '推单中' }],
  ['a failed push', { pushRejectReason: '缺附件' }, '', { text: '推单失败', reason: '缺附件' }],
  [
    'a failed push of the platform',
    { pushRejectReason: '缺附件', pushAccountType: 0 },
    '',
    { text: '自动推单失败', reason: '缺附件' },
  ],
])('a trip and %s', (_, more, refusal, mark) => {
  // Blocked exactly when there is a refusal; a mark of undefined also matches a missing one.
  expect(judgeApplication(trip(more), ME, trips!)).toEqual({ isBlocked: !!refusal, refusal, mark })
})

test('rides are judged by the platform alone', () => {
  // A trip would be blocked here twice over, by its stranger and by its status; `isUnchecked`
  // returns before either is looked at.
  expect(judgeApplication(trip({ userId: 2, pushStatus: 1 }), ME, cars!).isBlocked).toBe(false)
})

test.each<[string, PushTraveller, Partial<PushApplication>, object]>([
  ['free', person(), {}, { isBlocked: false, refusal: '' }],
  ['on the way', person({ pushStatus: 1 }), {}, { isBlocked: true, refusal: '', mark: { text: '推单中' } }],
  ['unknown to the platform', person({ pushStatus: undefined }), {}, { isBlocked: true, refusal: '' }],
  [
    'under a budget',
    person(),
    budgeted,
    { isBlocked: true, refusal: '该申请单受预算控制，仅支持整单报销。' },
  ],
  [
    'of a trip that says it for all',
    person({ pushRejectReason: '缺附件' }),
    { pushRejectReason: '缺附件' },
    { isBlocked: false, refusal: '' },
  ],
])('a traveller %s', (_, traveller, more, judged) => {
  // The application itself is passed as not blocked, so any block comes from the traveller's
  // status or the budget.
  expect(judgeTraveller(traveller, trip(more), false)).toEqual(judged)
})

test.each<[string, Partial<PushApplication>, PushKind, boolean, unknown[]]>([
  ['those who are free', {}, trips!, false, [5]],
  ['with a merged trip all but those under way', {}, trips!, true, [5, 7]],
  ['the same under a budget', budgeted, trips!, false, [5, 7]],
  ['with rides everybody, for the platform to judge', {}, cars!, false, [5, 6, 7]],
])('who goes along: %s', (_, more, kind, isMerging, userIds) => {
  // Traveller 7 has no status: not 0, so not free when judged alone, yet not under way either,
  // which is why whole trips take 7 along.
  const applyUserList = [
    person(),
    person({ userId: 6, pushStatus: 1 }),
    person({ userId: 7, pushStatus: undefined }),
  ]
  const application = trip({ applyUserList, ...more })
  expect(travellersOf(application, kind, { isMerging, isBlocked: false })).toEqual(userIds)
  expect(travellersOf(application, kind, { isMerging, isBlocked: true })).toEqual([])
})

test('a trip is chosen as long as one of its travellers is', () => {
  const both = withTrip(new Map(), 'A', [5, 6])!
  const one = withTraveller(both, 'A', 5)
  expect(choiceOf(one)).toEqual([{ applyId: 'A', userIdList: [6] }])
  expect(choiceOf(withTraveller(one, 'A', 6))).toEqual([])
  expect(choiceOf(withTraveller(new Map(), 'B', 7))).toEqual([{ applyId: 'B', userIdList: [7] }])
  // `both` still holds the trip, since each change copies the map; unticking therefore works even
  // with nobody left to go.
  expect(choiceOf(withTrip(both, 'A', [])!)).toEqual([])
  expect(withTrip(new Map(), 'A', [])).toBeUndefined()
})

test.each([
  [1000, 1400, true],
  [1000, 1300, false],
  [1, 1.3, false],
  [1000, 900, false],
  [1000, 0, false],
])('spent %d of an estimate of %d asks for a reason: %s', (total, estimate, isFar) => {
  // The limit itself is not enough: for 1000 and 1300, 300 × 10 equals 1000 × 3, while 1400 gives
  // 4000 against 3000.
  expect(isFarBelow(total, estimate)).toBe(isFar)
})
