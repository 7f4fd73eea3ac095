/*
 * Checks who is offered, who is chosen from the start and who is barred, using two ranks with four
 * travellers between them. Each row of the table changes a few rules, runs offer, and then puts
 * objectionTo to the travellers it returned. The last test follows toggleGroup through adding,
 * removing and refusing a rank.
 */
import { expect, test } from 'vitest'
import type { Passenger, RankGroup } from '@/api/records/application'
import { offer, objectionTo, toggleGroup, type Rules } from './passengers'

/**
 * Credit is ample unless a case says otherwise; only person 1 gets a low one, which matters while
 * an application is in review.
 */
const person = (userId: number, more: Partial<Passenger> = {}): Passenger => ({
  userId,
  userCnName: `甲${userId}`,
  creditFraction: 9,
  ...more,
})
const staff: RankGroup = {
  id: 31,
  name: '其他员工',
  serialNumber: 3,
  travelApplyUsers: [person(1, { creditFraction: 3 }), person(2), person(3)],
}
const heads: RankGroup = { id: 32, name: '部门经理', travelApplyUsers: [person(4)] }
const rulesWith = (more: Partial<Rules>): Rules => ({
  travelApplyId: 9,
  orderType: 'flight',
  creditControl: true,
  isOpenBookFlight: true,
  ...more,
})
/**
 * Person 3 is left out, so that being offered and being chosen differ. The rank name has to be
 * here already, since offer judges the earlier record without adding one.
 */
const before = [person(1, { creditFraction: 3 }), person(2), person(4)].map((one) => ({
  ...one,
  rankName: one.userId === 4 ? '部门经理' : '其他员工',
}))

test.each<[string, Partial<Rules>, offered: number[], chosen: number[], barred: number[]]>([
  ['an application in effect', { state: 1 }, [1, 2, 3, 4], [1, 2, 4], []],
  ['little credit while in review', { state: '2' }, [1, 2, 3, 4], [2, 4], [1]],
  ['a company that minds no credit', { state: 2, creditControl: false }, [1, 2, 3, 4], [1, 2, 4], []],
  ['no flights asked for', { openBookFlight: '0' }, [1, 2, 3, 4], [4], [1, 2, 3]],
  [
    'no flights asked for, but a hotel',
    { openBookFlight: 0, orderType: 'hotel' },
    [1, 2, 3, 4],
    [1, 2, 4],
    [],
  ],
  ['others placed elsewhere', { disabledList: ['3'], canSelectMaxCount: 2 }, [1, 2, 3, 4], [1, 2], [3]],
  ['a way back for two', { showList: [3, '4'], passengers: [] }, [3, 4], [], []],
  ['a car for the only traveller', { orderType: 'useCar', showList: [4], passengers: [] }, [4], [4], []],
])('%s', (_, more, offered, chosen, barred) => {
  // The row's rules are spread last, so a row can replace the earlier choice with an empty one.
  const rules = rulesWith({ passengers: before, ...more })
  const found = offer([staff, heads], rules)
  const all = found.groups.flatMap((group) => group.travelApplyUsers.map((one) => ({ one, group })))
  expect(all.map(({ one }) => one.userId)).toEqual(offered)
  expect(found.chosen.map(({ userId }) => userId)).toEqual(chosen)
  // The comparison is with undefined, not with falsy: a disabled traveller yields an empty text
  // and is barred all the same.
  expect(
    all.filter(({ one, group }) => objectionTo(one, group, rules) !== undefined).map(({ one }) => one.userId),
  ).toEqual(barred)
})

test('a rank is chosen as a whole as long as there is room, without those who are barred', () => {
  // Review bars person 1, which leaves 2 and 3 as the members that a tap can move.
  const rules = rulesWith({ state: 2, canSelectMaxCount: 3 })
  const ids = (chosen: Passenger[]) => toggleGroup(chosen, staff, rules)?.map(({ userId }) => userId)
  // One is missing: 2 + 1 = 3 still fits the limit.
  expect(ids([person(2), person(4)])).toEqual([2, 4, 3])
  // Nobody is missing, so the same tap takes 2 and 3 out and leaves 4.
  expect(ids([person(2), person(4), person(3)])).toEqual([4])
  // Two are missing: 2 + 2 = 4 exceeds 3, and the choice is refused as a whole instead of being
  // filled up.
  expect(ids([person(4), person(5)])).toBeUndefined()
})
